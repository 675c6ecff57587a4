using System.Numerics;

namespace Ostrel.Sky;

// Below the horizon the sky is seen through the ground, as if that were dark glass: whoever looks there can tell, and still finds what will rise.
public sealed partial class AtmosphereModel
{
    // How much of it hides what lies behind.
    private const float GroundCover = 0.75f;

    // Dry grass.
    private static readonly Color GroundTint = new(1.05f, 1.08f, 0.84f);

    /// <summary>Whether there is ground at all.</summary>
    public bool HasGround { get; set; }

    /// <summary>Its colour in the light of the moment; the alpha tells how much it covers.</summary>
    public Color Ground { get; private set; }

    /// <summary>Lets the sky light the ground.</summary>
    public void LightGround()
    {
        var zenith = AirColor(Vector3.UnitY, FakeSunPos);
        var light = (0.3f * zenith.R) + (0.59f * zenith.G) + (0.11f * zenith.B);

        // By day it must not glare, and names stay readable on it.
        light *= 1.5f - light;
        Ground = HasGround ? new(GroundTint.R * light, GroundTint.G * light, GroundTint.B * light, GroundCover * BrightnessScale) : default;
    }

    private Color WithGround(Color air, float height)
    {
        if (height >= 0 || Ground.A <= 0)
            return air;

        // With the distance it fades into haze.
        var cover = Ground.A * (1 - (0.4f * Math.Max(1 + (6 * height), 0)));
        return new(float.Lerp(air.R, Ground.R, cover), float.Lerp(air.G, Ground.G, cover), float.Lerp(air.B, Ground.B, cover));
    }
}
