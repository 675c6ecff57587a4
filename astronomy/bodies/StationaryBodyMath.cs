namespace Ostrel.Astronomy;

/// <summary>A point fixed on a turning body, or above it: landing sites, and places that a spacecraft passed.</summary>
public sealed class StationaryBodyMath : BaseBodyMath
{
    private readonly IBodyMath _parent;
    private readonly Vector3D _originalPosition;

    /// <param name="parent">The body that carries the point.</param>
    /// <param name="latitude">Degrees.</param>
    /// <param name="longitude">Degrees, positive to the east.</param>
    /// <param name="altitude">Distance from the centre of the body, in radii of the Earth.</param>
    public StationaryBodyMath(IBodyMath parent, double latitude, double longitude, double altitude)
    {
        _parent = parent;
        _originalPosition = MathEx.LonLatDegToDecart(longitude, latitude) * altitude;
        FixedOrbitSize = altitude;
        FixedOrbitPeriod = Math.Abs(parent.RotationPeriod);
    }

    public override bool HasRotation() => true;

    public override Vector3D GetPosition(double jd)
    {
        var local = _parent.GetSpin(jd) * _parent.GetEquatorOrientation(jd);
        return QuaternionD.Rh2Lh2(QuaternionD.Conjugate(local)) * _originalPosition;
    }

    /// <summary>Stands upright: the local up is the way out of the body.</summary>
    public override QuaternionD GetEquatorOrientation(double jd)
    {
        var up = GetPosition(jd);
        var upright = QuaternionD.LookRotation(up.Orthogonal.Normalized, up.Normalized);
        return new(-upright.X, upright.Y, upright.Z, upright.W);
    }
}
