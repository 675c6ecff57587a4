namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Base of every costly theory: remembers the answer for the last date, so that a theory runs once a date.</summary>
public abstract class CachingOrbit : Orbit
{
    /// <summary>Margin of a fixed bounding radius over the largest distance of the theory.</summary>
    protected const double BoundingRadiusSlack = 1.2;

    /// <summary>One minute: the time over which a velocity is measured.</summary>
    protected const double ORBITAL_VELOCITY_DIFF_DELTA = 1.0 / 1440.0;

    private Vector3D lastPosition;
    private Vector3D lastVelocity;
    private double lastTime = -1e30;
    private bool positionCacheValid;
    private bool velocityCacheValid;

    public override Vector3D positionAtTime(double jd)
    {
        if (jd != lastTime)
        {
            lastTime = jd;
            velocityCacheValid = false;
        }
        else if (positionCacheValid)
        {
            return lastPosition;
        }

        lastPosition = computePosition(jd);
        positionCacheValid = true;
        return lastPosition;
    }

    public override Vector3D velocityAtTime(double jd)
    {
        if (jd == lastTime)
        {
            if (!velocityCacheValid)
            {
                lastVelocity = computeVelocity(jd);
            }
        }
        else
        {
            lastVelocity = computeVelocity(jd);
            lastTime = jd;
            positionCacheValid = false;
        }

        velocityCacheValid = true;
        return lastVelocity;
    }

    /// <summary>The theory itself.</summary>
    public abstract Vector3D computePosition(double jd);

    public virtual Vector3D computeVelocity(double jd)
    {
        // The later point goes round the cache, which keeps the entry of the date asked for.
        Vector3D start = positionAtTime(jd);
        return (computePosition(jd + ORBITAL_VELOCITY_DIFF_DELTA) - start) * 1440.0;
    }
}
