namespace Ostrel.Astronomy.Planets.Theories;

public static partial class SaturnMoonsOrbit
{
    public sealed class MimasOrbit() : SaturnianOrbit(0.9424218, 226800)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var longitude = 127.64 + 381.994497 * s.t1 - 43.57 * sinD(s.W0) - 0.72 * sinD(3 * s.W0) - 0.02144 * sinD(5 * s.W0);
            var M = longitude - (106.1 + 365.549 * s.t2);
            var center = 2.18287 * sinD(M) + 0.025988 * sinD(2 * M) + 0.00043 * sinD(3 * M);
            return SaturnMoonPosition(longitude + center, 1.563, 54.5 - 365.072 * s.t2, 3.06879 / (1 + 0.01905 * cosD(M + center)));
        }
    }

    public sealed class EnceladusOrbit() : SaturnianOrbit(1.370218, 286800)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var longitude = 200.317 + 262.7319002 * s.t1 + 0.25667 * sinD(s.W1) + 0.20883 * sinD(s.W2);
            var M = longitude - (309.107 + 123.44121 * s.t2);
            var center = 0.55577 * sinD(M) + 0.00168 * sinD(2 * M);
            return SaturnMoonPosition(longitude + center, 0.0262, 348.0 - 151.95 * s.t2, 3.94118 / (1 + 0.00485 * cosD(M + center)));
        }
    }

    public sealed class TethysOrbit() : SaturnianOrbit(1.887802, 354000)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var longitude = 285.306 + 190.69791226 * s.t1 + 2.063 * sinD(s.W0) + 0.03409 * sinD(3 * s.W0) + 0.001015 * sinD(5 * s.W0);
            return SaturnMoonPosition(longitude, 1.0976, 111.33 - 72.2441 * s.t2, 4.880998);
        }
    }

    public sealed class DioneOrbit() : SaturnianOrbit(2.736915, 453600)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var longitude = 254.712 + 131.53493193 * s.t1 - 0.0215 * sinD(s.W1) - 0.01733 * sinD(s.W2);
            var M = longitude - (174.8 + 30.82 * s.t2);
            var center = 0.24717 * sinD(M) + 0.00033 * sinD(2 * M);
            return SaturnMoonPosition(longitude + center, 0.0139, 232.0 - 30.27 * s.t2, 6.24871 / (1 + 0.002157 * cosD(M + center)));
        }
    }
}
