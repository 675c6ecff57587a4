namespace Ostrel.Content;

/// <summary>Which of the sixteen models a galaxy has.</summary>
internal static class GalaxyTypes
{
    private const double Thickness = 0.12;

    public static readonly string[] All = ["S0", "Sa", "Sb", "Sc", "SBa", "SBb", "SBc", "E0", "E1", "E2", "E3", "E4", "E5", "E6", "E7", "Irr"];

    /// <summary>Where the faint rim, after which the sizes were measured, is rounder than the galaxy, or a bar goes unnamed.</summary>
    /// <remarks>After the Third Reference Catalogue of Bright Galaxies (de Vaucouleurs and others 1991); NGC 3115 as Hubble saw it.</remarks>
    public static readonly Dictionary<string, string> Known = new()
    {
        ["NGC3115"] = "E7",
        ["NGC4697"] = "E6",
        ["NGC4621"] = "E5",
        ["NGC4314"] = "SBa",
        ["NGC3351"] = "SBb",
        ["NGC4548"] = "SBb",
        ["NGC3992"] = "SBc",
        ["NGC5194"] = "Sc",
    };

    /// <summary>Of a disc that is seen at this tilt, 0 from above.</summary>
    public static double AxisRatio(double tiltDegrees)
    {
        var cos = Math.Cos(double.DegreesToRadians(tiltDegrees));
        return Math.Sqrt((cos * cos * (1 - (Thickness * Thickness))) + (Thickness * Thickness));
    }

    /// <param name="name">Of the galaxy.</param>
    /// <param name="type">Of Hubble's finer sequence: "SABbc".</param>
    /// <param name="axisRatio">Short axis by long one.</param>
    public static string Of(string name, string type, double axisRatio)
    {
        if (Known.TryGetValue(name, out var known))
            return known;
        if (type.StartsWith('E'))
            return $"E{Math.Clamp((int)Math.Round(10 * (1 - axisRatio)), 0, 7)}";
        var isBarred = type.StartsWith("SB", StringComparison.Ordinal);
        return type.TrimStart('S', 'A', 'B') switch
        {
            "I" or "IB" or "m" => "Irr",
            "0" or "0-a" => "S0",
            "a" => isBarred ? "SBa" : "Sa",
            "ab" or "b" => isBarred ? "SBb" : "Sb",
            _ => isBarred ? "SBc" : "Sc",
        };
    }
}
