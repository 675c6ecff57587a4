using System.Numerics;
using Ostrel.Network;
using Ostrel.Service.Core;

namespace Ostrel.NoctovaPro;

/// <summary>The field with its words, sorting tabs and rows, which glide from one layout to the next.</summary>
/// <remarks>It comes before the field in a frame, so that a letter typed beside the field isn't lost.</remarks>
[Order(-10)]
public sealed class SearchTabControl : Control
{
    private const string Relevance = "0", ByDate = "2";

    // While somebody types. On the way in all rows come at once: they are pictured.
    private const double SecondsForRows = 0.002;

    // Before the first row that lies in the future.
    private const int RowsBeforeNow = 2;

    private NxProSearchProvider? _searchProvider;
    private SearchPanelState? _searchPanelState;
    private SearchTabControlState _searchTabControlState;
    private Vector2 _laidOutSize;
    private bool _layout;
    private bool _isInFindMore;
    private bool _mainTabUpdated = true;
    private bool _needResetSortingTab;
    private bool _isTypedBeside;
    private bool _isFirstSearch;
    private bool _hasTextInput;
    private int _countBefore;

    // The frame in which Return was pressed.
    private int _rowWantedIn = int.MaxValue;

    // From the template.
    public SearchTabAnimation? _searchTabAnimation { get; set; }
    public SpriteText? _title { get; set; }
    public EditText? _editText { get; set; }
    public Button? _cancel { get; set; }
    public TagList? _tagList { get; set; }
    public AnimatedTabControl? _sortingTab { get; set; }
    public NxProSearchList? _searchList { get; set; }

    /// <summary>Why there is nothing; with its parent it comes and goes.</summary>
    public SpriteText? _commentText { get; set; }

    /// <summary>Letters that nobody else takes belong to the field.</summary>
    public Func<bool>? MayTakeKeys { get; set; }

    public SearchTab? Tab
    {
        get => _searchList?.Tab;
        private set
        {
            if (_searchList is not { } list || list.Tab == value)
                return;
            (list.Tab, list.IsInSearch) = (value, value is SearchResultsTab);
            list.ResetContent();
            list.ScrollToPos(0, animated: false, discrete: false);
        }
    }

    private NxProResultSearchTab Results => _searchProvider!.ResultsTab;

    public void Init(NxProSearchProvider provider, INavigationPanel panel)
    {
        if (_searchProvider != null)
            return;
        _searchProvider = provider;
        if (_searchList is { } list)
        {
            (list.SearchProvider, list.ParentPanel) = (provider, panel);
            list.FindMoreClicked += OnFindMoreItemClick;
            list.ListTouched += OnShowHideKeyboard;
        }
        provider.MainTab?.Loaded += OnMainTabUpdated;
        Results.Loaded += OnResultTabUpdated;
        provider.FeaturedSearchProvider.PopularTagsChanged += PopularTagsUpdated;
        provider.FeaturedSearchProvider.FeaturedItemsChanged += UpdateComment;
        provider.RecentItemsProvider.RecentItemsChanged += UpdateComment;

        _title?.Text = Localization.Localize("SEARCH_TITLE");
        _commentText?.Text = Localization.Localize("SEARCH_NO_INTERNET_MESSAGE");
        var words = provider.FeaturedSearchProvider.PopularTags.ToList();
        words.Shuffle();
        _tagList?.Init([.. words], MoreTagPrecence.Never);
        _tagList?.TagClicked += TagClick;
        if (_editText is { } field)
        {
            field.placeHolder?.Text = Localization.Localize("SEARCH_PLACEHOLDER");
            (field.OnTextChanged, field.OnFocusChanged, field.OnReturn) =
                ((_, text) => TextChanged(text), (_, isOn, _) => FocusChanged(isOn), OnReturnButtonClick);
        }
        _cancel?.SetTitle(Localization.Localize("SEARCH_CANCEL"));
        _cancel?.OnButtonClick = _ => CancelClick();
        _sortingTab?.Init(Array.ConvertAll(provider.SortingTypes, tag => Localization.Localize(tag)));
        _sortingTab?.OnElementSelected = (_, tab) => SortResults(tab.SceneObject.Name);
    }

