namespace Ostrel.Content;

/// <param name="Type">Of Hubble's sequence.</param>
/// <param name="TiltDegrees">Of its disc, where the axes don't tell it; 0 shows it from above.</param>
internal sealed record Galaxy(string Type, double? TiltDegrees)
{
    /// <summary>The same in radians. Even a disc on its edge has some breadth.</summary>
    public float Tilt(double axisRatio)
    {
        const double Thickness = 0.12;
        return (float)(TiltDegrees is { } known
            ? double.DegreesToRadians(known)
            : Math.Acos(Math.Sqrt(Math.Max((axisRatio * axisRatio) - (Thickness * Thickness), 0) / (1 - (Thickness * Thickness)))));
    }
}
