/*
 * Keeps a rectangle of the sky in degrees, checked once in the constructor, and turns each
 * direction from radians before comparing; the bounds themselves are hidden too.
 */
namespace Ostrel.Astronomy.Satellites;

/// <summary>Hides everything up to an elevation between two azimuths.</summary>
public sealed class HorizonMask : IMask
{
    public HorizonMask(double lowAzDeg, double highAzDeg, double elevationDeg)
    {
        // Written as a negated pattern so that NaN is refused too; a test for being below 0 or
        // above 360 would let it through.
        if (lowAzDeg is not (>= 0 and <= 360))
            throw new ArgumentOutOfRangeException(nameof(lowAzDeg));
        if (highAzDeg is not (>= 0 and <= 360))
            throw new ArgumentOutOfRangeException(nameof(highAzDeg));
        if (elevationDeg is not (>= 0 and <= 90))
            throw new ArgumentOutOfRangeException(nameof(elevationDeg));
        // A mask can't run across north: 350 to 10 throws. It takes two, 350 to 360 and 0 to 10.
        if (lowAzDeg >= highAzDeg)
            throw new ArgumentException("High azimuth must exceed low azimuth");
        (LowAzimuthDeg, HighAzimuthDeg, ElevationDeg) = (lowAzDeg, highAzDeg, elevationDeg);
    }

    public double LowAzimuthDeg { get; }
    public double HighAzimuthDeg { get; }
    public double ElevationDeg { get; }

    public bool IsMasked(LookAngle direction) =>
        double.RadiansToDegrees(direction.Azimuth) is var azimuth && azimuth >= LowAzimuthDeg
            && azimuth <= HighAzimuthDeg && double.RadiansToDegrees(direction.Elevation) <= ElevationDeg;
}
