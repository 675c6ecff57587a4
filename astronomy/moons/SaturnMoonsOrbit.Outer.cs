namespace Ostrel.Astronomy.Planets.Theories;

public static partial class SaturnMoonsOrbit
{
    public sealed class RheaOrbit() : SaturnianOrbit(4.5175, 633600)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var p = 342.7 + 10.057 * s.T2;
            var a1 = 0.000265 * SinD(p) + 0.001 * SinD(s.W4);
            var a2 = 0.000265 * CosD(p) + 0.001 * CosD(s.W4);
            var n = 345.0 - 10.057 * s.T2;
            var longitude = 359.244 + 79.6900472 * s.T1 + 0.086754 * SinD(n);
            var i = 28.0362 + 0.346898 * CosD(n) + 0.0193 * CosD(s.W3);
            var node = 168.8034 + 0.736936 * SinD(n) + 0.041 * SinD(s.W3);
            return OuterPosition(8.725924, Math.Sqrt(a1 * a1 + a2 * a2), i, node, AtanD(a1, a2), longitude);
        }
    }

    public sealed class TitanOrbit() : SaturnianOrbit(15.94544758, 1512000)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            // Twice the angle between perigee and node at the epoch.
            const double G0 = 205.7246;
            var meanLongitude = 261.1582 + 22.57697855 * s.T4 + 0.074025 * SinD(s.W3);
            var i = 27.45141 + 0.295999 * CosD(s.W3);
            var node = 168.66925 + 0.628808 * SinD(s.W3);
            var a1 = SinD(s.W7) * SinD(node - s.W8);
            var a2 = CosD(s.W7) * SinD(i) - SinD(s.W7) * CosD(i) * CosD(node - s.W8);
            var psi = AtanD(a1, a2);
            var sine = Math.Sqrt(a1 * a1 + a2 * a2);

            var pericentre = s.W4;
            var g = pericentre - node - psi;
            for (var pass = 0; pass < 3; pass++)
            {
                pericentre = s.W4 + 0.37515 * (SinD(2 * g) - SinD(G0));
                g = pericentre - node - psi;
            }
            var e = 0.029092 + 0.00019048 * (CosD(2 * g) - CosD(G0));
            var q = 2 * (s.W5 - pericentre);
            var b1 = SinD(i) * SinD(node - s.W8);
            var b2 = CosD(s.W7) * SinD(i) * CosD(node - s.W8) - SinD(s.W7) * CosD(i);
            var theta = AtanD(b1, b2) + s.W8;
            var u = 2 * (s.W5 - theta) + psi;
            var h = 0.9375 * e * e * SinD(q) + 0.1875 * sine * sine * SinD(2 * (s.W5 - theta));
            var saturnEccentricity = 0.05589 - 0.000346 * s.T7;
            var longitude = meanLongitude - 0.254744 * (saturnEccentricity * SinD(s.W6) + 0.75 * saturnEccentricity * saturnEccentricity * SinD(2 * s.W6) + h);
            return OuterPosition(
                20.216193, e + 0.002778797 * e * CosD(q), i + 0.031843 * sine * CosD(u),
                node + 0.031843 * sine * SinD(u) / SinD(i), pericentre + 0.159215 * SinD(q), longitude);
        }
    }

    public sealed class HyperionOrbit() : SaturnianOrbit(21.276609, 1968000)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var eta = 92.39 + 0.5621071 * s.T6;
            var zeta = 148.19 - 19.18 * s.T8;
            var theta = 184.8 - 35.41 * s.T9;
            var a_s = 176.0 + 12.22 * s.T8;
            var b_s = 8.0 + 24.44 * s.T8;
            var c_s = b_s + 5.0;
            var omega = 68.898 - 18.67088 * s.T8;
            var phi = 2 * (omega - s.W5);
            var chi = 94.9 - 2.292 * s.T8;

            var a = 24.50601 - 0.08686 * CosD(eta) - 0.00166 * CosD(zeta + eta) + 0.00175 * CosD(zeta - eta);
            var e = 0.103458 - 0.004099 * CosD(eta) - 0.000167 * CosD(zeta + eta) + 0.000235 * CosD(zeta - eta)
                + 0.02303 * CosD(zeta) - 0.00212 * CosD(2 * zeta) + 0.000151 * CosD(3 * zeta) + 0.00013 * SinD(phi);
            var pericentre = omega + 0.15648 * SinD(chi) - 0.4457 * SinD(eta) - 0.2657 * SinD(zeta + eta) - 0.3573 * SinD(zeta - eta)
                - 12.872 * SinD(zeta) + 1.668 * SinD(2 * zeta) - 0.2419 * SinD(3 * zeta) - 0.07 * SinD(phi);
            var longitude = 177.047 + 16.91993829 * s.T6 + 0.15648 * SinD(chi) + 9.142 * SinD(eta) + 0.007 * SinD(2 * eta) - 0.014 * SinD(3 * eta)
                + 0.2275 * SinD(zeta + eta) + 0.2112 * SinD(zeta - eta) - 0.26 * SinD(zeta) - 0.0098 * SinD(2 * zeta)
                - 0.013 * SinD(a_s) + 0.017 * SinD(b_s) - 0.0303 * SinD(phi);
            var i = 27.3347 + 0.643486 * CosD(chi) + 0.315 * CosD(s.W3) + 0.018 * CosD(theta) - 0.018 * CosD(c_s);
            var node = 168.6812 + 1.40136 * SinD(chi) + 0.68599 * SinD(s.W3) - 0.0392 * SinD(c_s) + 0.0366 * SinD(theta - 7.5);
            return OuterPosition(a, e, i, node, pericentre, longitude);
        }
    }

    public sealed class IapetusOrbit() : SaturnianOrbit(79.330183, 4392000)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var titan = 261.1582 + 22.57697855 * s.T4;
            var saturnPerihelion = 91.796 + 0.562 * s.T7;
            var psi = 4.367 - 0.195 * s.T7;
            var theta = 146.819 - 3.198 * s.T7;
            var phi = 60.47 + 1.521 * s.T7;
            var titanNode = 205.055 - 2.091 * s.T7;
            var e0 = 0.028298 + 0.001156 * s.T11;
            var pericentre = 352.91 + 11.71 * s.T11;
            var mu = 76.3852 + 4.53795125 * s.T10;
            var i0 = 18.4602 + s.T11 * (-0.9518 + s.T11 * (-0.072 + 0.0054 * s.T11));
            var node0 = 143.198 + s.T11 * (-3.919 + s.T11 * (0.116 + 0.008 * s.T11));

            var l = mu - pericentre;
            var g = pericentre - node0 - psi;
            var g1 = pericentre - node0 - phi;
            var ls = s.W5 - saturnPerihelion;
            var gs = saturnPerihelion - theta;
            var lT = titan - s.W4;
            var gT = s.W4 - titanNode;
            var u1 = 2 * (l + g - ls - gs);
            var u2 = l + g1 - lT - gT;
            var u3 = l + 2 * (g - ls - gs);
            var u4 = lT + gT - g1;
            var u5 = 2 * (ls + gs);

            var a = 58.935028 + 0.004638 * CosD(u1) + 0.058222 * CosD(u2);
            var e = e0 - 0.0014097 * CosD(g1 - gT) + 0.0003733 * CosD(u5 - 2 * g) + 0.000118 * CosD(u3)
                + 0.0002408 * CosD(l) + 0.0002849 * CosD(l + u2) + 0.000619 * CosD(u4);
            var w = 0.08077 * SinD(g1 - gT) + 0.02139 * SinD(u5 - 2 * g) - 0.00676 * SinD(u3)
                + 0.0138 * SinD(l) + 0.01632 * SinD(l + u2) + 0.03547 * SinD(u4);
            var longitude = mu - 0.04299 * SinD(u2) - 0.00789 * SinD(u1) - 0.06312 * SinD(ls) - 0.00295 * SinD(2 * ls)
                - 0.02231 * SinD(u5) + 0.0065 * SinD(u5 + psi);
            var sum = l + g1 + lT + gT + phi;
            var i = i0 + 0.04204 * CosD(u5 + psi) + 0.00235 * CosD(sum) + 0.0036 * CosD(u2 + phi);
            var node = node0 + (0.04204 * SinD(u5 + psi) + 0.00235 * SinD(sum) + 0.00358 * SinD(u2 + phi)) / SinD(i0);
            return OuterPosition(a, e, i, node, pericentre + w / e0, longitude);
        }
    }

    /// <summary>An ellipse that turns slowly; no body model uses it yet.</summary>
    public sealed class PhoebeOrbit() : SaturnianOrbit(548.212279, 1.812e7)
    {
        private const double SemiMajorAxis = 12951466 / SaturnRadius;

        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var days = s.T1 + 2411093.0 - 2433282.5;
            var years = days / 365.25;
            var longitude = 277.872 - 0.6541068 * days - 90.0;
            return OuterPosition(SemiMajorAxis, 0.16326, 173.949 - 0.02 * years, 245.998 - 0.41353 * years, 280.165 - 0.19586 * years, longitude);
        }
    }
}
