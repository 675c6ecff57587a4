namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The path of a body that the planets have pulled into another ellipse: one orbit until a Julian date, one from then on.</summary>
public sealed class DisturbedOrbit(Orbit before, Orbit after, double date) : Orbit
{
    public override Vector3D positionAtTime(double jd) => At(jd).positionAtTime(jd);
    public override Vector3D velocityAtTime(double jd) => At(jd).velocityAtTime(jd);
    public override double getPeriod() => after.getPeriod();
    public override double getBoundingRadius() => Math.Max(before.getBoundingRadius(), after.getBoundingRadius());

    private Orbit At(double jd) => jd < date ? before : after;
}
