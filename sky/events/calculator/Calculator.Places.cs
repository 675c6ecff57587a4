namespace Ostrel.Sky.SkyCalculator;

// Where objects stand, and when they stand somewhere.
public sealed partial class Calculator
{
    /// <summary>Where each constellation of the zodiac begins on the ecliptic: hours and degrees.</summary>
    private static readonly (string Name, double Ra, double Dec)[] _zodiac =
    [
        ("Ari", 1.782, 10.937), ("Tau", 3.406, 18.541), ("Gem", 6.008, 23.265), ("Cnc", 8, 20.543), ("Leo", 9.366, 15.581), ("Vir", 11.622, 2.562),
        ("Lib", 14.409, -14.081), ("Sco", 16.041, -20.5), ("Sgr", 17.733, -23.047), ("Cap", 20.107, -20.142), ("Aqr", 21.976, -11.982), ("Psc", 23.497, -3.198),
    ];

    private static readonly Vector3D[] _zodiacBorders = [.. _zodiac.Select(static it => SkyUtils.RaDecToWorld(it.Ra, it.Dec))];

    // The spans in which an object stands in a direction, within a tolerance in degrees. Null without an observer or an object.
    public DoubleRange[]? JdByAltitude(CalendarEventObject? eventObject, double jd, double period, double targetAltitude, double tolerance) =>
        Navigator is { } navigator && GetSkyObject(eventObject) is { } skyObject
            ? AzAltInverseCalculator.JdByAltitude(navigator, at => skyObject.GetCorrectedAltitude(at, navigator), jd, period, targetAltitude, tolerance) : null;

    public DoubleRange[]? JdByAzimuth(CalendarEventObject? eventObject, double jd, double period, double targetAzimuth, double tolerance) =>
        Navigator is { } navigator && GetSkyObject(eventObject) is { } skyObject
            ? AzAltInverseCalculator.JdByAzimuth(navigator, at => skyObject.GetAzimuth(at, navigator), jd, period, targetAzimuth, tolerance) : null;

    public DoubleRange[]? JdByAzimuthAltitude(CalendarEventObject? eventObject, double jd,
        double period, double targetAzimuth, double azimuthTolerance, double targetAltitude,
        double altitudeTolerance) =>
        Navigator is { } navigator && GetSkyObject(eventObject) is { } skyObject
            ? AzAltInverseCalculator.JdByAzimuthAltitude(navigator, at => skyObject.GetAzimuth(at, navigator),
                at => skyObject.GetCorrectedAltitude(at, navigator), jd, period, targetAzimuth,
                azimuthTolerance, targetAltitude, altitudeTolerance) : null;

    /// <summary>The constellation of the zodiac from 0, and in the fraction how far through it.</summary>
    public double CalcPlanetPositionInConstellation(CalendarEventObject? eventObject, double jd)
    {
        if (Navigator == null || GetSkyObject(eventObject) is not { } skyObject)
            return 0;
        var direction = skyObject.GetPosition(jd, Navigator) - Navigator.Position(jd);
        var (nearest, position) = (double.MaxValue, 0.0);
        for (var i = 0; i < _zodiacBorders.Length; i++)
        {
            var begin = SkyUtils.Angle(direction, _zodiacBorders[i]);
            var end = SkyUtils.Angle(direction, _zodiacBorders[(i + 1) % _zodiacBorders.Length]);
            if (begin + end < nearest)
                (nearest, position) = (begin + end, i + (begin / (begin + end)));
        }
        return position;
    }

    /// <summary>"Ari" to "Psc".</summary>
    public string GetPlanetInConstellation(double position) => _zodiac[(int)position % _zodiac.Length].Name;

    /// <summary>Who is aboard the space station by a list of missions, the last that holds the date; null without one.</summary>
    public static List<object?>? IssCrew(IEnumerable<object?>? crews, double jd)
    {
        List<object?>? aboard = null;
        foreach (var entry in (crews ?? []).OfType<IReadOnlyDictionary<string, object?>>())
            if (Date(entry, "start") <= jd && Date(entry, "finish") > jd && entry.GetValueOrDefault("crew") is IEnumerable<object?> crew)
                aboard = [.. crew];
        return aboard;

        static double? Date(IReadOnlyDictionary<string, object?> entry, string end) =>
            entry.GetValueOrDefault(end + "Year") is long year && entry.GetValueOrDefault(end + "Month") is long month
                && entry.GetValueOrDefault(end + "Day") is long day
                ? AstroDate.CalculateJd((int)year, (int)month, (int)day, 0, 0, 0, 0, AstronomyTimeZoneInfo.Utc) : null;
    }
}