    /// <summary>Shows the search as it was left, at once: what the field reports of it later changes nothing.</summary>
    public void SetState(SearchPanelState state)
    {
        _searchPanelState = state;
        _searchList?.secondsForRows = double.PositiveInfinity;
        var place = state.ScrollPosition;
        _editText?.Text = state.SearchText;
        _sortingTab?.SelectElement(state.SortingTab, false);
        _needResetSortingTab = false;
        if (state.SearchText.Length == 0)
        {
            _searchTabControlState = SearchTabControlState.NoFocusNoText;
            Tab = _searchProvider!.MainTab;
            RenewMainTab();
            _searchList?.ScrollToPos(place, animated: false, discrete: false);
        }
        else
        {
            _searchTabControlState = SearchTabControlState.NoFocusText;
            Results.SearchText = state.SearchText;
            Tab = Results;
            SortResults(state.SortingTab, place);
        }
        _layout = false;
        UpdateComment();
    }

    /// <summary>More can be found by now. As long as the same is found, its rows wait for a hand that is about to click.</summary>
    public void UpdateResults()
    {
        if (_isInFindMore || Tab != Results || _searchPanelState is not { } state)
            return;
        if (!_searchProvider!.HaveResultsChanged())
        {
            // Only now it is sure that there is nothing.
            if (Results.ResultsItems.Count == 0)
                _searchList?.SoftReset();
            else
                _searchList?.EndRows();
            return;
        }
        var place = state.ScrollPosition;
        Results.UpdateResults();
        SortResults(state.SortingTab, place);
    }

    public void TurnOnKeyboard() => _editText?.TurnKeyboard(true);
    public void ShowHideKeyboard(bool active) => _editText?.TurnKeyboard(active);

    /// <summary>The old word is there to be read again, and the next letter begins a new one, also where the keyboard is in a row again.</summary>
    public void SelectWord()
    {
        if (_editText is not { Text.Length: > 0 } field || Input.PointerIsTouch)
            return;
        field.SelectAll();
        if (SceneObject.FindAny<BaseInterface>() is not { KeyboardControl: Button })
            field.TurnKeyboard(true);
    }

    /// <summary>What came before the field could take it.</summary>
    /// <param name="isFinished">Return came behind it.</param>
    public void Take(string typed, bool isFinished)
    {
        if (_editText is not { } field)
            return;
        if (isFinished)
            _rowWantedIn = Clock.Frame + 1;
        _isTypedBeside = true;
        field.TurnKeyboard(true);
        field.Text += typed;
    }

    /// <summary>Another screen or a dialog lies over the field, or does no more.</summary>
    public void EnableEditText(bool enable)
    {
        if (!enable)
            _editText?.TurnKeyboard(false);
    }

    public override void OnBegin(Vector2 pos)
    {
        base.OnBegin(pos);
        OnShowHideKeyboard();
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (_searchPanelState is not { } state)
            return;
        var isGliding = _searchTabAnimation?.IsGliding == true;
        if (!_layout || size != _laidOutSize || (!isGliding && _searchTabAnimation?.HasRoomChanged() == true))
        {
            (_layout, _laidOutSize) = (true, size);
            _searchTabAnimation?.LayoutToState(_searchTabControlState);
        }
        if (_needResetSortingTab)
            _sortingTab?.SelectElement(Relevance, false);
        _needResetSortingTab = false;

        // New rows come when nothing moves.
        if (_mainTabUpdated && Tab == _searchProvider!.MainTab && !isGliding && ServiceInitializer.Instance<NavigationManager>()?.IsTransitInProgress != true)
            RenewMainTab();
        state.ScrollPosition = (float)(_searchList?.scrollPosition ?? 0);
    }

