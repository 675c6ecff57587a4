using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>What the lines of all rows have in common.</summary>
internal static class RowTexts
{
    public const float ShortRow = 80, TallRow = 96;
    public const string NameSize = "TextSize";

    // Of the growth of the letters: the lines have some room between them.
    private const float SpreadShare = 0.7f;

    /// <summary>How much larger than usual the letters are.</summary>
    public static float Growth => FontSizeAccessibility.Modifier(100) / 100f;

    public static SpriteFontDefinition NameFont => InterfaceFonts.Bold;

    /// <summary>Points that a row needs: the usual height for three lines, a tall one for four.</summary>
    /// <param name="name">It may take two of them, unless all four have a text of their own.</param>
    /// <param name="hasAllLines">They have.</param>
    /// <param name="width">The row's own, in points.</param>
    public static float RowHeight(string name, bool hasAllLines, float width) =>
        hasAllLines || IsNameWide(name, RowContent.TextWidth(width)) ? TallRow : ShortRow;

    /// <summary>Larger letters shrink to the usual ones before the name takes a second line.</summary>
    /// <param name="name">In one line.</param>
    /// <param name="width">Points for it; none before the first layout.</param>
    public static bool IsNameWide(string name, float width)
    {
        var (size, scale) = (Styles.Instance.FontSizeByKey(NameSize), Utils.WindowScale(1));

        // Most names are short, and lists are long: no letter is wider than high.
        if (width <= 0 || name.Length * size <= width)
            return false;
        return NameFont.Font is { } font && TextLayout.Of(name, new(font, (int)(size * scale))).Size.X > width * scale * Growth;
    }

    /// <summary>Whether a phrase needs no more than so many points.</summary>
    public static bool Fits(this SpriteText line, string phrase, float width) =>
        line.GetTextSizeSimple(TagProcessing.Process(phrase).StringWithoutLinkTags).X <= width;

    public static void ShowLines(this SpriteText text, int lines, float lineHeight, float width)
    {
        text.Multiline = lines > 1;
        text.DesignSize = text.DesignSize with { Y = lines * lineHeight };
        text.SetExpectedWidthAndHeight(width, lines * lineHeight);
    }

    /// <summary>Lines stay about the middle of the row, and larger letters spread them.</summary>
    /// <param name="text">The line.</param>
    /// <param name="border">Below the upper edge: x with three lines in a usual row, y with four in a tall one.</param>
    /// <param name="isShort">Three lines.</param>
    /// <param name="rowHeight">Points; 0 before the first layout.</param>
    public static void PutAt(this SpriteText text, Vector2 border, bool isShort, float rowHeight)
    {
        var (top, height) = isShort ? (border.X, ShortRow) : (border.Y, TallRow);
        var fromMiddle = top + ((text.DesignSize.Y - height) / 2);
        var shift = rowHeight > 0 ? (rowHeight - height) / 2 : 0;
        text.BorderMax = text.BorderMax with { Y = top + shift + (SpreadShare * (Growth - 1) * fromMiddle) };
    }
}
