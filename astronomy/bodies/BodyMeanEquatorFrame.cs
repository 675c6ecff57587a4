namespace Ostrel.Astronomy;

/// <summary>The equator of a parent body, followed as it moves or frozen at one date.</summary>
public sealed class BodyMeanEquatorFrame : ReferenceFrame
{
    private readonly IBodyMath _equatorObject;
    private readonly double _freezeEpoch;
    private readonly bool _isFrozen;

    public BodyMeanEquatorFrame(IBodyMath equatorObject)
    {
        ArgumentNullException.ThrowIfNull(equatorObject);
        _equatorObject = equatorObject;
        _freezeEpoch = JulianTime.J2000;
    }

    public BodyMeanEquatorFrame(IBodyMath equatorObject, double freezeEpoch)
        : this(equatorObject)
    {
        _freezeEpoch = freezeEpoch;
        _isFrozen = true;
    }

    public QuaternionD GetOrientation(double tjd) => _equatorObject.GetEquatorOrientation(_isFrozen ? _freezeEpoch : tjd);
}
