namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>How the moons of Mars turn.</summary>
public static class MarsMoonsRotation
{
    private const double C = JulianTime.DaysPerCentury;

    private static readonly RotationArgument M1 = new(169.51, -0.4357640 * C), M2 = new(192.93, 1128.40967 * C, 8.864), M3 = new(53.47, -0.018151 * C);

    /// <summary>A quarter turn ahead: its sine is the cosine of M3.</summary>
    private static readonly RotationArgument M3Ahead = M3 with { Value = M3.Value + 90 };

    public sealed class IAUPhobosRotationModel() : SatelliteRotationModel(
        new(317.68, -0.108, (1.79, 1, M1)),
        new(52.9, -0.061, (-1.08, 1, M1)),
        new(35.06, 1128.844585, (-1.42, 1, M1), (-0.78, 1, M2)), 8.864);

    public sealed class IAUDeimosRotationModel() : SatelliteRotationModel(
        new(316.65, -0.108, (2.98, 1, M3)),
        new(53.52, -0.061, (-1.78, 1, M3)),
        new(79.41, 285.161897, (-2.58, 1, M3), (0.19, 1, M3Ahead)), 0.52);
}
