namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>How the moons of Saturn turn. No body model uses Telesto, Calypso, Helene and Phoebe yet.</summary>
public static class SaturnMoonsRotation
{
    private static readonly RotationArgument S1 = new(177.4, -36505.5), S2 = new(300, -7225.9), S3 = new(316.45, 506.2), S4 = new(345.2, -1016.3);
    private static readonly RotationArgument S5 = new(29.8, -52.1), S6 = new(53.59, -8968.6), S7 = new(143.38, -10553.5);

    public sealed class IAUMimasRotationModel() : SatelliteRotationModel(
        new(40.66, -0.036, (13.56, 1, S1)),
        new(83.52, -0.004, (-1.53, 1, S1)),
        new(337.46, 381.994555, (-13.48, 1, S1), (-44.85, 1, S3)));

    public sealed class IAUEnceladusRotationModel() : SatelliteRotationModel(new(40.66, -0.036), new(83.52, -0.004), new(2.82, 262.7318996));

    /// <remarks>The pole's wave is positive: with the other sign the moon rocks by 21 degrees.</remarks>
    public sealed class IAUTethysRotationModel() : SatelliteRotationModel(
        new(40.66, -0.036, (9.66, 1, S2)),
        new(83.52, -0.004, (-1.09, 1, S2)),
        new(10.45, 190.6979085, (-9.6, 1, S2), (2.23, 1, S3)));

    public sealed class IAUTelestoRotationModel() : SatelliteRotationModel(new(50.5, -0.036), new(84.06, -0.004), new(56.88, 190.697933));

    public sealed class IAUCalypsoRotationModel() : SatelliteRotationModel(
        new(40.58, -0.036, (-13.943, 1, S6), (-1.686, 2, S6)),
        new(83.43, -0.004, (-1.572, 1, S6), (0.095, 2, S6)),
        new(149.36, 190.6742373, (-13.849, 1, S6), (1.685, 2, S6)));

    public sealed class IAUDioneRotationModel() : SatelliteRotationModel(new(40.66, -0.036), new(83.52, -0.004), new(357, 131.5349316));

    public sealed class IAUHeleneRotationModel() : SatelliteRotationModel(
        new(40.58, -0.036, (1.662, 1, S7), (0.024, 2, S7)),
        new(83.52, -0.004, (-0.187, 1, S7), (0.095, 2, S7)),
        new(245.39, 131.6174056, (-1.651, 1, S7), (0.024, 2, S7)));

    public sealed class IAURheaRotationModel() : SatelliteRotationModel(
        new(40.38, -0.036, (3.1, 1, S4)),
        new(83.55, -0.004, (-0.35, 1, S4)),
        new(235.16, 79.6900478, (-3.08, 1, S4)));

    public sealed class IAUTitanRotationModel() : SatelliteRotationModel(
        new(36.41, -0.036, (2.66, 1, S5)),
        new(83.94, -0.004, (-0.3, 1, S5)),
        new(189.64, 22.5769768, (-2.64, 1, S5)));

    public sealed class IAUIapetusRotationModel() : SatelliteRotationModel(new(318.16, -3.949), new(75.03, -1.142), new(350.2, 4.5379572));

    public sealed class IAUPhoebeRotationModel() : SatelliteRotationModel(new(355.16, 0), new(68.7, -1.143), new(304.7, 930.833872));
}
