namespace Ostrel.Content;

/// <summary>Where a star stands in the year of this sky, from where it stood in that of its catalogue. The axes stay those of J2000.</summary>
internal static class StarEpoch
{
    public const double Year = 2027;

    /// <param name="ra">Degrees.</param>
    /// <param name="dec">Degrees.</param>
    /// <param name="east">Thousandths of a second of arc in a year, along the sky: with the cosine of the declination.</param>
    /// <param name="north">The same to the north.</param>
    /// <param name="from">The year of the catalogue.</param>
    /// <param name="to">Another year than that of this sky, to compare places of an older catalogue.</param>
    public static (double Ra, double Dec) Place(double ra, double dec, double east, double north, double from = 2000, double to = Year)
    {
        const double Radians = Math.PI / 180 / 3600 / 1000;
        var ((sinRa, cosRa), (sinDec, cosDec)) = (Math.SinCos(double.DegreesToRadians(ra)), Math.SinCos(double.DegreesToRadians(dec)));
        var (along, up) = (east * Radians * (to - from), north * Radians * (to - from));
        var x = (cosDec * cosRa) - (along * sinRa) - (up * sinDec * cosRa);
        var y = (cosDec * sinRa) + (along * cosRa) - (up * sinDec * sinRa);
        var z = sinDec + (up * cosDec);
        return ((double.RadiansToDegrees(Math.Atan2(y, x)) + 360) % 360, double.RadiansToDegrees(Math.Atan2(z, double.Hypot(x, y))));
    }
}
