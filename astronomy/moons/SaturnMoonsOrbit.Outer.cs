namespace Ostrel.Astronomy.Planets.Theories;

public static partial class SaturnMoonsOrbit
{
    public sealed class RheaOrbit() : SaturnianOrbit(4.5175, 633600)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var p = 342.7 + 10.057 * s.t2;
            var a1 = 0.000265 * sinD(p) + 0.001 * sinD(s.W4);
            var a2 = 0.000265 * cosD(p) + 0.001 * cosD(s.W4);
            var N = 345.0 - 10.057 * s.t2;
            var longitude = 359.244 + 79.6900472 * s.t1 + 0.086754 * sinD(N);
            var i = 28.0362 + 0.346898 * cosD(N) + 0.0193 * cosD(s.W3);
            var node = 168.8034 + 0.736936 * sinD(N) + 0.041 * sinD(s.W3);
            return OuterPosition(8.725924, Math.Sqrt(a1 * a1 + a2 * a2), i, node, AtanD(a1, a2), longitude);
        }
    }

    public sealed class TitanOrbit() : SaturnianOrbit(15.94544758, 1512000)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            // Twice the angle between perigee and node at the epoch.
            const double g0 = 205.7246;
            var L = 261.1582 + 22.57697855 * s.t4 + 0.074025 * sinD(s.W3);
            var i = 27.45141 + 0.295999 * cosD(s.W3);
            var node = 168.66925 + 0.628808 * sinD(s.W3);
            var a1 = sinD(s.W7) * sinD(node - s.W8);
            var a2 = cosD(s.W7) * sinD(i) - sinD(s.W7) * cosD(i) * cosD(node - s.W8);
            var psi = AtanD(a1, a2);
            var sine = Math.Sqrt(a1 * a1 + a2 * a2);

            var pericentre = s.W4;
            var g = pericentre - node - psi;
            for (var pass = 0; pass < 3; pass++)
            {
                pericentre = s.W4 + 0.37515 * (sinD(2 * g) - sinD(g0));
                g = pericentre - node - psi;
            }
            var e = 0.029092 + 0.00019048 * (cosD(2 * g) - cosD(g0));
            var q = 2 * (s.W5 - pericentre);
            var b1 = sinD(i) * sinD(node - s.W8);
            var b2 = cosD(s.W7) * sinD(i) * cosD(node - s.W8) - sinD(s.W7) * cosD(i);
            var theta = AtanD(b1, b2) + s.W8;
            var u = 2 * (s.W5 - theta) + psi;
            var h = 0.9375 * e * e * sinD(q) + 0.1875 * sine * sine * sinD(2 * (s.W5 - theta));
            var saturnEccentricity = 0.05589 - 0.000346 * s.t7;
            var longitude = L - 0.254744 * (saturnEccentricity * sinD(s.W6) + 0.75 * saturnEccentricity * saturnEccentricity * sinD(2 * s.W6) + h);
            return OuterPosition(
                20.216193, e + 0.002778797 * e * cosD(q), i + 0.031843 * sine * cosD(u),
                node + 0.031843 * sine * sinD(u) / sinD(i), pericentre + 0.159215 * sinD(q), longitude);
        }
    }

    public sealed class HyperionOrbit() : SaturnianOrbit(21.276609, 1968000)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var eta = 92.39 + 0.5621071 * s.t6;
            var zeta = 148.19 - 19.18 * s.t8;
            var theta = 184.8 - 35.41 * s.t9;
            var a_s = 176.0 + 12.22 * s.t8;
            var b_s = 8.0 + 24.44 * s.t8;
            var c_s = b_s + 5.0;
            var omega = 68.898 - 18.67088 * s.t8;
            var phi = 2 * (omega - s.W5);
            var chi = 94.9 - 2.292 * s.t8;

            var a = 24.50601 - 0.08686 * cosD(eta) - 0.00166 * cosD(zeta + eta) + 0.00175 * cosD(zeta - eta);
            var e = 0.103458 - 0.004099 * cosD(eta) - 0.000167 * cosD(zeta + eta) + 0.000235 * cosD(zeta - eta)
                + 0.02303 * cosD(zeta) - 0.00212 * cosD(2 * zeta) + 0.000151 * cosD(3 * zeta) + 0.00013 * sinD(phi);
            var pericentre = omega + 0.15648 * sinD(chi) - 0.4457 * sinD(eta) - 0.2657 * sinD(zeta + eta) - 0.3573 * sinD(zeta - eta)
                - 12.872 * sinD(zeta) + 1.668 * sinD(2 * zeta) - 0.2419 * sinD(3 * zeta) - 0.07 * sinD(phi);
            var longitude = 177.047 + 16.91993829 * s.t6 + 0.15648 * sinD(chi) + 9.142 * sinD(eta) + 0.007 * sinD(2 * eta) - 0.014 * sinD(3 * eta)
                + 0.2275 * sinD(zeta + eta) + 0.2112 * sinD(zeta - eta) - 0.26 * sinD(zeta) - 0.0098 * sinD(2 * zeta)
                - 0.013 * sinD(a_s) + 0.017 * sinD(b_s) - 0.0303 * sinD(phi);
            var i = 27.3347 + 0.643486 * cosD(chi) + 0.315 * cosD(s.W3) + 0.018 * cosD(theta) - 0.018 * cosD(c_s);
            var node = 168.6812 + 1.40136 * sinD(chi) + 0.68599 * sinD(s.W3) - 0.0392 * sinD(c_s) + 0.0366 * sinD(theta - 7.5);
            return OuterPosition(a, e, i, node, pericentre, longitude);
        }
    }

    public sealed class IapetusOrbit() : SaturnianOrbit(79.330183, 4392000)
    {
        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var titan = 261.1582 + 22.57697855 * s.t4;
            var saturnPerihelion = 91.796 + 0.562 * s.t7;
            var psi = 4.367 - 0.195 * s.t7;
            var theta = 146.819 - 3.198 * s.t7;
            var phi = 60.47 + 1.521 * s.t7;
            var Phi = 205.055 - 2.091 * s.t7;
            var e0 = 0.028298 + 0.001156 * s.t11;
            var pericentre = 352.91 + 11.71 * s.t11;
            var mu = 76.3852 + 4.53795125 * s.t10;
            var i0 = 18.4602 + s.t11 * (-0.9518 + s.t11 * (-0.072 + 0.0054 * s.t11));
            var node0 = 143.198 + s.t11 * (-3.919 + s.t11 * (0.116 + 0.008 * s.t11));

            var l = mu - pericentre;
            var g = pericentre - node0 - psi;
            var g1 = pericentre - node0 - phi;
            var ls = s.W5 - saturnPerihelion;
            var gs = saturnPerihelion - theta;
            var lT = titan - s.W4;
            var gT = s.W4 - Phi;
            var u1 = 2 * (l + g - ls - gs);
            var u2 = l + g1 - lT - gT;
            var u3 = l + 2 * (g - ls - gs);
            var u4 = lT + gT - g1;
            var u5 = 2 * (ls + gs);

            var a = 58.935028 + 0.004638 * cosD(u1) + 0.058222 * cosD(u2);
            var e = e0 - 0.0014097 * cosD(g1 - gT) + 0.0003733 * cosD(u5 - 2 * g) + 0.000118 * cosD(u3)
                + 0.0002408 * cosD(l) + 0.0002849 * cosD(l + u2) + 0.000619 * cosD(u4);
            var w = 0.08077 * sinD(g1 - gT) + 0.02139 * sinD(u5 - 2 * g) - 0.00676 * sinD(u3)
                + 0.0138 * sinD(l) + 0.01632 * sinD(l + u2) + 0.03547 * sinD(u4);
            var longitude = mu - 0.04299 * sinD(u2) - 0.00789 * sinD(u1) - 0.06312 * sinD(ls) - 0.00295 * sinD(2 * ls)
                - 0.02231 * sinD(u5) + 0.0065 * sinD(u5 + psi);
            var sum = l + g1 + lT + gT + phi;
            var i = i0 + 0.04204 * cosD(u5 + psi) + 0.00235 * cosD(sum) + 0.0036 * cosD(u2 + phi);
            var node = node0 + (0.04204 * sinD(u5 + psi) + 0.00235 * sinD(sum) + 0.00358 * sinD(u2 + phi)) / sinD(i0);
            return OuterPosition(a, e, i, node, pericentre + w / e0, longitude);
        }
    }

    /// <summary>An ellipse that turns slowly; no body model uses it yet.</summary>
    public sealed class PhoebeOrbit() : SaturnianOrbit(548.212279, 1.812e7)
    {
        private const double SemiMajorAxis = 12951466 / SaturnRadius;

        private protected override Vector3D ComputePosition(in SaturnianElements s)
        {
            var days = s.t1 + 2411093.0 - 2433282.5;
            var years = days / 365.25;
            var longitude = 277.872 - 0.6541068 * days - 90.0;
            return OuterPosition(SemiMajorAxis, 0.16326, 173.949 - 0.02 * years, 245.998 - 0.41353 * years, 280.165 - 0.19586 * years, longitude);
        }
    }
}
