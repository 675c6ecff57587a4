namespace Ostrel.Astronomy.Planets.Theories;

public static partial class SaturnMoonsOrbit
{
    public sealed class MimasOrbit() : SaturnianOrbit(0.9424218, 226800)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var longitude = 127.64 + 381.994497 * s.T1 - 43.57 * SinD(s.W0) - 0.72 * SinD(3 * s.W0) - 0.02144 * SinD(5 * s.W0);
            var meanAnomaly = longitude - (106.1 + 365.549 * s.T2);
            var center = 2.18287 * SinD(meanAnomaly) + 0.025988 * SinD(2 * meanAnomaly) + 0.00043 * SinD(3 * meanAnomaly);
            return SaturnMoonPosition(longitude + center, 1.563, 54.5 - 365.072 * s.T2, 3.06879 / (1 + 0.01905 * CosD(meanAnomaly + center)));
        }
    }

    public sealed class EnceladusOrbit() : SaturnianOrbit(1.370218, 286800)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var longitude = 200.317 + 262.7319002 * s.T1 + 0.25667 * SinD(s.W1) + 0.20883 * SinD(s.W2);
            var meanAnomaly = longitude - (309.107 + 123.44121 * s.T2);
            var center = 0.55577 * SinD(meanAnomaly) + 0.00168 * SinD(2 * meanAnomaly);
            return SaturnMoonPosition(longitude + center, 0.0262, 348.0 - 151.95 * s.T2, 3.94118 / (1 + 0.00485 * CosD(meanAnomaly + center)));
        }
    }

    public sealed class TethysOrbit() : SaturnianOrbit(1.887802, 354000)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var longitude = 285.306 + 190.69791226 * s.T1 + 2.063 * SinD(s.W0) + 0.03409 * SinD(3 * s.W0) + 0.001015 * SinD(5 * s.W0);
            return SaturnMoonPosition(longitude, 1.0976, 111.33 - 72.2441 * s.T2, 4.880998);
        }
    }

    public sealed class DioneOrbit() : SaturnianOrbit(2.736915, 453600)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var longitude = 254.712 + 131.53493193 * s.T1 - 0.0215 * SinD(s.W1) - 0.01733 * SinD(s.W2);
            var meanAnomaly = longitude - (174.8 + 30.82 * s.T2);
            var center = 0.24717 * SinD(meanAnomaly) + 0.00033 * SinD(2 * meanAnomaly);
            return SaturnMoonPosition(longitude + center, 0.0139, 232.0 - 30.27 * s.T2, 6.24871 / (1 + 0.002157 * CosD(meanAnomaly + center)));
        }
    }
}
