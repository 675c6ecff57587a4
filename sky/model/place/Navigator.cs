namespace Ostrel.Sky;

/// <summary>The geometry of an observer. Hundreds of objects ask for the same date in a frame, so the last answers are kept.</summary>
/// <remarks>Belongs to one thread.</remarks>
public class Navigator : INavigator
{
    private Observer _observer;
    /// <summary>A search for hours goes through the same moments of a night for each object.</summary>
    private const int RotationBits = 9;

    private readonly (double Jd, QuaternionD Value)[] _rotations = new (double, QuaternionD)[1 << RotationBits];
    private (double Jd, Vector3D Value) _center, _up, _forward, _position;
    private (double Jd, QuaternionD Value) _look;

    public Navigator(Observer observer)
    {
        _observer = observer;
        observer.LocationChanged += Forget;
        Forget();
    }

    public Navigator(Navigator other) : this(other._observer) { }

    public Observer GetObserver => _observer;

    public void SetObserver(Observer observer)
    {
        _observer.LocationChanged -= Forget;
        _observer = observer;
        observer.LocationChanged += Forget;
        Forget();
    }

    public Vector3D Center(double jd)
    {
        if (_center.Jd != jd)
            _center = (jd, _observer.GetCenterVsopPosition(jd));
        return _center.Value;
    }

    public Vector3D Up(double jd)
    {
        if (_up.Jd != jd)
            _up = (jd, PlanetLocalRotation(jd) * _observer.GetLocalDirection);
        return _up.Value;
    }

    public Vector3D Forward(double jd)
    {
        if (_forward.Jd != jd)
            _forward = (jd, PlanetLocalRotation(jd) * _observer.GetLocalForward);
        return _forward.Value;
    }

    public Vector3D Position(double jd)
    {
        if (_position.Jd != jd)
            _position = (jd, PlanetLocalRotation(jd) * _observer.GetLocalPosition);
        return _position.Value;
    }

    /// <summary>The direction of the body's north pole.</summary>
    public Vector3D NorthPolePosition(double jd) => PlanetLocalRotation(jd) * Vector3D.Up;

    public QuaternionD LookRotation(double jd)
    {
        if (_look.Jd != jd)
            _look = (jd, QuaternionD.LookRotation(Forward(jd), Up(jd)));
        return _look.Value;
    }

    public QuaternionD PlanetLocalRotation(double jd)
    {
        // Neighbouring moments differ in their last digits only: the factor spreads them.
        ref var known = ref _rotations[((ulong)BitConverter.DoubleToInt64Bits(jd) * 0x9E3779B97F4A7C15) >> (64 - RotationBits)];
        if (known.Jd != jd)
            known = (jd, _observer.GetBaseObjectLocalRotation(jd));
        return known.Value;
    }

    private void Forget()
    {
        const double Never = double.NaN;
        _center.Jd = _up.Jd = _forward.Jd = _position.Jd = _look.Jd = Never;
        Array.Fill(_rotations, (Never, default));
    }
}
