using Ostrel.Astronomy.Planets.Theories;

namespace Ostrel.Astronomy;

/// <summary>A body on an orbit of its own, turning as its rotation model says.</summary>
public sealed class BodyMath : BaseBodyMath
{
    /// <summary>The mean equator of J2000.</summary>
    public static readonly ReferenceFrame EquatorFrame = new J2000EquatorFrame();

    /// <summary>The mean ecliptic of J2000.</summary>
    public static readonly ReferenceFrame EclipticFrame = new J2000EclipticFrame();

    private readonly Orbit _orbit;
    private readonly ReferenceFrame _orbitFrame;

    public BodyMath(Orbit orbit, RotationModel? rotation, ReferenceFrame? bodyFrame, ReferenceFrame orbitFrame)
    {
        _orbit = orbit;
        Rotation = rotation;
        BodyFrame = bodyFrame;
        _orbitFrame = orbitFrame;
        FixedOrbitPeriod = orbit.GetPeriod();
        FixedOrbitSize = orbit.GetBoundingRadius() * AstroConstants.EarthRadiusKMInverse;
    }

    /// <summary>The usual body: its orbit lies in the equator of its parent and follows it.</summary>
    public BodyMath(Orbit orbit, RotationModel? rotation, ReferenceFrame? bodyFrame, IBodyMath parent)
        : this(orbit, rotation, bodyFrame, new BodyMeanEquatorFrame(parent))
    {
    }

    /// <summary>A body whose rotation too is given in the equator of its parent.</summary>
    public BodyMath(Orbit orbit, RotationModel? rotation, IBodyMath parent)
        : this(orbit, rotation, new BodyMeanEquatorFrame(parent), new BodyMeanEquatorFrame(parent))
    {
    }

    public override Vector3D GetPosition(double jd)
    {
        Vector3D kilometres = _orbit.PositionAtTime(jd);
        Vector3D place = QuaternionD.Conjugate(_orbitFrame.GetOrientation(jd)) * (kilometres * AstroConstants.EarthRadiusKMInverse);
        return new Vector3D(-place.X, place.Y, place.Z);
    }
}
