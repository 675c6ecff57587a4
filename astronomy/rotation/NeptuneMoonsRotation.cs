namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>How the large moon of Neptune turns: backwards, about a pole that circles with its orbit.</summary>
public static class NeptuneMoonsRotation
{
    private static readonly RotationArgument N7 = new(177.85, 52.316);

    public sealed class IAUTritonRotationModel() : SatelliteRotationModel(
        new(299.36, 0, (-32.35, 1, N7), (-6.28, 2, N7), (-2.08, 3, N7), (-0.74, 4, N7),
            (-0.28, 5, N7), (-0.11, 6, N7), (-0.07, 7, N7), (-0.02, 8, N7), (-0.01, 9, N7)),
        new(41.17, 0, (22.55, 1, N7), (2.1, 2, N7), (0.55, 3, N7), (0.16, 4, N7), (0.05, 5, N7), (0.02, 6, N7), (0.01, 7, N7)),
        new(296.53, -61.2572637, (22.25, 1, N7), (6.73, 2, N7), (2.05, 3, N7), (0.74, 4, N7),
            (0.28, 5, N7), (0.11, 6, N7), (0.05, 7, N7), (0.02, 8, N7), (0.01, 9, N7)));
}
