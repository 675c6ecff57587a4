namespace Ostrel.NoctovaPro;

/// <summary>The list of all articles, at the place where it was left.</summary>
public sealed class NewsFeedState(NavigationSource source, float scrollPosition) : BasePanelState<NewsFeedPanel>(source)
{
    /// <summary>Points.</summary>
    public float ScrollPosition { get; set; } = scrollPosition;

    protected override string Icon => "news";
}
