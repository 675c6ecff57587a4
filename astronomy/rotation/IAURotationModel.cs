namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Turns as the International Astronomical Union describes it: a pole on the sky and the angle of the prime meridian.</summary>
public abstract class IAURotationModel(double period) : RotationModel
{
    /// <summary>The slow terms are made for our time; beyond this many centuries from J2000 they stand still.</summary>
    private const double IauSecularTermValidCenturies = 50;

    public double Period { get; protected init; } = period;

    public bool IsPeriodic => true;

    /// <summary>The pole in degrees, <paramref name="d"/> days after J2000.</summary>
    public abstract void Pole(double d, out double ra, out double dec);

    /// <summary>The angle of the prime meridian in degrees, <paramref name="d"/> days after J2000.</summary>
    public abstract double Meridian(double d);

    /// <remarks>A body that turns backwards has a meridian that falls; nothing else tells it from the others.</remarks>
    public QuaternionD ComputeSpin(double t) =>
        QuaternionD.YRotation(double.DegreesToRadians(WholeCircle(-Meridian(t - JulianTime.J2000) - 180)));

    public QuaternionD ComputeEquatorOrientation(double t)
    {
        Pole(t - JulianTime.J2000, out double ra, out double dec);
        return QuaternionD.XRotation(double.DegreesToRadians(dec - 90)) * QuaternionD.YRotation(-double.DegreesToRadians(ra + 90));
    }

    protected static void ClampCenturies(ref double centuries) =>
        centuries = Math.Clamp(centuries, -IauSecularTermValidCenturies, IauSecularTermValidCenturies);

    /// <summary>The same angle between 0 and 360 degrees.</summary>
    protected static double WholeCircle(double degrees) => degrees - 360 * Math.Floor(degrees / 360);
}
