/*
 * Shows one topic as a navigation panel. SetState fills the title and the two lists and returns
 * each list to the scroll position in the state; OnCreate passes clicked articles to the
 * NavigationManager and clicked links to NewsText.
 */
namespace Ostrel.NoctovaPro;

/// <summary>A topic: what it is about, and its articles.</summary>
public sealed class TopicView : Panel, INavigationPanel
{
    private TopicViewState? _state;

    // From the template.
    public SpriteText Title { get; set; } = null!;
    public TopicList TopicList { get; set; } = null!;
    public TopicDescriptionList TopicDescList { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState panelState, Action ready)
    {
        // Any other kind of state leaves the panel as it was, yet ready is called all the same.
        if (panelState is TopicViewState state)
        {
            _state = state;
            Title.Text = state.Topic.Title;
            TopicList.SetState(state);
            TopicDescList.SetState(state.Topic.Description, state.DescriptionScroll);
        }
        ready();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        TopicList.NewsClicked += static article => ServiceInitializer.Instance<NavigationManager>()?
            .Open(new NewsInfoCardState(article, NavigationSource.Item, 0, false, false));
        TopicDescList.TextBlockHrefClick += static href => NewsText.Open(href, "TopicDescription");
        // Looks up _state at each scroll, so the position goes to the topic shown at that moment.
        TopicDescList.DescriptionScrolled += position => _state?.DescriptionScroll = position;
    }
}
