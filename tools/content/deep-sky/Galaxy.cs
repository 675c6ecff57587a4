namespace Ostrel.Content;

/// <param name="Type">Of Hubble's sequence.</param>
/// <param name="TiltDegrees">Of its disc, where the axes don't tell it; 0 shows it from above.</param>
internal sealed record Galaxy(string Type, double? TiltDegrees);
