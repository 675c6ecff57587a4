/*
 * Shows the articles of one topic as rows made from a single cell template. The ids are asked of
 * the topic provider at each use, so no copy has to be kept in step, and a change of topics needs
 * only a reset. The scroll position is kept in the TopicViewState: OnLayout writes it, and
 * SetState and OnTopicsUpdated go back to it after rebuilding the rows.
 */
using System.Numerics;
using Ostrel.Service.Media;
using Ostrel.Service.NewsFeed;

namespace Ostrel.NoctovaPro;

/// <summary>The articles of a topic, newest first.</summary>
public sealed class TopicList : ListControl
{
    private readonly IMediaDataProvider? _mediaDataProvider = ServiceInitializer.Instance<IMediaDataProvider>();
    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();
    private readonly INewsFeedTopicProvider? _topicProvider = ServiceInitializer.Instance<INewsFeedTopicProvider>();
    private TopicViewState? _state;

    // From the template.
    public Template CellTemplate { get; set; } = null!;

    /// <summary>Points below the last row, in a narrow window and in a wide one.</summary>
    public Vector2 RoomBelow { get; set; }

    public event NewsClickHandler? NewsClicked;

    /// <summary>
    /// Before SetState, without a provider or when it answers null, this is an empty list.
    /// </summary>
    private IReadOnlyList<string> Ids => (_state == null ? null : _topicProvider?.GetNewsForTopic(_state.Topic.Id)) ?? [];

    public void SetState(TopicViewState state)
    {
        _state = state;
        ResetContent();
        ScrollToPos(state.TopicScroll, animated: false, discrete: false);
    }

    public override int ItemCount(int section) => Ids.Count;
    /// <summary>
    /// Read from the template itself, so all rows have one height and none has to be made to learn
    /// it.
    /// </summary>
    public override float GetItemSpace(int section, int index) => CellTemplate.Peek<NewsCell>()!.DesignSize.Y;

    public override Control? CreateItem(int section, int index)
    {
        var id = Ids[index];
        // A topic can name an article that the news provider does not have. Its index still counts
        // in ItemCount, but it gets no row, only a line in the log.
        if (_newsFeedProvider?.NewsFeedItem(id) is not { } article)
        {
            Log.Error($"no news for id {id}");
            return null;
        }
        var row = CellTemplate.Create(SceneObject).Get<NewsCell>()!;
        row.Init(article, _mediaDataProvider);
        row.ItemSelected = chosen => NewsClicked?.Invoke(chosen);
        return row;
    }

    /// <summary>Rows grow no wider than people like to read.</summary>
    public override void Layout(Control? parent)
    {
        CardRow.Centre(this, parent);
        base.Layout(parent);
    }

    public override void OnLayout()
    {
        MaxInset = Device.IsPortrait ? RoomBelow.X : RoomBelow.Y;
        base.OnLayout();
        // Saved at each layout, so the position is at hand when the topics change or the same
        // state is shown again.
        _state?.TopicScroll = (float)ScrollPosition;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _topicProvider?.NewsFeedTopicsUpdated += OnTopicsUpdated;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Otherwise the provider would go on calling a list that is gone.
        _topicProvider?.NewsFeedTopicsUpdated -= OnTopicsUpdated;
    }

    private void OnTopicsUpdated()
    {
        ResetContent();
        if (_state != null)
            ScrollToPos(_state.TopicScroll, animated: false, discrete: false);
    }
}