    protected override void OnUpdate()
    {
        OpenFirstRow();
        TakeLetters();
        FollowClock();
    }

    protected override void OnLateUpdate()
    {
        if (_searchList?.secondsForRows == 0)
            _searchList.secondsForRows = SecondsForRows;
    }

    protected override void OnDisable()
    {
        StopTextInput();
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (_searchProvider is not { } provider)
            return;
        provider.MainTab?.Loaded -= OnMainTabUpdated;
        Results.Loaded -= OnResultTabUpdated;
        provider.FeaturedSearchProvider.PopularTagsChanged -= PopularTagsUpdated;
        provider.FeaturedSearchProvider.FeaturedItemsChanged -= UpdateComment;
        provider.RecentItemsProvider.RecentItemsChanged -= UpdateComment;
    }

    private void TextChanged(string text)
    {
        // So does the report of a state that was set.
        if (_searchPanelState is not { } state || text == state.SearchText)
            return;
        (_isInFindMore, _needResetSortingTab) = (false, true);
        _searchList?.secondsForRows = SecondsForRows;
        _isFirstSearch = Tab != Results;
        _searchProvider!.ResetSortingType();
        ServiceInitializer.Instance<IAggregator>()?.LogSearchAttempt(text);
        (state.SearchText, state.SortingTab) = (text, Relevance);
        if (Results.SearchText == text)
            Results.UpdateResults();
        else
            Results.SearchText = text;
        Tab = text.Length == 0 ? _searchProvider.MainTab : Results;
        _searchList?.ScrollToPos(0, animated: false, discrete: false);
        UpdateComment();
        CheckState(text, _editText?.GetFocus() == true);
    }

    private void FocusChanged(bool isOn)
    {
        // The letter comes in a moment, and with it the layout for texts.
        if (!_isTypedBeside)
            CheckState(_editText?.Text ?? "", isOn);
    }

    private void CheckState(string text, bool focused)
    {
        _isTypedBeside = false;

        // Without a text it is there only as long as the field has the keys.
        _cancel?.IsForPointer = text.Length == 0;
        var next = (text.Length > 0, focused) switch
        {
            (false, true) => SearchTabControlState.FocusNoText,
            (false, false) => SearchTabControlState.NoFocusNoText,
            (true, true) => SearchTabControlState.FocusText,
            _ => SearchTabControlState.NoFocusText,
        };
        if (next == _searchTabControlState)
            return;
        var isOnlyFocus = text.Length > 0 && _searchTabControlState is SearchTabControlState.FocusText or SearchTabControlState.NoFocusText;
        _searchTabControlState = next;
        if (isOnlyFocus && text.Length > 0)
            return;
        _searchTabAnimation?.StartAnimation(next);
        _searchTabAnimation?.Animate();
    }

    /// <param name="tab">Name of the sorting tab.</param>
    /// <param name="scrollPosition">None for the place where an order begins that somebody has picked.</param>
    private void SortResults(string tab, float? scrollPosition = null)
    {
        _isInFindMore = false;
        _searchPanelState?.SortingTab = tab;
        _searchProvider!.SortList(tab, Results.ResultsItems, begun =>
        {
            if (_searchList is not { } list)
                return;
            list.ResetContent();
            if (scrollPosition is { } place)
                list.ScrollToPos(place, animated: false, discrete: false);
            else
                list.ScrollToItem(0, tab == ByDate ? Math.Max(0, begun - RowsBeforeNow) : 0, animated: false);
        });
    }

    /// <summary>What is left open tells what it would if it were opened now.</summary>
    private void FollowClock()
    {
        if (_searchPanelState is not { } state || _searchList is not { AreRowsOver: true } list)
            return;
        _searchProvider!.FollowPlace();
        if (Tab == Results && state.SortingTab == ByDate && !_isInFindMore)
            SortResults(ByDate, state.ScrollPosition);
        else
            list.ResetContent();
    }

