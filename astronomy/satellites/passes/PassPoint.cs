namespace Ostrel.Astronomy.Satellites;

/// <summary>A moment of a pass, in minutes after the epoch of the elements.</summary>
public readonly record struct PassPoint(double Elevation, double Minutes)
{
    public double ElevationDeg => double.RadiansToDegrees(Elevation);
}
