namespace Ostrel.NoctovaPro;

/// <summary>A topic: what it is about, and its articles.</summary>
public sealed class TopicView : Panel, INavigationPanel
{
    private TopicViewState? _state;

    // From the template.
    public SpriteText _title { get; set; } = null!;
    public TopicList _topicList { get; set; } = null!;
    public TopicDescriptionList _topicDescList { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState panelState, Action ready)
    {
        if (panelState is TopicViewState state)
        {
            _state = state;
            _title.Text = state.Topic.Title;
            _topicList.SetState(state);
            _topicDescList.SetState(state.Topic.Description, state.DescriptionScroll);
        }
        ready();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _topicList.NewsClicked += static article => ServiceInitializer.Instance<NavigationManager>()?
            .Open(new NewsInfoCardState(article, NavigationSource.Item, 0, false, false));
        _topicDescList.TextBlockHrefClick += static href => NewsText.Open(href, "TopicDescription");
        _topicDescList.DescriptionScrolled += position => _state?.DescriptionScroll = position;
    }
}
