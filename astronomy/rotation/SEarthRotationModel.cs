using static Ostrel.AstroConstants;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The Earth: sidereal time for its spin, long-term precession for its pole.</summary>
public sealed class SEarthRotationModel : RotationModel
{
    /// <summary>The pole moves by a seventh of an arcsecond in this many days: not worth another sum.</summary>
    private const double PrecessionUpdateInterval = 1.0;

    private VondrakPrecessionAngles _lastAngles;
    private double _lastTdb = double.NaN;

    public double Period => 0.9972695583333334;

    public bool IsPeriodic => true;

    public QuaternionD ComputeSpin(double t)
    {
        // The Earth keeps to universal time, within a second of UTC. The polynomials are those of the mean sidereal time of 2000.
        double ut = AstroDate.TDBtoUTC(t).Jd;
        double universal = JulianTime.CenturiesSinceJ2000(ut);
        double terrestrial = JulianTime.CenturiesSinceJ2000(t);
        double seconds = SecondsPerDay * (ut - Math.Floor(ut) + 0.5) + 24110.5493771
            + 8640184.79447825 * universal
            + 307.4771013 * (terrestrial - universal)
            + terrestrial * terrestrial * (0.09277211 + terrestrial * (-2.926e-7 + terrestrial * (-1.99708e-6 - terrestrial * 2.454e-9)));
        return QuaternionD.YRotation(Math.PI - MathEx.CircleRemainder(double.DegreesToRadians(seconds / 240)));
    }

    public QuaternionD ComputeEquatorOrientation(double t)
    {
        VondrakPrecessionAngles angles = Precession(t);
        return QuaternionD.YRotation(-angles.Chi) * QuaternionD.XRotation(angles.Omega) * QuaternionD.YRotation(angles.Psi);
    }

    /// <summary>The angles of the last sum as long as its date is at most a day away.</summary>
    public VondrakPrecessionAngles Precession(double tdb)
    {
        if (!(Math.Abs(tdb - _lastTdb) <= PrecessionUpdateInterval))
        {
            _lastAngles = VondrakPrecessionAngles.Calculate(tdb);
            _lastTdb = tdb;
        }

        return _lastAngles;
    }
}
