namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The Earth at a constant rate, with an older precession. <see cref="SEarthRotationModel"/> is the better one.</summary>
public sealed class EarthRotationModel : RotationModel
{
    private const double P03LP_VALID_CENTURIES = AstroConstants.P03LpValidCenturies;
    private const double MeridianAtEpoch = 259.853 / 360;

    public double Period => 0.9972695583333334;

    public bool IsPeriodic => true;

    public QuaternionD ComputeSpin(double t)
    {
        double turns = (t - JulianTime.J2000) * 24 / 23.9344694 - MeridianAtEpoch;
        return QuaternionD.YRotation(-MathEx.CircleRemainder(2 * Math.PI * turns));
    }

    public QuaternionD ComputeEquatorOrientation(double t)
    {
        double centuries = Math.Clamp(JulianTime.CenturiesSinceJ2000(t), -P03LP_VALID_CENTURIES, P03LP_VALID_CENTURIES);
        PrecessionAngles precession = PrecessionAngles.PrecObliquity_P03LP(centuries);
        EclipticPole pole = EclipticPole.EclipticPrecession_P03LP(centuries);

        double p = Radians(pole.PA), q = Radians(pole.QA);
        QuaternionD toNode = QuaternionD.ZRotation(Math.Atan2(p, q));
        QuaternionD ecliptic = QuaternionD.Conjugate(toNode)
            * QuaternionD.XRotation(Math.Asin(Math.Sqrt(p * p + q * q)))
            * toNode;
        QuaternionD equator = QuaternionD.XRotation(Radians(precession.EpsA))
            * QuaternionD.ZRotation(-Radians(precession.PA))
            * QuaternionD.Conjugate(ecliptic);

        // So far z was up.
        return QuaternionD.XRotation(Math.PI / 2) * equator * QuaternionD.XRotation(-Math.PI / 2);
    }

    private static double Radians(double arcseconds) => arcseconds * (2 * Math.PI / 1296000);
}
