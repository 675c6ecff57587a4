namespace Ostrel;

/// <summary>Short texts as buttons that flow into rows.</summary>
public interface ITagList
{
    void Init(string[] tags, MoreTagPrecence moreTagPrecence);

    /// <summary>Points that the rows take, with the gap below them.</summary>
    float Height { get; }
    event TagClickedEventHandler? TagClicked;
    event MoreClickedEventHandler? MoreClicked;
}
