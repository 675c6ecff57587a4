namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>How the moons of Uranus turn: backwards, as the planet does.</summary>
public static class UranusMoonsRotation
{
    private static readonly RotationArgument _u1 = new(102.23, -2024.22), _u2 = new(316.41, 2863.96), _u3 = new(304.01, -51.94);
    private static readonly RotationArgument _u4 = new(308.71, -93.17), _u5 = new(340.82, -75.32), _u6 = new(259.14, -504.81);

    public sealed class IAUMirandaRotationModel() : SatelliteRotationModel(
        new(257.43, 0, (4.41, 1, _u1), (-0.04, 2, _u1)),
        new(-15.08, 0, (4.25, 1, _u1), (-0.02, 2, _u1)),
        new(30.7, -254.6906892, (-1.27, 1, _u2), (0.15, 2, _u2), (1.15, 1, _u1), (-0.09, 2, _u1)));

    public sealed class IAUArielRotationModel() : SatelliteRotationModel(
        new(257.43, 0, (0.29, 1, _u3)), new(-15.1, 0, (0.28, 1, _u3)), new(156.22, -142.8356681, (0.05, 1, _u2), (0.08, 1, _u3)));

    public sealed class IAUUmbrielRotationModel() : SatelliteRotationModel(
        new(257.43, 0, (0.21, 1, _u4)), new(-15.1, 0, (0.2, 1, _u4)), new(108.05, -86.8688923, (-0.09, 1, _u2), (0.06, 1, _u4)));

    public sealed class IAUTitaniaRotationModel() : SatelliteRotationModel(
        new(257.43, 0, (0.29, 1, _u5)), new(-15.1, 0, (0.28, 1, _u5)), new(77.74, -41.3514316, (0.08, 1, _u5)));

    public sealed class IAUOberonRotationModel() : SatelliteRotationModel(
        new(257.43, 0, (0.16, 1, _u6)), new(-15.1, 0, (0.16, 1, _u6)), new(6.77, -26.7394932, (0.04, 1, _u6)));
}
