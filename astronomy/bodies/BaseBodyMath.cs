using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Astronomy;

/// <summary>What all body models share: everything but the position.</summary>
public abstract class BaseBodyMath : IBodyMath
{
    protected double FixedOrbitPeriod = double.PositiveInfinity;
    protected double FixedOrbitSize = double.PositiveInfinity;
    protected double FixedCurvature = 100;

    protected RotationModel? Rotation;

    /// <summary>The frame in which the rotation model gives the equator; none: the ecliptic of J2000.</summary>
    protected ReferenceFrame? BodyFrame;

    public OrbitCache? Cache { get; set; }

    public double MinValidDate { get; protected set; } = double.NegativeInfinity;

    public double MaxValidDate { get; protected set; } = double.PositiveInfinity;

    public virtual double Curvature => FixedCurvature;

    public virtual double RotationPeriod => Rotation?.Period ?? double.PositiveInfinity;

    public virtual bool Validate(double jd) => MinValidDate <= jd && jd <= MaxValidDate;

    public virtual double OrbitPeriod(double jd) => FixedOrbitPeriod;

    public virtual double OrbitSize(double jd) => FixedOrbitSize;

    public abstract Vector3D GetPosition(double jd);

    public virtual bool HasRotation() => Rotation != null;

    public virtual QuaternionD GetSpin(double jd) => Rotation?.ComputeSpin(jd) ?? QuaternionD.Identity;

    public virtual QuaternionD GetEquatorOrientation(double jd)
    {
        if (Rotation == null)
        {
            return QuaternionD.Identity;
        }

        // The frame acts first. In the other order the pole of Mars points 17 degrees away from where it is.
        QuaternionD equator = Rotation.ComputeEquatorOrientation(jd);
        return BodyFrame == null ? equator : equator * BodyFrame.GetOrientation(jd);
    }
}
