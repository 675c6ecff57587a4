using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>What the lines of all rows have in common.</summary>
internal static class RowTexts
{
    /// <returns>False when the text is wider than its room, in points.</returns>
    public static bool ShowWhole(this SpriteText line, string text, float width)
    {
        if (line.TruncateMode != TruncateMode.DoNothing)
            (line.Text, line.TruncateMode) = ("", TruncateMode.DoNothing);
        line.Text = text;
        return line.RealTextWidth <= width;
    }

    /// <summary>What doesn't fit is shown smaller, and cut at last.</summary>
    public static void ShowCut(this SpriteText line, string text, float width)
    {
        if (line.ShowWhole(text, width))
            return;
        line.Text = "";
        line.TruncateMode = TruncateMode.Truncate;
        line.Text = text;
    }

    public static void ShowLines(this SpriteText text, int lines, float lineHeight, float width)
    {
        text.multiline = lines > 1;
        text.DesignSize = text.DesignSize with { Y = lines * lineHeight };
        text.SetExpectedWidthAndHeight(width, lines * lineHeight);
    }

    /// <param name="border">Below the upper edge: x with three lines, y with four.</param>
    public static void PutAt(this SpriteText text, Vector2 border, bool isShort) => text.BorderMax = text.BorderMax with { Y = isShort ? border.X : border.Y };
}
