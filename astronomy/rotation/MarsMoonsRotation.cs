namespace Ostrel.Astronomy.Planets.Theories.Rotation;

/// <summary>How the moons of Mars turn. Waves below a twentieth of a degree are left out.</summary>
public static class MarsMoonsRotation
{
    private static readonly RotationArgument _m1 = new(190.72646643, 15917.10818695), _m5 = new(189.6327156, 41215158.1842005, 12.711923222);
    private static readonly RotationArgument _m6 = new(121.46893664, 660.22803474), _m7 = new(231.05028581, 660.9912354), _m8 = new(251.37314025, 1320.50145245);

    /// <remarks>It comes down towards Mars and runs ever faster.</remarks>
    public sealed class IAUPhobosRotationModel() : SatelliteRotationModel(
        new(317.67071657, -0.10844326, (-1.78428399, 1, _m1)),
        new(52.88627266, -0.06134706, (-1.07516537, 1, _m1)),
        new(35.1877444, 1128.84475928, (1.42421769, 1, _m1), (-1.143, 1, _m5)), 12.72192797);

    public sealed class IAUDeimosRotationModel() : SatelliteRotationModel(
        new(316.65705808, -0.10518014, (3.09217726, 1, _m6), (0.22980637, 1, _m7), (0.06418655, 1, _m8)),
        new(53.50992033, -0.05979094, (1.83936004, 1, _m6), (0.1432532, 1, _m7), (0.01911409, 1, _m8)),
        new(79.39932954, 285.16188899, (-2.73954829, 1, _m6), (-0.39968606, 1, _m7), (-0.06563259, 1, _m8)));
}
