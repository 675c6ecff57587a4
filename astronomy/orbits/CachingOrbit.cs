namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Base of every costly theory: remembers the answer for the last date, so that a theory runs once a date.</summary>
public abstract class CachingOrbit : Orbit
{
    /// <summary>Margin of a fixed bounding radius over the largest distance of the theory.</summary>
    protected const double BoundingRadiusSlack = 1.2;

    /// <summary>One minute: the time over which a velocity is measured.</summary>
    protected const double ORBITAL_VELOCITY_DIFF_DELTA = 1.0 / 1440.0;

    private Vector3D _lastPosition;
    private Vector3D _lastVelocity;
    private double _lastTime = -1e30;
    private bool _positionCacheValid;
    private bool _velocityCacheValid;

    public override Vector3D PositionAtTime(double jd)
    {
        if (jd != _lastTime)
        {
            _lastTime = jd;
            _velocityCacheValid = false;
        }
        else if (_positionCacheValid)
        {
            return _lastPosition;
        }

        _lastPosition = ComputePosition(jd);
        _positionCacheValid = true;
        return _lastPosition;
    }

    public override Vector3D VelocityAtTime(double jd)
    {
        if (jd == _lastTime)
        {
            if (!_velocityCacheValid)
            {
                _lastVelocity = ComputeVelocity(jd);
            }
        }
        else
        {
            _lastVelocity = ComputeVelocity(jd);
            _lastTime = jd;
            _positionCacheValid = false;
        }

        _velocityCacheValid = true;
        return _lastVelocity;
    }

    /// <summary>The theory itself.</summary>
    public abstract Vector3D ComputePosition(double jd);

    public virtual Vector3D ComputeVelocity(double jd)
    {
        // The later point goes round the cache, which keeps the entry of the date asked for.
        Vector3D start = PositionAtTime(jd);
        return (ComputePosition(jd + ORBITAL_VELOCITY_DIFF_DELTA) - start) * 1440.0;
    }
}
