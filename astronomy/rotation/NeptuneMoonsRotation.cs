namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>How the moons of Neptune turn: Triton backwards, about a pole that circles with its orbit.</summary>
public static class NeptuneMoonsRotation
{
    private static readonly RotationArgument _n = new(357.85, 52.316), _n5 = new(35.36, 14325.4), _n6 = new(142.61, 2824.6), _n7 = new(177.85, 52.316);

    public sealed class IAUTritonRotationModel() : SatelliteRotationModel(
        new(299.36, 0, (-32.35, 1, _n7), (-6.28, 2, _n7), (-2.08, 3, _n7), (-0.74, 4, _n7),
            (-0.28, 5, _n7), (-0.11, 6, _n7), (-0.07, 7, _n7), (-0.02, 8, _n7), (-0.01, 9, _n7)),
        new(41.17, 0, (22.55, 1, _n7), (2.1, 2, _n7), (0.55, 3, _n7), (0.16, 4, _n7), (0.05, 5, _n7), (0.02, 6, _n7), (0.01, 7, _n7)),
        new(296.53, -61.2572637, (22.25, 1, _n7), (6.73, 2, _n7), (2.05, 3, _n7), (0.74, 4, _n7),
            (0.28, 5, _n7), (0.11, 6, _n7), (0.05, 7, _n7), (0.02, 8, _n7), (0.01, 9, _n7)));

    public sealed class IAULarissaRotationModel() : SatelliteRotationModel(
        new(299.36, 0, (0.7, 1, _n), (-0.27, 1, _n5)),
        new(43.41, 0, (-0.51, 1, _n), (-0.2, 1, _n5)),
        new(179.41, 649.053447, (-0.48, 1, _n), (0.19, 1, _n5)));

    public sealed class IAUProteusRotationModel() : SatelliteRotationModel(
        new(299.27, 0, (0.7, 1, _n), (-0.05, 1, _n6)),
        new(42.91, 0, (-0.51, 1, _n), (-0.04, 1, _n6)),
        new(93.38, 320.7654228, (-0.48, 1, _n), (0.04, 1, _n6)));
}
