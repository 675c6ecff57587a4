namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>How the moons of Jupiter turn. No body model uses Amalthea and Thebe yet.</summary>
public static class JupiterMoonsRotation
{
    private static readonly RotationArgument _j1 = new(73.32, 91472.9), _j2 = new(24.62, 45137.2), _j3 = new(283.9, 4850.7), _j4 = new(355.8, 1191.3);
    private static readonly RotationArgument _j5 = new(119.9, 262.1), _j6 = new(229.8, 64.3), _j7 = new(352.25, 2382.6), _j8 = new(113.35, 6070);

    public sealed class IAUAmaltheaRotationModel() : SatelliteRotationModel(
        new(268.05, -0.009, (-0.84, 1, _j1), (0.01, 2, _j1)),
        new(64.49, 0.003, (-0.36, 1, _j1)),
        new(231.67, 722.631456, (0.76, 1, _j1), (-0.01, 2, _j1)));

    public sealed class IAUThebeRotationModel() : SatelliteRotationModel(
        new(268.05, -0.009, (-2.11, 1, _j2), (0.04, 2, _j2)),
        new(64.49, 0.003, (-0.91, 1, _j2), (0.01, 2, _j2)),
        new(8.56, 533.70041, (1.91, 1, _j2), (-0.04, 2, _j2)));

    public sealed class IAUIoRotationModel() : SatelliteRotationModel(
        new(268.05, -0.009, (0.094, 1, _j3), (0.024, 1, _j4)),
        new(64.5, 0.003, (0.04, 1, _j3), (0.011, 1, _j4)),
        new(200.39, 203.4889538, (-0.085, 1, _j3), (-0.022, 1, _j4)));

    public sealed class IAUEuropaRotationModel() : SatelliteRotationModel(
        new(268.08, -0.009, (1.086, 1, _j4), (0.06, 1, _j5), (0.015, 1, _j6), (0.009, 1, _j7)),
        new(64.51, 0.003, (0.468, 1, _j4), (0.026, 1, _j5), (0.007, 1, _j6), (0.002, 1, _j7)),
        new(36.022, 101.3747235, (-0.98, 1, _j4), (-0.054, 1, _j5), (-0.014, 1, _j6), (-0.008, 1, _j7)));

    public sealed class IAUGanymedeRotationModel() : SatelliteRotationModel(
        new(268.2, -0.009, (-0.037, 1, _j4), (0.431, 1, _j5), (0.091, 1, _j6)),
        new(64.57, 0.003, (-0.016, 1, _j4), (0.186, 1, _j5), (0.039, 1, _j6)),
        new(44.064, 50.3176081, (0.033, 1, _j4), (-0.389, 1, _j5), (-0.082, 1, _j6)));

    public sealed class IAUCallistoRotationModel() : SatelliteRotationModel(
        new(268.72, -0.009, (-0.068, 1, _j5), (0.59, 1, _j6), (0.01, 1, _j8)),
        new(64.83, 0.003, (-0.029, 1, _j5), (0.254, 1, _j6), (-0.004, 1, _j8)),
        new(259.51, 21.5710715, (0.061, 1, _j5), (-0.533, 1, _j6), (-0.009, 1, _j8)));
}
