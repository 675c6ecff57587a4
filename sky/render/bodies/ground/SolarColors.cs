namespace Ostrel.Sky;

/// <summary>The colour in which a body shines while it is a point, and which tints its globe.</summary>
public static class SolarColors
{
    public const string DefaultKey = "objectColorDefault";
    private const string KeyOfObject = "objectColor";

    /// <summary>White until a style sheet is there.</summary>
    public static Color Of(string? name, string defaultKey = DefaultKey) =>
        VisualState.GetColorByKey?.Invoke(KeyOfObject + name, defaultKey) ?? new(1, 1, 1);
}
