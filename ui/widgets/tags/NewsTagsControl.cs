namespace Ostrel;

/// <summary>A text above a row of tags.</summary>
public class NewsTagsControl : Control
{
    private TagClickedEventHandler? _tagClicked;
    private MoreClickedEventHandler? _moreClicked;

    // From the template.
    public SpriteText? Text { get; set; }
    public TagList? Tags { get; set; }

    /// <summary>The last one that was set is told of taps.</summary>
    public TagClickedEventHandler? TagClicked
    {
        set
        {
            Tags?.TagClicked -= _tagClicked;
            Tags?.TagClicked += _tagClicked = value;
        }
    }

    /// <inheritdoc cref="TagClicked"/>
    public MoreClickedEventHandler? MoreClicked
    {
        set
        {
            Tags?.MoreClicked -= _moreClicked;
            Tags?.MoreClicked += _moreClicked = value;
        }
    }

    public void Init(string text, string[] tags)
    {
        Text?.Text = text;
        Tags?.Init(tags);
    }

    /// <summary>Needs its width, and then knows its height.</summary>
    public void Fit()
    {
        Tags?.ForceLayout();
        DesignSize = DesignSize with { Y = (Tags?.BorderMax.Y ?? 0) + (Tags?.Height ?? 0) };
    }
}
