namespace Ostrel.Benches;

/// <summary>
/// What the light of the sky leaves to be seen, as observers have published it: nothing here asks how the program draws. Heights in degrees.
/// </summary>
internal static class SkyLight
{
    // Nanolamberts of a clear moonless night, and magnitudes that the air takes overhead.
    private const double Dark = 79, Extinction = 0.172;

    private const double Low = 30, Near = 40;

    /// <summary>Stars that the naked eye finds by the height of the Sun: Venus at noon, the first ones in civil dusk, all in full night.</summary>
    private static readonly (double Sun, double Magnitude)[] _twilight =
        [(-18, 6.5), (-15, 6), (-12, 5), (-9, 3.2), (-6, 1), (-4, -0.5), (-2, -2), (0, -3), (5, -4.2), (90, -4.5)];

    /// <summary>The faintest star that somebody finds there without an instrument.</summary>
    public static double FaintestStar(double sunHeight, double moonlight)
    {
        // Schaefer 1990: by the magnitude of a square second of arc of the sky.
        var sky = (20.7233 - Math.Log((Dark + moonlight) / 34.08)) / 0.92104;
        var byMoon = 7.93 - (5 * Math.Log10(1 + Math.Pow(10, 4.316 - (sky / 5))));
        return Math.Min(byMoon, Twilight(sunHeight));
    }

    /// <summary>How much of its contrast by night the Milky Way keeps.</summary>
    public static double BandLeft(double sunHeight, double moonlight) => Math.Clamp((-9 - sunHeight) / 7, 0, 1) * Dark / (Dark + moonlight);

    /// <summary>Nanolamberts that the Moon adds to the sky: Krisciunas and Schaefer 1991.</summary>
    /// <param name="phaseAngle">Degrees: 0 is full.</param>
    /// <param name="moonHeight">Of the Moon.</param>
    /// <param name="height">Where one looks.</param>
    /// <param name="apart">Degrees from the Moon to there.</param>
    public static double Moonlight(double phaseAngle, double moonHeight, double height, double apart)
    {
        if (moonHeight <= 0)
            return 0;

        // Beside the Moon and low in the sky nights differ by far: there, too, only that counts which is surely taken.
        (height, apart) = (Math.Max(height, Low), Math.Max(apart, Near));
        var light = Math.Pow(10, -0.4 * (3.84 + (0.026 * phaseAngle) + (4e-9 * Math.Pow(phaseAngle, 4))));
        var cosine = Math.Cos(double.DegreesToRadians(apart));
        var scattered = (Math.Pow(10, 5.36) * (1.06 + (cosine * cosine))) + Math.Pow(10, 6.15 - (apart / 40));
        return scattered * light * Left(moonHeight) * (1 - Left(height));
    }

    /// <summary>Of light through all the air: Rozenberg 1966.</summary>
    private static double Left(double height)
    {
        var sine = Math.Sin(double.DegreesToRadians(height));
        return Math.Pow(10, -0.4 * Extinction / (sine + (0.025 * Math.Exp(-11 * sine))));
    }

    private static double Twilight(double sunHeight)
    {
        for (var i = 1; i < _twilight.Length; i++)
            if (sunHeight < _twilight[i].Sun)
            {
                var (low, high) = (_twilight[i - 1], _twilight[i]);
                return double.Lerp(low.Magnitude, high.Magnitude, Math.Clamp((sunHeight - low.Sun) / (high.Sun - low.Sun), 0, 1));
            }
        return _twilight[^1].Magnitude;
    }
}
