/*
 * Turns the text of an SVG colour into a Color that takes its alpha from the given opacity, trying
 * hex digits, then rgb(), then a few names.
 */
using System.Globalization;

namespace Ostrel.Interface.Map;

internal static class SvgColor
{
    /// <summary>Null for no colour, and for patterns.</summary>
    public static Color? Parse(string? text, float opacity)
    {
        text = text?.Trim().ToLowerInvariant();
        if (text is null or "" or "none" or "transparent" || text.StartsWith("url(", StringComparison.Ordinal))
            return null;
        // Each digit is doubled, so "#f80" becomes "#ff8800".
        if (text is ['#', _, _, _])
            text = $"#{text[1]}{text[1]}{text[2]}{text[2]}{text[3]}{text[3]}";
        // "#ff8000" gives 255, 128 and 0, so about 1, 0.5 and 0.
        if (text is ['#', _, _, _, _, _, _] && int.TryParse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var bits))
            return new((bits >> 16) / 255f, ((bits >> 8) & 255) / 255f, (bits & 255) / 255f, opacity);
        if (text.StartsWith("rgb(", StringComparison.Ordinal) && SvgReader.Numbers(text[4..].TrimEnd(')')) is [var r, var g, var b])
            return new(r / 255, g / 255, b / 255, opacity);
        // Unknown names, and hex or rgb() texts that didn't fit above, become black.
        return text switch
        {
            "white" => new(1, 1, 1, opacity),
            "red" => new(1, 0, 0, opacity),
            "green" => new(0, 0.5f, 0, opacity),
            "blue" => new(0, 0, 1, opacity),
            "gray" or "grey" => new(0.5f, 0.5f, 0.5f, opacity),
            _ => new(0, 0, 0, opacity),
        };
    }
}
