namespace Ostrel;

/// <summary>Colours as the tags of texts have them.</summary>
public static class ColorHexExtension
{
    private const string SYMBOLS = "0123456789abcdef";

    /// <summary>Two digits for a component of 0 to 1; brighter ones count as 1.</summary>
    public static string FloatToHex(float value)
    {
        var n = (int)MathF.Round(Math.Clamp(value, 0, 1) * 255);
        return $"{SYMBOLS[n / 16]}{SYMBOLS[n % 16]}";
    }

    /// <summary>"ff8000ff".</summary>
    public static string Hex(this Color color) => FloatToHex(color.R) + FloatToHex(color.G) + FloatToHex(color.B) + FloatToHex(color.A);
}
