namespace Ostrel;

/// <summary>A text above a row of tags.</summary>
public class NewsTagsControl : Control
{
    public SpriteText? _text { get; set; }
    public TagList? _tags { get; set; }
    public TagClickedEventHandler? TagClicked { set { } }
    public MoreClickedEventHandler? MoreClicked { set { } }

    public void Init(string text, string[] tags) { }
}
