namespace Ostrel.NoctovaPro;

/// <summary>The colour of the air round a planet; black where none is seen.</summary>
internal static class PlanetAir
{
    private static readonly Dictionary<string, Color> _colors = new()
    {
        ["Venus"] = new(0.62f, 0.56f, 0.42f),
        ["Mars"] = new(0.42f, 0.33f, 0.3f),
        ["Titan"] = new(0.3f, 0.32f, 0.5f),
        ["Neptune"] = new(0.33f, 0.46f, 0.54f),
    };

    public static Color Of(string tag) => _colors.GetValueOrDefault(tag, new(0, 0, 0));
}
