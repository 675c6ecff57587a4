using Ostrel.Service.NewsFeed;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>One article with all that it leads on to. Whoever opens it has read it.</summary>
public sealed class NewsInfoCard : Panel, INavigationPanel
{
    private const string Source = "TextBlock";

    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();
    private NewsInfoProvider? _newsInfoProvider;
    private NewsInfoCardState? _state;
    private bool _init;

    // From the template.
    public SpriteText _title { get; set; } = null!;
    public Button _viewAll { get; set; } = null!;
    public NewsBannerTab _newsBannerTab { get; set; } = null!;
    public NewsContentsList _contentsList { get; set; } = null!;
    public NewsRootControl _rootControl { get; set; } = null!;

    public Control RootControl => this;
    public override string PanelTag => "news_info";
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState panelState, Action ready)
    {
        if (panelState is NewsInfoCardState state)
        {
            _state = state;
            InitDelegates();
            Init();
        }
        else
            Log.Error("NewsInfoCardState is null!");
        ready();
    }

    protected override void OnCreate()
    {
        base.OnCreate();

        // One of the lists shows it as a row.
        _rootControl.SceneObject.Active = false;
        _newsFeedProvider?.NewsFeedItemsUpdated += OnNewsFeedItemsUpdated;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _newsFeedProvider?.NewsFeedItemsUpdated -= OnNewsFeedItemsUpdated;
    }

    private static void Open(IPanelState state) => ServiceInitializer.Instance<NavigationManager>()?.Open(state);

    private void Init()
    {
        _newsInfoProvider = new(_state!.NewsFeedItem);
        _rootControl.Init(_newsFeedProvider, _newsInfoProvider);
        _contentsList.Init(_state.ContentScrollPosition);
        _newsBannerTab.Init(_newsInfoProvider, _state.BannerScrollPosition);
        _newsFeedProvider?.MarkAsRead(_state.NewsFeedItem.ID);
        LayoutHeader(_state.ViewAll);
    }

    private void InitDelegates()
    {
        if (_init)
            return;
        _init = true;
        _title.Text = Localization.Localize("NEWS_ITEM_TITLE");
        NewsFrame.SetWords(_viewAll, Localization.Localize("NEWS_VIEW_ALL"));
        _viewAll.OnButtonClick = static _ => Open(new NewsFeedState(NavigationSource.Item, 0));
        _newsBannerTab.SetRootControl(_rootControl);
        _contentsList.SetRootControl(_rootControl);
        _newsBannerTab.ListScrolled += position => _state!.BannerScrollPosition = position;
        _newsBannerTab.ContentsUpdated += _contentsList.UpdateContents;
        _newsBannerTab.TextBlockHrefClick += static href => NewsText.Open(href, Source);
        _contentsList.ContentListScrolled += position => _state!.ContentScrollPosition = position;
        _contentsList.ContentsClicked = _newsBannerTab.ScrollToContent;
        _rootControl.LinkClick += static href => NewsText.Open(href, "CopyrightLink");
        _rootControl.ActionClick += static action => NewsText.Open(action.Url, Source, action.Id);
        _rootControl.TopicTagClick += static topic => Open(new TopicViewState(topic, 0, 0, NavigationSource.Tag));
        _rootControl.EventTagClick += static e => Open(new EventInfoCardState(e, NavigationSource.Tag));
        _rootControl.ObjectTagClick += static found => Open(new ObjectInfoCardState(found, NavigationSource.Tag));
        _rootControl.EventMoreClick += OpenEvents;
        _rootControl.ObjectMoreClick += () => Open(new ConnectedObjectsViewState(_newsInfoProvider!, NavigationSource.Tag));
    }

    private void LayoutHeader(bool viewAll)
    {
        _viewAll.SceneObject.Active = viewAll;
        _title.BorderMax = _title.BorderMax with { X = viewAll ? _viewAll.DesignSize.X + _viewAll.BorderMax.X : 0 };
    }

    /// <summary>From the day of the first one.</summary>
    private void OpenEvents()
    {
        if (ServiceInitializer.Instance<ISkyCore>()?.SkyParamsProvider().Current is not { } day)
            return;
        if (_newsInfoProvider!.ConnectedEvents is { Length: > 0 } events)
            day = new(events.Min(static e => e.StartDate), day);
        Open(new ConnectedEventsViewState(_newsInfoProvider, day, NavigationSource.Tag));
    }

    /// <summary>Whoever came by a link may have seen an old text.</summary>
    private void OnNewsFeedItemsUpdated(IReadOnlyList<string> changedNews)
    {
        if (_state is not { IsExternalLaunch: true } state || !changedNews.Contains(state.NewsFeedItem.ID)
            || _newsFeedProvider?.NewsFeedItem(state.NewsFeedItem.ID) is not { } article)
            return;
        state.NewsFeedItem = article;
        Init();
    }
}
