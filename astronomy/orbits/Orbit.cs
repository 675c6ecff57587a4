namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The path of one body about its primary: the Sun for planets and small bodies, the planet for a moon.</summary>
/// <remarks>
/// Times are Julian dates and are never converted. Positions are in kilometres in right-handed axes whose +y is the pole
/// of the reference plane: the vector (X, Y, Z) of the reference frame is held as (X, Z, -Y). Velocities are in
/// kilometres a day, angles given to constructors in degrees. An orbit serves one thread at a time.
/// </remarks>
public abstract partial class Orbit
{
    public abstract Vector3D PositionAtTime(double jd);

    public abstract Vector3D VelocityAtTime(double jd);

    /// <summary>Days; 0 for a body that does not revolve, infinity for an open orbit.</summary>
    public abstract double GetPeriod();

    /// <summary>The largest distance from the primary that the body reaches, in kilometres; infinity for an open orbit.</summary>
    public abstract double GetBoundingRadius();

    public virtual bool IsPeriodic() => true;

    public virtual void GetValidRange(out double begin, out double end) => begin = end = 0;

    /// <summary>The remainder of <paramref name="x"/> by a positive <paramref name="y"/>; a negative multiple of y gives y itself.</summary>
    public static double Pfmod(double x, double y)
    {
        double turns = Math.Floor(Math.Abs(x / y));
        return x >= 0 ? x - turns * y : (turns + 1) * y + x;
    }
}