    private void RenewMainTab()
    {
        _mainTabUpdated = false;
        _searchList?.ResetContent();
    }

    private void OnMainTabUpdated() => _mainTabUpdated = true;

    private void OnResultTabUpdated()
    {
        _searchList?.SoftReset();

        // It is enough for its frame.
        if (_isFirstSearch)
            _searchList?.secondsForRows = 0;
        _isFirstSearch = false;
        if (!_isInFindMore)
            return;
        if (Results.ResultsItems.Count > _countBefore)
        {
            // They stand behind the others, in no order.
            _sortingTab?.EnableTab(false);
            return;
        }
        if (Results.ExternalSearchSource?.IsSearching != false)
            return;
        _isInFindMore = false;
        if (ServiceInitializer.Instance<IBaseServiceStates>()?.HasServer(RequestType.Main) == true
            && Reachability.NetworkReachability == NetworkReachability.NotReachable)
            ServiceInitializer.Instance<IGeneralAlertController>()?.NoServerAccess("search", null);
    }

    private void OnFindMoreItemClick() => (_isInFindMore, _countBefore) = (true, Results.ResultsItems.Count);

    private void TagClick(ITagList list, int index, string text)
    {
        _editText?.Text = text;
        _editText?.TurnKeyboard(false);
        ServiceInitializer.Instance<IAggregator>()?.LogSearchTag(text);
    }

    private void PopularTagsUpdated(string[] popularTags)
    {
        _tagList?.Init(popularTags, MoreTagPrecence.Never);
        _tagList?.ForceLayout();
        UpdateComment();
    }

    private void CancelClick()
    {
        _editText?.Text = "";
        _editText?.TurnKeyboard(false);
    }

    private void OnShowHideKeyboard() => _editText?.TurnKeyboard(false);

    private void UpdateComment()
    {
        if (_searchProvider is { FeaturedSearchProvider: var featured, RecentItemsProvider: var recent })
            _commentText?.parent?.SetActive(string.IsNullOrEmpty(_searchPanelState?.SearchText) && featured.FeaturedItems.Length == 0
                && featured.PopularTags.Length == 0 && recent.RecentItems.Count == 0 && Reachability.NetworkReachability == NetworkReachability.NotReachable);
    }

    private bool OnReturnButtonClick(EditText field)
    {
        _rowWantedIn = Clock.Frame;
        return false;
    }

    /// <summary>Return in the field opens the first row, as soon as that stands.</summary>
    private void OpenFirstRow()
    {
        // The list lays out what was typed last at the end of a frame, and a frame may be too short for all rows.
        if (Clock.Frame <= _rowWantedIn || _searchList is not { } list || (list.FirstRow == null && !list.HasAllRows))
            return;
        _rowWantedIn = int.MaxValue;
        if (Tab == Results && list.FirstRow is { } row)
            row.OnButtonClick?.Invoke(row);
    }

    /// <summary>Nobody has to click the field before typing.</summary>
    private void TakeLetters()
    {
        if (_editText is not { } field || field.GetFocus() || MouseManager.FocusControl is IEditText || MayTakeKeys?.Invoke() != true || Input.PointerIsTouch)
        {
            if (_hasTextInput && _editText?.GetFocus() != true && MouseManager.FocusControl is not IEditText)
                StopTextInput();
            _hasTextInput = false;
            return;
        }
        if (!_hasTextInput)
            Input.StartText(default);
        _hasTextInput = true;
        if (Input.Text.Trim().Length == 0 && Input.Composition.Text.Length == 0 && !EditText.IsCommandDown)
            return;
        _isTypedBeside = true;
        field.TurnKeyboard(true);
    }

    private void StopTextInput()
    {
        if (_hasTextInput)
            Input.StopText();
        _hasTextInput = false;
    }
}
