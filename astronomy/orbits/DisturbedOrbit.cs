namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The path of a body that the planets have pulled into another ellipse: one orbit until a Julian date, one from then on.</summary>
public sealed class DisturbedOrbit(Orbit before, Orbit after, double date) : Orbit
{
    public override Vector3D PositionAtTime(double jd) => At(jd).PositionAtTime(jd);
    public override Vector3D VelocityAtTime(double jd) => At(jd).VelocityAtTime(jd);
    public override double GetPeriod() => after.GetPeriod();
    public override double GetBoundingRadius() => Math.Max(before.GetBoundingRadius(), after.GetBoundingRadius());

    private Orbit At(double jd) => jd < date ? before : after;
}
