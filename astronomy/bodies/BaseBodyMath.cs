using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Astronomy;

/// <summary>What all body models share: everything but the position.</summary>
public abstract class BaseBodyMath : IBodyMath
{
    protected double orbitPeriod = double.PositiveInfinity;
    protected double orbitSize = double.PositiveInfinity;
    protected double curvature = 100;

    protected RotationModel? _rotation;

    /// <summary>The frame in which the rotation model gives the equator; none: the ecliptic of J2000.</summary>
    protected ReferenceFrame? _bodyFrame;

    public OrbitCache? Cache { get; set; }

    public double MinValidDate { get; protected set; } = double.NegativeInfinity;

    public double MaxValidDate { get; protected set; } = double.PositiveInfinity;

    public virtual double Curvature => curvature;

    public virtual double RotationPeriod => _rotation?.Period ?? double.PositiveInfinity;

    public virtual bool Validate(double jd) => MinValidDate <= jd && jd <= MaxValidDate;

    public virtual double OrbitPeriod(double jd) => orbitPeriod;

    public virtual double OrbitSize(double jd) => orbitSize;

    public abstract Vector3D GetPosition(double jd);

    public virtual bool HasRotation() => _rotation != null;

    public virtual QuaternionD GetSpin(double jd) => _rotation?.ComputeSpin(jd) ?? QuaternionD.identity;

    public virtual QuaternionD GetEquatorOrientation(double jd)
    {
        if (_rotation == null)
        {
            return QuaternionD.identity;
        }

        // The frame acts first. In the other order the pole of Mars points 17 degrees away from where it is.
        QuaternionD equator = _rotation.ComputeEquatorOrientation(jd);
        return _bodyFrame == null ? equator : equator * _bodyFrame.getOrientation(jd);
    }
}
