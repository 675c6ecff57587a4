namespace Ostrel;

// For owners who read the text's size right after a change, and for those who make one text like another.
public partial class SpriteText
{
    public void SetFont(SpriteFontDefinition definition)
    {
        Font = definition;
        LayoutText();
    }

    /// <param name="anchors">[x, y]</param>
    public void SetAnchor(AnchorRule[] anchors)
    {
        (Anchor, _needsLayout) = (anchors, true);
        LayoutText();
    }

    public void SetHorizontalAlignment(HorizontalAlignment alignment)
    {
        HorizontalAlignment = alignment;
        LayoutText();
    }

    /// <summary>It is drawn with the next layout.</summary>
    public void SetColor(Color c) => Color = c;

    /// <summary>Width of one line at another size than the present one; below 0 it is the present one.</summary>
    public float GetTextWidthForCharacterSize(string str, float size)
    {
        var present = _realCharacterSize;
        if (size >= 0)
            _realCharacterSize = size;
        var width = GetTextSizeSimple(str).X;
        _realCharacterSize = present;
        return width;
    }

    /// <summary>Takes over the text of another control and how it looks there.</summary>
    public virtual void Copy(SpriteText other)
    {
        (BaseCharacterSize, LineSpacing, TabSize, HorizontalAlignment) = (other.BaseCharacterSize, other.LineSpacing, other.TabSize, other.HorizontalAlignment);
        (Anchor, Color, Alpha, FinalAlpha) = ([.. other.Anchor], other.Color, other.Alpha, other.FinalAlpha);
        Text = other.Text;
        _needsLayout = true;
        LayoutText();
    }

    /// <summary>For whoever looks for a fault in a layout: shows where its lines stand. It needs a <see cref="HrefAnalyzer"/> beside it.</summary>
    public void ColorizeLines()
    {
        if (Font?.Font is { } used)
            Analyzer?.ColorizeLines(TextLayout.Of(DisplayString, StyleOf(used, false)));
    }
}
