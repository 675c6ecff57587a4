namespace Ostrel.Sky;

/// <summary>The colour in which a body shines while it is a point, and which tints its globe.</summary>
public static class SolarColors
{
    public const string DefaultKey = "objectColorDefault";
    private const string KeyOfObject = "objectColor";

    // As the eye sees them: the colours of style sheets take their place.
    private static readonly Dictionary<string, Color> Usual = new()
    {
        ["Mercury"] = new(0.87f, 0.83f, 0.78f),
        ["Venus"] = new(1, 0.97f, 0.88f),
        ["Mars"] = new(1, 0.68f, 0.42f),
        ["Jupiter"] = new(1, 0.93f, 0.8f),
        ["Saturn"] = new(1, 0.9f, 0.68f),
        ["Uranus"] = new(0.72f, 0.95f, 1),
        ["Neptune"] = new(0.6f, 0.76f, 1),
        ["Pluto"] = new(0.93f, 0.84f, 0.74f),
        ["Io"] = new(1, 0.93f, 0.62f),
        ["Europa"] = new(0.95f, 0.9f, 0.82f),
        ["Ganymede"] = new(0.78f, 0.72f, 0.66f),
        ["Callisto"] = new(0.62f, 0.56f, 0.5f),
        ["Titan"] = new(0.98f, 0.76f, 0.4f),
        ["Iapetus"] = new(0.74f, 0.66f, 0.56f),
        ["Triton"] = new(0.93f, 0.86f, 0.84f),
        ["Phobos"] = new(0.6f, 0.54f, 0.48f),
        ["Deimos"] = new(0.66f, 0.6f, 0.52f),
        ["Charon"] = new(0.72f, 0.69f, 0.66f),
    };

    public static Color Of(string? name, string defaultKey = DefaultKey) =>
        VisualState.GetColorByKey?.Invoke(KeyOfObject + name, defaultKey) ?? Usual.GetValueOrDefault(name ?? "", new(1, 1, 1));
}
