namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>How the moons of Saturn turn. No body model uses Telesto, Calypso, Helene and Phoebe yet.</summary>
public static class SaturnMoonsRotation
{
    private static readonly RotationArgument _s1 = new(177.4, -36505.5), _s2 = new(300, -7225.9), _s3 = new(316.45, 506.2), _s4 = new(345.2, -1016.3);

    /// <summary>The slow swing of Mimas along its orbit, as <see cref="SaturnMoonsOrbit"/> has it.</summary>
    private static readonly RotationArgument _swing = new(320.743, 509.5);

    /// <remarks>
    /// The published meridian runs ahead of the moon by 2 degrees a century, and its wave falls behind the moon's swing: by now Saturn would stand
    /// 4 degrees from its place.
    /// </remarks>
    public sealed class IAUMimasRotationModel() : SatelliteRotationModel(
        new(40.66, -0.036, (13.56, 1, _s1)),
        new(83.52, -0.004, (-1.53, 1, _s1)),
        new(337.27, 381.994498, (-13.48, 1, _s1), (-43.57, 1, _swing), (-0.72, 3, _swing)));

    public sealed class IAUEnceladusRotationModel() : SatelliteRotationModel(new(40.66, -0.036), new(83.52, -0.004), new(6.32, 262.7318996));

    /// <remarks>The pole's wave is positive: with the other sign the moon rocks by 21 degrees.</remarks>
    public sealed class IAUTethysRotationModel() : SatelliteRotationModel(
        new(40.66, -0.036, (9.66, 1, _s2)),
        new(83.52, -0.004, (-1.09, 1, _s2)),
        new(8.95, 190.6979085, (-9.6, 1, _s2), (2.23, 1, _s3)));

    public sealed class IAUTelestoRotationModel() : SatelliteRotationModel(new(50.51, -0.036), new(84.06, -0.004), new(56.88, 190.6979332));

    public sealed class IAUCalypsoRotationModel() : SatelliteRotationModel(new(36.41, -0.036), new(85.04, -0.004), new(153.51, 190.6742373));

    public sealed class IAUDioneRotationModel() : SatelliteRotationModel(new(40.66, -0.036), new(83.52, -0.004), new(357.6, 131.5349316));

    public sealed class IAUHeleneRotationModel() : SatelliteRotationModel(new(40.85, -0.036), new(83.34, -0.004), new(245.12, 131.6174056));

    public sealed class IAURheaRotationModel() : SatelliteRotationModel(
        new(40.38, -0.036, (3.1, 1, _s4)),
        new(83.55, -0.004, (-0.35, 1, _s4)),
        new(235.16, 79.6900478, (-3.08, 1, _s4)));

    public sealed class IAUTitanRotationModel() : SatelliteRotationModel(new(39.4827, 0), new(83.4279, 0), new(186.5855, 22.5769768));

    /// <remarks>
    /// The meridian counts from the node of the equator, which goes back with the pole. The published rate leaves that out, and Saturn would move on by
    /// 4 degrees a century.
    /// </remarks>
    public sealed class IAUIapetusRotationModel() : SatelliteRotationModel(new(318.16, -3.949), new(75.03, -1.143), new(354.26, 4.5380605));

    public sealed class IAUPhoebeRotationModel() : SatelliteRotationModel(new(356.9, 0), new(77.8, 0), new(178.58, 931.639));
}
