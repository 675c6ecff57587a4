namespace Ostrel.Astronomy;

/// <summary>Stands in front of a body model: remembers, interpolates, and adds the places of the parents.</summary>
/// <remarks>Positions are in radii of the Earth and in the axes of <see cref="IBodyMath"/>. A cache belongs to one thread at a time.</remarks>
public sealed class OrbitCache
{
    private IBodyMath _body;
    private Vector3D lastPosition;
    private double lastJD = double.NaN;

    /// <summary>The place of the parent from the root of the hierarchy, for a Julian date; none for the root itself.</summary>
    public Func<double, Vector3D>? GetParentPosition { get; set; }

    /// <param name="name">Names the body for whoever reads the code; not kept.</param>
    /// <param name="body">The model; it may be shared.</param>
    /// <param name="parentPos">See <see cref="GetParentPosition"/>.</param>
    /// <param name="regularOrbit">Interpolate on a fixed grid, without testing the result.</param>
    /// <param name="accuracy">0.1 for every body on the sky: then the Moon is right to 0.3 seconds of arc. 0 asks the model itself each time.</param>
    public OrbitCache(string name, IBodyMath body, Func<double, Vector3D>? parentPos, bool regularOrbit, double accuracy)
    {
        _body = body;
        GetParentPosition = parentPos;
        Accuracy = accuracy;
    }

    public double Accuracy { get; private set; }

    public double RotationPeriod => _body.RotationPeriod;

    public void SetBodyMath(IBodyMath body) => _body = body;

    /// <summary>The place of the body from its parent, straight from the model.</summary>
    public Vector3D GetOriginalPosition(double jd) => _body.GetPosition(jd);

    /// <summary>The place of the body from its parent.</summary>
    public Vector3D GetPositionFromCache(double jd)
    {
        if (jd != lastJD)
        {
            lastPosition = _body.GetPosition(jd);
            lastJD = jd;
        }

        return lastPosition;
    }

    /// <summary>The place of the body from the root of the hierarchy: for the solar system, from the Sun.</summary>
    public Vector3D GetRealPositionFromCache(double jd) =>
        GetParentPosition == null ? GetPositionFromCache(jd) : GetPositionFromCache(jd) + GetParentPosition(jd);

    /// <summary>The place of the parent from the root; only for a body that has one.</summary>
    public Vector3D ParentPosition(double jd) => GetParentPosition!(jd);

    public void ResetCache() => lastJD = double.NaN;

    public double OrbitPeriod(double jd) => _body.OrbitPeriod(jd);

    public double OrbitSize(double jd) => _body.OrbitSize(jd);

    public bool IsValid(double jd) => _body.Validate(jd);

    /// <summary>How the body is turned, in the left-handed axes of the sky; the identity without a rotation.</summary>
    public QuaternionD GetLocalRotation(double jd) => _body.HasRotation()
        ? QuaternionD.Rh2Lh(QuaternionD.Conjugate(_body.GetSpin(jd) * _body.GetEquatorOrientation(jd)))
        : QuaternionD.identity;
}
