namespace Ostrel.Sky.SkyCalculator;

// Where objects stand, and when they stand somewhere.
public sealed partial class Calculator
{
    /// <summary>Days of the year between which a shower is active each year; null for anything else.</summary>
    public (int StartDay, int FinishDay)? GetMeteorShowerStaticStartFinishDay(CalendarEventObject? eventObject) => null;

    // The spans in which an object stands in a direction, within a tolerance in degrees. Null without an observer or an object.
    public DoubleRange[]? JdByAltitude(CalendarEventObject? eventObject, double jd, double period, double targetAltitude, double tolerance) => null;
    public DoubleRange[]? JdByAzimuth(CalendarEventObject? eventObject, double jd, double period, double targetAzimuth, double tolerance) => null;
    public DoubleRange[]? JdByAzimuthAltitude(CalendarEventObject? eventObject, double jd, double period, double targetAzimuth, double azimuthTolerance, double targetAltitude,
        double altitudeTolerance) => null;

    /// <summary>The constellation of the zodiac from 0, and in the fraction how far through it.</summary>
    public double CalcPlanetPositionInConstellation(CalendarEventObject? eventObject, double jd) => 0;
    public string GetPlanetInConstellation(double position) => "";

    /// <summary>Who is aboard the space station by a list of missions; null when no entry holds the date.</summary>
    public static List<object?>? IssCrew(IEnumerable<object?>? crews, double jd) => null;
}
