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
    public SearchTabAnimation? SearchTabAnimation { get; set; }
    public SpriteText? Title { get; set; }
    public EditText? EditText { get; set; }
    public Button? Cancel { get; set; }
    public TagList? TagList { get; set; }
    public AnimatedTabControl? SortingTab { get; set; }
    public NxProSearchList? SearchList { get; set; }

    /// <summary>Why there is nothing; with its parent it comes and goes.</summary>
    public SpriteText? CommentText { get; set; }

    public SearchTab? Tab
    {
        get => SearchList?.Tab;
        private set
        {
            if (SearchList is not { } list || list.Tab == value)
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
        if (SearchList is { } list)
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

        Title?.Text = Localization.Localize("SEARCH_TITLE");
        CommentText?.Text = Localization.Localize("SEARCH_NO_INTERNET_MESSAGE");
        var words = provider.FeaturedSearchProvider.PopularTags.ToList();
        words.Shuffle();
        TagList?.Init([.. words], MoreTagPrecence.Never);
        TagList?.TagClicked += TagClick;
        if (EditText is { } field)
        {
            field.PlaceHolder?.Text = Localization.Localize("SEARCH_PLACEHOLDER");
            (field.OnTextChanged, field.OnFocusChanged, field.OnReturn) =
                ((_, text) => TextChanged(text), (_, isOn, _) => FocusChanged(isOn), OnReturnButtonClick);
        }
        Cancel?.SetTitle(Localization.Localize("SEARCH_CANCEL"));
        Cancel?.OnButtonClick = _ => CancelClick();
        SortingTab?.Init(Array.ConvertAll(provider.SortingTypes, tag => Localization.Localize(tag)));
        SortingTab?.OnElementSelected = (_, tab) => SortResults(tab.SceneObject.Name);
    }

    /// <summary>Shows the search as it was left, at once: what the field reports of it later changes nothing.</summary>
    public void SetState(SearchPanelState state)
    {
        _searchPanelState = state;
        SearchList?.SecondsForNewRows = double.PositiveInfinity;
        var place = state.ScrollPosition;
        EditText?.Text = state.SearchText;
        SortingTab?.SelectElement(state.SortingTab, false);
        _needResetSortingTab = false;
        if (state.SearchText.Length == 0)
        {
            _searchTabControlState = SearchTabControlState.NoFocusNoText;
            Tab = _searchProvider!.MainTab;
            RenewMainTab();
            SearchList?.ScrollToPos(place, animated: false, discrete: false);
        }
        else
        {
            _searchTabControlState = SearchTabControlState.NoFocusText;
            // The sky may show another night than when that was asked.
            if (Results.SearchText == state.SearchText)
                Results.UpdateResults();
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
        var isGliding = SearchTabAnimation?.IsGliding == true;
        if (!_layout || PixelSize != _laidOutSize || (!isGliding && SearchTabAnimation?.HasRoomChanged() == true))
        {
            (_layout, _laidOutSize) = (true, PixelSize);
            SearchTabAnimation?.LayoutToState(_searchTabControlState);
        }
        if (_needResetSortingTab)
            SortingTab?.SelectElement(Relevance, false);
        _needResetSortingTab = false;

        // New rows come when nothing moves.
        if (_mainTabUpdated && Tab == _searchProvider!.MainTab && !isGliding && ServiceInitializer.Instance<NavigationManager>()?.IsTransitInProgress != true)
            RenewMainTab();
        state.ScrollPosition = (float)(SearchList?.ScrollPosition ?? 0);
    }

    protected override void OnUpdate()
    {
        OpenFirstRow();
        TakeLetters();
        FollowClock();
    }

    protected override void OnLateUpdate()
    {
        if (SearchList?.SecondsForNewRows == 0)
            SearchList.SecondsForNewRows = SecondsForRows;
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
        SearchList?.SecondsForNewRows = SecondsForRows;
        _isFirstSearch = Tab != Results;
        _searchProvider!.ResetSortingType();
        ServiceInitializer.Instance<IAggregator>()?.LogSearchAttempt(text);
        (state.SearchText, state.SortingTab) = (text, Relevance);
        if (Results.SearchText == text)
            Results.UpdateResults();
        else
            Results.SearchText = text;
        Tab = text.Length == 0 ? _searchProvider.MainTab : Results;
        SearchList?.ScrollToPos(0, animated: false, discrete: false);
        UpdateComment();
        CheckState(text, EditText?.GetFocus() == true);
    }

    private void CheckState(string text, bool focused)
    {
        _isTypedBeside = false;

        // Without a text it is there only as long as the field has the keys.
        Cancel?.IsForPointer = text.Length == 0;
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
        SearchTabAnimation?.StartAnimation(next);
        SearchTabAnimation?.Animate();
    }

    private void RenewMainTab()
    {
        _mainTabUpdated = false;
        SearchList?.ResetContent();
    }

    private void OnMainTabUpdated() => _mainTabUpdated = true;

    private void TagClick(ITagList list, int index, string text)
    {
        EditText?.Text = text;
        EditText?.TurnKeyboard(false);
        ServiceInitializer.Instance<IAggregator>()?.LogSearchTag(text);
    }

    private void PopularTagsUpdated(string[] popularTags)
    {
        TagList?.Init(popularTags, MoreTagPrecence.Never);
        TagList?.ForceLayout();
        UpdateComment();
    }

    private void CancelClick()
    {
        EditText?.Text = "";
        EditText?.TurnKeyboard(false);
    }

    private void UpdateComment()
    {
        if (_searchProvider is { FeaturedSearchProvider: var featured, RecentItemsProvider: var recent })
            CommentText?.Parent?.SetActive(string.IsNullOrEmpty(_searchPanelState?.SearchText) && featured.FeaturedItems.Length == 0
                && featured.PopularTags.Length == 0 && recent.RecentItems.Count == 0 && Reachability.NetworkReachability == NetworkReachability.NotReachable);
    }
}
