using System.Numerics;
using Ostrel.Network;

namespace Ostrel.NoctovaPro;

/// <summary>The field with its words, sorting tabs and rows, which glide from one layout to the next.</summary>
/// <remarks>It comes before the field in a frame, so that a letter typed beside the field isn't lost.</remarks>
[Order(-10)]
public sealed partial class SearchTabControl : Control
{
    private const string Relevance = "0", ByDate = "2";

    // While somebody types. On the way in all rows come at once: they are pictured.
    private const double SecondsForRows = 0.002;

    private NxProSearchProvider? _searchProvider;
    private SearchPanelState? _searchPanelState;
    private SearchTabControlState _searchTabControlState;
    private Vector2 _laidOutSize;
    private bool _layout;
    private bool _mainTabUpdated = true;
    private bool _needResetSortingTab;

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

    protected override void Ended()
    {
        base.Ended();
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
        (_isInFindMore, _needResetSortingTab, _rowWantedIn) = (false, true, int.MaxValue);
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

    private void RenewMainTab()
    {
        _mainTabUpdated = false;
        _searchList?.ResetContent();
    }

    private void OnMainTabUpdated() => _mainTabUpdated = true;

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

    private void UpdateComment()
    {
        if (_searchProvider is { FeaturedSearchProvider: var featured, RecentItemsProvider: var recent })
            _commentText?.parent?.SetActive(string.IsNullOrEmpty(_searchPanelState?.SearchText) && featured.FeaturedItems.Length == 0
                && featured.PopularTags.Length == 0 && recent.RecentItems.Count == 0 && Reachability.NetworkReachability == NetworkReachability.NotReachable);
    }
}
