using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>What the lines of all rows have in common.</summary>
internal static class RowTexts
{
    /// <summary>Whether a phrase needs no more than so many points.</summary>
    public static bool Fits(this SpriteText line, string phrase, float width) =>
        line.GetTextSizeSimple(TagProcessing.Process(phrase).StringWithoutLinkTags).X <= width;

    public static void ShowLines(this SpriteText text, int lines, float lineHeight, float width)
    {
        text.multiline = lines > 1;
        text.DesignSize = text.DesignSize with { Y = lines * lineHeight };
        text.SetExpectedWidthAndHeight(width, lines * lineHeight);
    }

    /// <param name="border">Below the upper edge: x with three lines, y with four.</param>
    public static void PutAt(this SpriteText text, Vector2 border, bool isShort) => text.BorderMax = text.BorderMax with { Y = isShort ? border.X : border.Y };
}
