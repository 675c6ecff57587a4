namespace Ostrel;

/// <summary>A text above a row of tags.</summary>
public class NewsTagsControl : Control
{
    private TagClickedEventHandler? _tagClicked;
    private MoreClickedEventHandler? _moreClicked;

    // From the template.
    public SpriteText? _text { get; set; }
    public TagList? _tags { get; set; }

    /// <summary>The last one that was set is told of taps.</summary>
    public TagClickedEventHandler? TagClicked
    {
        set
        {
            _tags?.TagClicked -= _tagClicked;
            _tags?.TagClicked += _tagClicked = value;
        }
    }

    /// <inheritdoc cref="TagClicked"/>
    public MoreClickedEventHandler? MoreClicked
    {
        set
        {
            _tags?.MoreClicked -= _moreClicked;
            _tags?.MoreClicked += _moreClicked = value;
        }
    }

    public void Init(string text, string[] tags)
    {
        _text?.Text = text;
        _tags?.Init(tags);
    }

    /// <summary>Needs its width, and then knows its height.</summary>
    public void Fit()
    {
        _tags?.ForceLayout();
        DesignSize = DesignSize with { Y = (_tags?.BorderMax.Y ?? 0) + (_tags?.Height ?? 0) };
    }
}
