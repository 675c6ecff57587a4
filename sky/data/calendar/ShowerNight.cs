using static Ostrel.AstroConstants;

namespace Ostrel.Sky.Calendar;

/// <summary>The night for which a shower's peak is told: the one whose dark hours with the radiant up are nearest to it.</summary>
/// <remarks>Events are dated by zones, and so the whole zone has the night of its city.</remarks>
internal static class ShowerNight
{
    /// <summary>Degrees: of the Sun when meteors come out, and of the radiant.</summary>
    private const double DarkEnough = -10, HighEnough = 2;

    /// <summary>The Sun's midnight of that night. All times but dates are in days.</summary>
    public static double Midnight(double jd, Data.MeteorShower shower, (double Latitude, double Longitude) city)
    {
        const double Obliquity = 23.44, SunAtJ2000 = 280.46 / 360, TropicalYear = 365.2422;
        var sun = SunAtJ2000 + ((jd - J2000) / TropicalYear);
        var declination = double.RadiansToDegrees(Math.Asin(Math.Sin(double.DegreesToRadians(Obliquity)) * Math.Sin(sun * Math.Tau)));
        var (night, up) = (0.5 - HalfArc(city.Latitude, declination, DarkEnough), HalfArc(city.Latitude, shower.Dec, HighEnough));
        var highest = Math.IEEERemainder((shower.Ra / 24) - sun - 0.5, 1);

        // It may be up in the evening and once more in the morning.
        var (begin, end) = (night, -night);
        for (var day = -1; day <= 1; day++)
            if (Math.Max(-night, highest + day - up) is var from && Math.Min(night, highest + day + up) is var to && from < to)
                (begin, end) = (Math.Min(begin, from), Math.Max(end, to));

        // Half way between the hours of two nights lies the border between them; at noon where there are none.
        var middle = (begin + end) / 2;
        var east = city.Longitude / 360;
        return Math.Floor(jd + east - middle) + 0.5 - east;
    }

    /// <summary>From the highest point to an altitude.</summary>
    private static double HalfArc(double latitude, double declination, double altitude)
    {
        var ((sinLatitude, cosLatitude), (sin, cos)) =
            (Math.SinCos(double.DegreesToRadians(latitude)), Math.SinCos(double.DegreesToRadians(declination)));
        var cosine = (Math.Sin(double.DegreesToRadians(altitude)) - (sinLatitude * sin)) / Math.Max(cosLatitude * cos, 1e-9);
        return Math.Acos(Math.Clamp(cosine, -1, 1)) / Math.Tau;
    }
}
