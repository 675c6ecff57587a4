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
    public SpriteText Title { get; set; } = null!;
    public Button ViewAll { get; set; } = null!;
    public NewsBannerTab NewsBannerTab { get; set; } = null!;
    public NewsContentsList ContentsList { get; set; } = null!;
    public NewsRootControl NewsRoot { get; set; } = null!;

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
        NewsRoot.SceneObject.Active = false;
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
        NewsRoot.Init(_newsFeedProvider, _newsInfoProvider);
        ContentsList.Init(_state.ContentScrollPosition);
        NewsBannerTab.Init(_newsInfoProvider, _state.BannerScrollPosition);
        _newsFeedProvider?.MarkAsRead(_state.NewsFeedItem.ID);
        LayoutHeader(_state.ViewAll);
    }

    private void InitDelegates()
    {
        if (_init)
            return;
        _init = true;
        Title.Text = Localization.Localize("NEWS_ITEM_TITLE");
        NewsFrame.SetWords(ViewAll, Localization.Localize("NEWS_VIEW_ALL"));
        ViewAll.OnButtonClick = static _ => Open(new NewsFeedState(NavigationSource.Item, 0));
        NewsBannerTab.SetRootControl(NewsRoot);
        ContentsList.SetRootControl(NewsRoot);
        NewsBannerTab.ListScrolled += position => _state!.BannerScrollPosition = position;
        NewsBannerTab.ContentsUpdated += ContentsList.UpdateContents;
        NewsBannerTab.TextBlockHrefClick += static href => NewsText.Open(href, Source);
        ContentsList.ContentListScrolled += position => _state!.ContentScrollPosition = position;
        ContentsList.ContentsClicked = NewsBannerTab.ScrollToContent;
        NewsRoot.LinkClick += static href => NewsText.Open(href, "CopyrightLink");
        NewsRoot.ActionClick += static action => NewsText.Open(action.Url, Source, action.Id);
        NewsRoot.TopicTagClick += static topic => Open(new TopicViewState(topic, 0, 0, NavigationSource.Tag));
        NewsRoot.EventTagClick += static e => Open(new EventInfoCardState(e, NavigationSource.Tag));
        NewsRoot.ObjectTagClick += static found => Open(new ObjectInfoCardState(found, NavigationSource.Tag));
        NewsRoot.EventMoreClick += OpenEvents;
        NewsRoot.ObjectMoreClick += () => Open(new ConnectedObjectsViewState(_newsInfoProvider!, NavigationSource.Tag));
    }

    private void LayoutHeader(bool viewAll)
    {
        ViewAll.SceneObject.Active = viewAll;
        Title.BorderMax = Title.BorderMax with { X = viewAll ? ViewAll.DesignSize.X + ViewAll.BorderMax.X : 0 };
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
