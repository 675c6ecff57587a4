using System.Numerics;

namespace Ostrel.Sky;

// Below the horizon the light goes on, or nothing that stands there could be seen. By day and dusk it is that of a ground, or a sunset would have two skies.
public sealed partial class AtmosphereModel
{
    // What it leaves of the light at the horizon, and from which sine of the depth on.
    private const float AtHorizon = 0.62f, FarDown = 0.42f, Down = 0.26f;

    // How far its colours go over into grey.
    private const float Greyness = 0.35f;

    // Sines of the Sun's altitude between which it goes in dusk.
    private const float Night = -0.26f, Dusk = -0.14f;

    /// <summary>How far ground is seen below the horizon, 0 to 1.</summary>
    public float Ground { get; set; }

    /// <summary>By how much it differs from the sky while the Sun stands there: not at all by night.</summary>
    public static float GroundUnder(Vector3 sun) => MathEx.Smooth(Night, Dusk, sun.Y);

    private static Vector3D GroundOf(Vector3D rgb, float depth)
    {
        var grey = (0.299 * rgb.X) + (0.587 * rgb.Y) + (0.114 * rgb.Z);
        return (rgb + ((new Vector3D(grey, grey, grey) - rgb) * Greyness)) * float.Lerp(AtHorizon, FarDown, MathEx.Smooth(0, Down, depth));
    }
}
