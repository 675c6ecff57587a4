namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Turns at a constant rate about a fixed pole, given by its place on the sky.</summary>
public sealed class SimpleRotationModel : RotationModel
{
    private static readonly QuaternionD _equatorial2ecliptic = QuaternionD.AngleAxis(-0.4090928022894658, Vector3D.Right);

    private readonly double _period;
    private readonly QuaternionD _orientation;

    /// <summary>Takes the pole in degrees and the period in days; <paramref name="ecliptic"/>: the pole is given in the ecliptic, not in the equator.</summary>
    public SimpleRotationModel(double northPoleRA, double northPoleDec, double period, bool ecliptic = false)
    {
        _period = period;
        QuaternionD pole = QuaternionD.YRotation(double.DegreesToRadians(northPoleRA))
            * QuaternionD.ZRotation(double.DegreesToRadians(northPoleDec - 90));
        _orientation = ecliptic ? pole : _equatorial2ecliptic * pole;
    }

    public double Period => _period;

    public QuaternionD ComputeSpin(double t) => QuaternionD.YRotation(2 * Math.PI * GetRotation(t, _period));

    public QuaternionD ComputeEquatorOrientation(double t) => _orientation;

    /// <summary>The part of the running turn that is done, negated: above -1 and up to 0.</summary>
    public static double GetRotation(double t, double rp)
    {
        double turns = (t - JulianTime.J2000) / rp;
        return Math.Floor(turns) - turns;
    }
}
