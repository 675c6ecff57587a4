namespace Ostrel.Astronomy;

/// <summary>Stands in front of a body model: remembers, interpolates, and adds the places of the parents.</summary>
/// <remarks>Positions are in radii of the Earth and in the axes of <see cref="IBodyMath"/>. A cache belongs to one thread at a time.</remarks>
public sealed class OrbitCache
{
    /// <summary>Samples in one revolution of a regular orbit.</summary>
    private const int SEGMENTS = 256;

    /// <summary>Days: bodies that take longer, or never come back, are sampled at this distance.</summary>
    private const double MAX_ORBIT_PERIOD = 365250.0;

    private readonly bool _isRegular;
    private IBodyMath _body;

    // Most of a thousand comets and asteroids are never asked.
    private SplineD? _spline;
    private Vector3D _lastPosition;
    private double _lastJD = double.NaN;

    /// <param name="name">Tells whoever reads the call which body it is; not kept.</param>
    /// <param name="body">The model; others may use it too.</param>
    /// <param name="parentPos">See <see cref="GetParentPosition"/>.</param>
    /// <param name="regularOrbit">Sample on a fixed grid, without testing the result.</param>
    /// <param name="accuracy">
    /// 0.1 for every body on the sky: the Moon is then right to 0.3 seconds of arc, with 1 it is up to 5 minutes of arc off.
    /// 0 asks the model each time.
    /// </param>
    public OrbitCache(string name, IBodyMath body, Func<double, Vector3D>? parentPos, bool regularOrbit, double accuracy)
    {
        _body = body;
        _isRegular = regularOrbit;
        GetParentPosition = parentPos;
        Accuracy = accuracy;
    }

    /// <summary>The place of the parent from the root of the hierarchy, for a Julian date; none for the root itself.</summary>
    public Func<double, Vector3D>? GetParentPosition { get; set; }

    public double Accuracy { get; private set; }

    public double RotationPeriod => _body.RotationPeriod;

    /// <summary>A date for which the model is made: the middle of its span, or the end that it has.</summary>
    public double MidJD => (double.IsInfinity(_body.MinValidDate), double.IsInfinity(_body.MaxValidDate)) switch
    {
        (true, true) => 0,
        (true, false) => _body.MaxValidDate,
        (false, true) => _body.MinValidDate,
        _ => (_body.MinValidDate + _body.MaxValidDate) / 2,
    };

    public void SetBodyMath(IBodyMath body)
    {
        _body = body;
        Recalculate();
    }

    public void SetAccuracy(double value)
    {
        Accuracy = value;
        Recalculate();
    }

    /// <summary>Forgets everything and samples the model anew.</summary>
    public void Recalculate()
    {
        _spline = null;
        ResetCache();
    }

    /// <summary>The place of the body from its parent, straight from the model.</summary>
    public Vector3D GetOriginalPosition(double jd) => _body.GetPosition(jd);

    /// <summary>The place of the body from its parent.</summary>
    public Vector3D GetPositionFromCache(double jd)
    {
        if (jd != _lastJD)
        {
            _lastPosition = Accuracy > 0 ? (_spline ??= CreateSpline()).GetValue(jd) : _body.GetPosition(jd);
            _lastJD = jd;
        }

        return _lastPosition;
    }

    /// <summary>The place of the body from the root of the hierarchy: for the solar system, from the Sun.</summary>
    public Vector3D GetRealPositionFromCache(double jd) =>
        GetParentPosition == null ? GetPositionFromCache(jd) : GetPositionFromCache(jd) + GetParentPosition(jd);

    /// <summary>The place of the parent from the root; only for a body that has one.</summary>
    public Vector3D ParentPosition(double jd) => GetParentPosition!(jd);

    public void ResetCache() => _lastJD = double.NaN;

    public double OrbitPeriod(double jd) => _body.OrbitPeriod(jd);

    public double OrbitSize(double jd) => _body.OrbitSize(jd);

    public bool IsValid(double jd) => _body.Validate(jd);

    /// <summary>How the body is turned, in the left-handed axes of the sky; the identity without a rotation.</summary>
    public QuaternionD GetLocalRotation(double jd) => _body.HasRotation()
        ? QuaternionD.Rh2Lh(QuaternionD.Conjugate(_body.GetSpin(jd) * _body.GetEquatorOrientation(jd)))
        : QuaternionD.Identity;

    private SplineD CreateSpline()
    {
        double period = _body.OrbitPeriod(MidJD);
        double step = _isRegular ? period / SEGMENTS
            : Accuracy * (period > MAX_ORBIT_PERIOD ? MAX_ORBIT_PERIOD : period / 16);
        var spline = new SplineD { CalcVal = GetOriginalPosition, Regular = _isRegular, Step = step };
        spline.SetEpsilon(Accuracy * 0.001);
        spline.SetHashLimit(step == 0 ? 1 : _isRegular ? 3 * SEGMENTS : 1000);
        return spline;
    }
}
