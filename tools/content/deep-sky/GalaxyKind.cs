namespace Ostrel.Content;

/// <summary>How a disc galaxy is built.</summary>
/// <param name="Bulge">Light of the ball of old stars in its middle, against the disc's.</param>
/// <param name="BulgeSize">Share of the disc's radius.</param>
/// <param name="Pitch">Slope of the arms against circles, radians.</param>
/// <param name="Young">How much of the light is in the arms.</param>
/// <param name="Order">1 for two clear arms, 0 for many torn ones.</param>
/// <param name="Dust">Depth of the dark lanes.</param>
/// <param name="Bar">Its half length; 0 for none.</param>
/// <param name="Ring">Depth of a ring of dust near the rim.</param>
internal sealed record GalaxyKind(float Bulge, float BulgeSize, float Pitch, float Young, float Order, float Dust, float Bar, float Ring = 0)
{
    private static readonly string[] _stages = ["E-S0", "S0", "S0-a", "a", "ab", "b", "bc", "c", "cd", "d", "m"];

    /// <param name="type">Of Hubble's sequence: "Sab", "SBc".</param>
    public static GalaxyKind Of(string type)
    {
        var isBarred = type.StartsWith("SB", StringComparison.Ordinal);
        var stage = Math.Max(Array.IndexOf(_stages, type), Array.IndexOf(_stages, type.TrimStart('S', 'A', 'B')));
        var late = Math.Clamp((stage - 1) / 8f, 0, 1);
        var hasArms = stage < 0 || stage > 2;
        return new GalaxyKind(
            Bulge: Mix(3.2f, 0.35f, late), BulgeSize: Mix(0.085f, 0.035f, late), Pitch: Mix(0.16f, 0.42f, late), Young: hasArms ? Mix(0.5f, 1.5f, late) : 0.05f,
            Order: Mix(0.9f, 0.45f, late), Dust: hasArms ? 1.1f : 0.35f, Bar: isBarred ? 0.3f : type.StartsWith("SAB", StringComparison.Ordinal) ? 0.16f : 0);
    }

    private static float Mix(float a, float b, float share) => a + ((b - a) * share);
}
