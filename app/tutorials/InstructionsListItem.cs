namespace Ostrel.NoctovaPro;

/// <summary>One step: its number, the control that it is about, and what to do.</summary>
public sealed class InstructionsListItem : Control
{
    // Between the control and the text.
    private const float Gap = 12;

    private Control? _image;

    // From the template.
    public Control IndexContainer { get; set; } = null!;
    public SpriteText Index { get; set; } = null!;
    public SpriteText Description { get; set; } = null!;

    /// <summary>Where texts begin, and where they end.</summary>
    public float TextBorder { get; set; } = 60;
    public float RightBorder { get; set; } = 20;

    /// <summary>Free above it, in points.</summary>
    public float ContentBorder { get; set; }

    /// <param name="index">None for what is no step.</param>
    public void Init(string index, string text, Template? picture)
    {
        (Index.Text, Description.Text) = (index, text);
        IndexContainer.SceneObject.Active = index.Length > 0;
        _image?.SceneObject.Destroy();
        _image = picture?.Create(SceneObject).Get<Control>();
    }

    /// <summary>It isn't a step, but speaks of all of them.</summary>
    public void SetHeader() => (Description.ColorTag, TextBorder) = ("SecondaryTextColor", RightBorder);

    /// <summary>Places all for the width that the list has.</summary>
    public float GetHeight(float parentWidth)
    {
        var left = TextBorder;
        if (_image is { } image)
        {
            (image.Anchor, image.BorderMin) = ([AnchorRule.MIN_SIDE, AnchorRule.MAX_SIDE], new(left, 0));
            left += image.DesignSize.X + Gap;
        }

        (Description.BorderMin, Description.BorderMax) = (new(left, 0), new(RightBorder, 0));

        // Whole pixels may make the room a little narrower, which must not need another line.
        Description.SetExpectedWidth(parentWidth - left - RightBorder - 1);
        var beside = Math.Max(_image?.DesignSize.Y ?? 0, IndexContainer.SceneObject.Active ? IndexContainer.DesignSize.Y : 0);
        var height = Math.Max(Description.DesignSize.Y, beside);
        CenterInFirstLine(height);
        return EvenSize(ContentBorder + height);
    }

    /// <summary>A text of one line stands beside the middle of its control, a longer one begins there.</summary>
    private void CenterInFirstLine(float height)
    {
        var line = Math.Min(height, Math.Max(_image?.DesignSize.Y ?? 0, IndexContainer.DesignSize.Y));
        Place(IndexContainer, (line - IndexContainer.DesignSize.Y) / 2);
        Place(_image, 0);
        Place(Description, Math.Max(0, (line - Description.DesignSize.Y) / 2));

        void Place(Control? part, float top)
        {
            if (part != null)
                part.BorderMax = part.BorderMax with { Y = WholePixel(ContentBorder + top) };
        }
    }
}
