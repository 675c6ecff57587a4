namespace Ostrel.Sky;

/// <summary>
/// What a bright sky takes of the stars and of all that shines among them: each of them looks as many magnitudes fainter as the faintest that is noticed
/// has grown brighter. Drawing, clicks and names follow from it together.
/// </summary>
public static class StarDimming
{
    // In the middle of a total eclipse Regulus is plain to see, and a star of the third magnitude hardly.
    private const float InTotality = 2.8f;

    // The faintest star that one notices at night in a field of 60 degrees, as the star field is drawn.
    private const float AtNight = 5.8f;

    // By so many magnitudes more one sees in a field half as wide.
    private const float ForHalfTheField = 0.95f;

    /// <summary>By the height of the Sun in degrees: overhead, in a clear and dark place.</summary>
    private static readonly (float SunAltitude, float Magnitude)[] _faintest =
    [
        (-16, 6.4f), (-14, 6), (-12, 5.3f), (-10, 4.1f), (-9, 3.4f), (-8, 2.7f), (-7, 1.9f), (-6, 1), (-5, 0), (-3, -2), (0, -3.6f), (10, -4.6f),
    ];

    /// <summary>Square minutes of arc over which the eye still takes light together; what is spread farther comes out later than a star as bright.</summary>
    private const float Spread = 1700;

    // The last ones come out together.
    private const float Last = AtNight - 0.7f;

    /// <summary>How many magnitudes brighter a light is than the faintest one that is seen there.</summary>
    /// <remarks>Below 0 the sky outshines it, or the air near the horizon hides it.</remarks>
    /// <param name="magnitude">As catalogues give it; not a number for an unknown one.</param>
    /// <param name="altitude">Degrees: near the horizon the air takes more of its light.</param>
    /// <param name="sunAltitude">Degrees.</param>
    /// <param name="totality">How far the night of a total eclipse has come.</param>
    /// <param name="field">Degrees: what an instrument shows at once.</param>
    public static float StandsOut(float magnitude, float altitude, float sunAltitude, float totality, double field = 60)
    {
        var light = magnitude - Gain(field);
        return Faintest(sunAltitude, totality) - (light < Last ? light : Last) - LostInAir(altitude);
    }

    /// <summary>Everything has come out that stands so high.</summary>
    /// <param name="altitude">Degrees.</param>
    /// <param name="sunAltitude">Degrees.</param>
    public static bool IsAllOut(float altitude, float sunAltitude) => Faintest(sunAltitude, 0) - LostInAir(altitude) >= Last;

    /// <summary>The magnitudes that the air takes from what stands at this height, beyond those that it takes overhead.</summary>
    /// <param name="altitude">Degrees.</param>
    public static float LostInAir(float altitude)
    {
        // Magnitudes for each air mass, in clear air at sea level; the air mass is Rozenberg's, which holds down to the horizon.
        const float Extinction = 0.2f;

        // Degrees. Nearer to the horizon houses and trees decide, and what is still bright there is seen until it sets.
        const float Lowest = 1;
        var height = MathF.Sin(float.DegreesToRadians(Math.Max(altitude, Lowest)));
        return Extinction * ((1 / (height + (0.025f * MathF.Exp(-11 * height)))) - 1);
    }

    /// <summary>Magnitude of the star that comes out of the twilight together with a patch of light.</summary>
    /// <param name="magnitude">Of the whole patch.</param>
    /// <param name="majorAxis">Minutes of arc.</param>
    /// <param name="minorAxis">Minutes of arc.</param>
    public static float AsStar(float magnitude, float majorAxis, float minorAxis) =>
        magnitude + (2.5f * MathF.Log10(1 + (MathF.PI / 4 * majorAxis * minorAxis / Spread)));

    /// <summary>The same of a deep-sky object: one sees the stars of a wide cluster before its haze.</summary>
    public static float AsStar(DeepSpaceObject dso)
    {
        // The Pleiades, the Hyades and Coma Berenices have their first stars so many magnitudes after the whole cluster.
        const float FirstStars = 2.6f;
        var haze = AsStar(dso.ShownMagnitude, (float)(dso.MajorSize ?? 0), (float)(dso.MinorSize ?? dso.MajorSize ?? 0));
        return dso.DeepSpaceType is DeepSpaceType.OpenStarCluster or DeepSpaceType.StellarAssociation ? Math.Min(haze, dso.ShownMagnitude + FirstStars) : haze;
    }

    /// <summary>Magnitude of the faintest star that one notices overhead.</summary>
    /// <param name="sunAltitude">Degrees.</param>
    /// <param name="totality">How far the night of a total eclipse has come.</param>
    public static float Faintest(float sunAltitude, float totality)
    {
        var at = _faintest[^1].Magnitude;
        for (var i = _faintest.Length - 1; i > 0 && sunAltitude < _faintest[i].SunAltitude; i--)
        {
            var (low, high) = (_faintest[i - 1], _faintest[i]);
            at = float.Lerp(low.Magnitude, high.Magnitude, Math.Clamp((sunAltitude - low.SunAltitude) / (high.SunAltitude - low.SunAltitude), 0, 1));
        }
        return float.Lerp(at, Math.Max(at, InTotality), totality);
    }

    /// <summary>The magnitudes that all lights lose.</summary>
    /// <param name="sunAltitude">Degrees.</param>
    /// <param name="totality">How far the night of a total eclipse has come.</param>
    /// <param name="brightnessScale">How much of the atmosphere is drawn.</param>
    public static float Magnitudes(float sunAltitude, float totality, float brightnessScale) =>
        brightnessScale * Math.Max(AtNight - Faintest(sunAltitude, totality), 0);

    /// <summary>The magnitudes that stars lose to the light of the Moon in the air: one to a full Moon that stands well, a quarter to half a Moon.</summary>
    /// <param name="moonMagnitude">In the shadow of the Earth it takes nothing.</param>
    /// <param name="sinAltitude">Of the Moon.</param>
    public static float ByMoon(float moonMagnitude, float sinAltitude)
    {
        const float FullMoon = -12.7f, Rises = -0.02f, StandsWell = 0.33f;
        return MathF.Pow(Math.Min(MathF.Pow(10, -0.4f * (moonMagnitude - FullMoon)), 1), 0.6f)
            * MathF.Sqrt(Math.Clamp((sinAltitude - Rises) / (StandsWell - Rises), 0, 1));
    }

    /// <summary>What that leaves of the Milky Way: a sixth under a full Moon, since light that is spread drowns before a star.</summary>
    /// <param name="byMoon">Magnitudes that stars lose to it.</param>
    public static float BandLeft(float byMoon) => MathF.Pow(10, -0.8f * byMoon);

    /// <summary>The share that is left of faint light, such as that of figures and trails: none by day.</summary>
    /// <param name="dimming">Magnitudes.</param>
    public static float Left(float dimming)
    {
        const float Unseen = 0.002f;
        return Math.Max((MathF.Pow(10, -0.4f * dimming) - Unseen) / (1 - Unseen), 0);
    }

    /// <summary>How far a light of this magnitude has come out, 0 to 1. By night everything has.</summary>
    /// <param name="magnitude">Not a number for an unknown one.</param>
    /// <param name="dimming">Magnitudes.</param>
    /// <param name="field">Degrees.</param>
    public static float ComesOut(float magnitude, float dimming, double field)
    {
        return Math.Clamp(AtNight + 0.5f + Gain(field) - dimming - (magnitude < Last ? magnitude : Last), 0, 1);
    }

    private static float Gain(double field) => ForHalfTheField * (float)Math.Max(Math.Log2(60 / field), 0);
}
