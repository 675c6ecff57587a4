namespace Ostrel.Sky.SkyCalculator;

/// <summary>Finds the spans of time in which an object stands in a given direction.</summary>
/// <remarks>Functions give degrees at a Julian date; spans are in days. Null for a negative tolerance.</remarks>
public sealed class AzimuthAltitudeInverseCalculator
{
    /// <summary>The first zero of a function between two dates; 0 when there is none.</summary>
    public delegate double NextCrossZero(Func<double, double> function, double from, double to);

    public DoubleRange[]? JdByAltitude(INavigator navigator, Func<double, double> altitude, double jd, double period, double targetAltitude, double tolerance) => null;
    public DoubleRange[]? JdByAzimuth(INavigator navigator, Func<double, double> azimuth, double jd, double period, double targetAzimuth, double tolerance) => null;
    public DoubleRange[]? JdByAzimuthAltitude(INavigator navigator, Func<double, double> azimuth, Func<double, double> altitude, double jd, double period, double targetAzimuth,
        double azimuthTolerance, double targetAltitude, double altitudeTolerance) => null;
}
