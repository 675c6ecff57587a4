namespace Ostrel.Astronomy;

/// <summary>A point fixed on a turning body, or above it: landing sites, and places that a spacecraft passed.</summary>
public sealed class StationaryBodyMath : BaseBodyMath
{
    private readonly IBodyMath parent;
    private readonly Vector3D originalPosition;

    /// <param name="parent">The body that carries the point.</param>
    /// <param name="latitude">Degrees.</param>
    /// <param name="longitude">Degrees, positive to the east.</param>
    /// <param name="altitude">Distance from the centre of the body, in radii of the Earth.</param>
    public StationaryBodyMath(IBodyMath parent, double latitude, double longitude, double altitude)
    {
        this.parent = parent;
        originalPosition = MathEx.LonLatDegToDecart(longitude, latitude) * altitude;
        orbitSize = altitude;
        orbitPeriod = Math.Abs(parent.RotationPeriod);
    }

    public override bool HasRotation() => true;

    public override Vector3D GetPosition(double jd)
    {
        var local = parent.GetSpin(jd) * parent.GetEquatorOrientation(jd);
        return QuaternionD.Rh2Lh2(QuaternionD.Conjugate(local)) * originalPosition;
    }

    /// <summary>Stands upright: the local up is the way out of the body.</summary>
    public override QuaternionD GetEquatorOrientation(double jd)
    {
        var up = GetPosition(jd);
        var upright = QuaternionD.LookRotation(up.orthogonal.normalized, up.normalized);
        return new(-upright.x, upright.y, upright.z, upright.w);
    }
}
