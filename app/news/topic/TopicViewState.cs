using Ostrel.Service.NewsFeed;

namespace Ostrel.NoctovaPro;

/// <summary>A topic of the news, at the places where its two lists were left.</summary>
public sealed class TopicViewState(NewsFeedTopic topic, float topicScroll, float descriptionScroll, NavigationSource source) : BasePanelState<TopicView>(source)
{
    public NewsFeedTopic Topic { get; } = topic;

    /// <summary>Points, as the other one.</summary>
    public float TopicScroll { get; set; } = topicScroll;
    public float DescriptionScroll { get; set; } = descriptionScroll;

    protected override string Icon => "news";
}
