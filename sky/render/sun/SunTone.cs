namespace Ostrel.Sky;

/// <summary>How bright the Sun is and what colour its light has, after the Moon and the air have taken their part.</summary>
/// <remarks>The eye goes by magnitudes: a hundredth of the Sun still blinds.</remarks>
public static class SunTone
{
    /// <summary>Of the whole Sun high in the sky.</summary>
    public const double FullMagnitude = -26.74;

    // As bright as the corona: nobody is blinded any more.
    private const double HarmlessMagnitude = -12.5;

    // What the edge of the disc lacks of the light of its middle, to the eye.
    private const double DarkerEdge = 0.6;

    private const int Rings = 24;

    // Magnitudes that the air takes. Between the two the disc turns by and by from blinding white to its colour.
    private const float Blinds = 1, TakesColour = 8;

    // After its way through clear air. Between the heights the colour goes evenly.
    private static readonly (float Height, Color Colour, float Dimming)[] _byHeight =
    [
        (0, Of(255, 90, 20), 8), (2, Of(255, 149, 30), 4.3f), (5, Of(255, 188, 84), 2.3f), (10, Of(255, 212, 140), 1.3f),
        (15, Of(255, 221, 166), 0.9f), (30, Of(255, 242, 219), 0.3f), (60, Of(255, 255, 255), 0),
    ];

    /// <summary>The share of the Sun's light that the Moon leaves: its disc is darker towards the edge.</summary>
    /// <param name="sun">Apparent radius, as the next two in the same unit.</param>
    /// <param name="moon">Apparent radius.</param>
    /// <param name="distance">Between the two middles.</param>
    public static double Left(double sun, double moon, double distance)
    {
        if (distance >= sun + moon)
            return 1;
        var (cover, apart) = (moon / sun, distance / sun);

        // Rings of the disc, from the first that isn't wholly covered on. They are the finer the nearer to the edge, where the last light is.
        var (from, sum) = (Math.Clamp(cover - apart, 0, 1), 0.0);
        for (var i = 0; i < Rings; i++)
        {
            var t = (i + 0.5) / Rings;
            var r = 1 - ((1 - from) * t * t);
            sum += Light(r) * r * FreeShareOf(r) * 2 * t;
        }
        return Math.Min(sum * (1 - from) / Rings * 2 / (1 - (DarkerEdge / 3)), 1);

        static double Light(double r) => 1 - (DarkerEdge * (1 - Math.Sqrt(Math.Max(1 - (r * r), 0))));

        double FreeShareOf(double r) => apart <= 1e-9 ? r > cover ? 1 : 0
            : 1 - (Math.Acos(Math.Clamp(((r * r) + (apart * apart) - (cover * cover)) / (2 * r * apart), -1, 1)) / Math.PI);
    }

    /// <param name="left">The share of its light.</param>
    public static double Magnitude(double left) => left <= 0 ? double.PositiveInfinity : FullMagnitude - (2.5 * Math.Log10(left));

    /// <summary>How far a Sun of this magnitude blinds: 1 for the whole one, 0 for what is no brighter than the corona.</summary>
    public static float Blinding(double magnitude) =>
        (float)Math.Pow(Math.Clamp((HarmlessMagnitude - magnitude) / (HarmlessMagnitude - FullMagnitude), 0, 1), 0.75);

    /// <summary>How far the middle of the light that is left lies from that of the disc, away from the Moon and in radii of the Sun.</summary>
    /// <param name="free">The share of the disc that is seen.</param>
    /// <param name="distance">Between the middles of Sun and Moon, in radii of the Sun.</param>
    public static float Shift(float free, double distance) => free >= 1 ? 0 : (float)Math.Min((1 - free) * distance / 2 / Math.Max(free, 1e-6), 1);

    /// <summary>How nearly the Moon leaves an even ring of the Sun, 0 to 1.</summary>
    /// <param name="free">The share of the disc that is seen.</param>
    /// <param name="shift">As <see cref="Shift"/> gives it.</param>
    public static float Ring(float free, float shift)
    {
        const float MostFree = 0.4f, MostShift = 0.6f;
        return free <= 0 ? 0 : Math.Clamp((MostFree - free) / 0.1f, 0, 1) * Math.Clamp(2 - (2 * shift / MostShift), 0, 1);
    }

    /// <summary>How far one looks at the disc itself, as through dark glasses, in a field of that many degrees. In a wide one the naked eye looks.</summary>
    public static float Closeness(double field)
    {
        const double NakedEye = 15, Telescope = 5.5;
        return (float)Math.Clamp(Math.Log(NakedEye / field) / Math.Log(NakedEye / Telescope), 0, 1);
    }

    /// <summary>Of the light of Sun and Moon at a height in degrees.</summary>
    public static Color Colour(double height) => At(height).Colour;

    /// <summary>Magnitudes that the air takes at a height in degrees.</summary>
    public static float Dimming(double height) => At(height).Dimming;

    /// <summary>The disc and the glare round it, by the height in degrees, and how far it blinds: then the one is white, the other half-way.</summary>
    public static (Color Disc, Color Glare, float Blinds) Seen(double height)
    {
        var (colour, dimming) = At(height);
        var blinds = Math.Clamp((TakesColour - dimming) / (TakesColour - Blinds), 0, 1);
        blinds *= blinds;
        return (Mix(colour, new(1, 1, 1), blinds), Mix(colour, new(1, 1, 1), blinds / 2), blinds);
    }

    private static (Color Colour, float Dimming) At(double height)
    {
        for (var i = 1; i < _byHeight.Length; i++)
        {
            var (low, high) = (_byHeight[i - 1], _byHeight[i]);
            if (height >= high.Height)
                continue;
            var share = (float)Math.Clamp((height - low.Height) / (high.Height - low.Height), 0, 1);
            return (Mix(low.Colour, high.Colour, share), float.Lerp(low.Dimming, high.Dimming, share));
        }
        return (_byHeight[^1].Colour, 0);
    }

    private static Color Mix(Color from, Color to, float share) =>
        new(float.Lerp(from.R, to.R, share), float.Lerp(from.G, to.G, share), float.Lerp(from.B, to.B, share));

    private static Color Of(int red, int green, int blue) => new(red / 255f, green / 255f, blue / 255f);
}
