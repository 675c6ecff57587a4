using System.Numerics;

namespace Ostrel;

public partial struct QuaternionD
{
    /// <summary>Looks along <paramref name="forward"/>, a unit vector, with the y axis in the plane of forward and <paramref name="up"/>.</summary>
    public static QuaternionD LookRotation(Vector3D forward, Vector3D up)
    {
        // The columns of the rotation's matrix.
        var right = Vector3D.Cross(up, forward).Normalized;
        up = Vector3D.Cross(forward, right);
        double m00 = right.X, m10 = right.Y, m20 = right.Z;
        double m01 = up.X, m11 = up.Y, m21 = up.Z;
        double m02 = forward.X, m12 = forward.Y, m22 = forward.Z;

        // Dividing by the largest of the four components keeps the others exact.
        if (m00 + m11 + m22 > 0)
        {
            var s = Math.Sqrt(m00 + m11 + m22 + 1);
            var half = 0.5 / s;
            return new((m21 - m12) * half, (m02 - m20) * half, (m10 - m01) * half, s / 2);
        }

        if (m00 >= m22 && m00 >= m11)
        {
            var s = Math.Sqrt(1 + m00 - m11 - m22);
            var half = 0.5 / s;
            return new(s / 2, (m10 + m01) * half, (m20 + m02) * half, (m21 - m12) * half);
        }

        if (m22 < m11)
        {
            var s = Math.Sqrt(1 + m11 - m00 - m22);
            var half = 0.5 / s;
            return new((m10 + m01) * half, s / 2, (m12 + m21) * half, (m02 - m20) * half);
        }
        else
        {
            var s = Math.Sqrt(1 + m22 - m00 - m11);
            var half = 0.5 / s;
            return new((m20 + m02) * half, (m12 + m21) * half, s / 2, (m10 - m01) * half);
        }
    }

    public static QuaternionD LookRotation(Vector3D forward) => LookRotation(forward, Vector3D.Up);

    /// <summary>The shortest turn from one unit vector to another; none when they are exactly opposite.</summary>
    public static QuaternionD FromToRotation(Vector3D u, Vector3D v)
    {
        var axis = Vector3D.Cross(u, v);
        var turn = new QuaternionD(axis.X, axis.Y, axis.Z, Vector3D.Dot(u, v) + 1);
        var length = Math.Sqrt(Dot(turn, turn));
        return length > 0 ? turn * (1 / length) : Identity;
    }

    /// <summary>Along the shorter arc; <paramref name="t"/> isn't limited to 0 to 1.</summary>
    public static QuaternionD Slerp(QuaternionD from, QuaternionD to, double t)
    {
        var cos = Dot(from, to);
        if (cos < 0)
        {
            (to, cos) = (to * -1, -cos);
        }

        if (1 - cos <= 1e-6)
        {
            return (from * (1 - t)) + (to * t);
        }

        var angle = Math.Acos(cos);
        var sin = Math.Sin(angle);
        return (from * (Math.Sin((1 - t) * angle) / sin)) + (to * (Math.Sin(t * angle) / sin));
    }

    /// <summary>The share <paramref name="t"/> of the turn that leads from the one to the other.</summary>
    public static QuaternionD SlerpAbs(QuaternionD qa, QuaternionD qb, double t)
    {
        (Conjugate(qa) * qb).GetAxisAngleAbs(out var axis, out var angle);
        return qa * AngleAxis(angle * t, axis);
    }

    /// <summary>From right-handed Euler angles to left-handed ones, in single precision.</summary>
    public static QuaternionD Rh2Lh(QuaternionD q)
    {
        var angles = ((Quaternion)q).EulerDegrees();
        return Rotations.Euler(angles.X, -angles.Y, -angles.Z);
    }

    public static QuaternionD Rh2Lh2(QuaternionD q) => new(q.X, -q.Y, -q.Z, q.W);

    /// <summary>Turned about its own forward axis until up, or down if that is nearer, lies in the vertical plane of <paramref name="zenith"/>.</summary>
    public static QuaternionD SetVertical(QuaternionD q, Vector3D zenith)
    {
        var up = q * Vector3D.Up;
        var forward = q * Vector3D.Forward;
        var vertical = (zenith - (forward * Vector3D.Dot(zenith, forward))).Normalized;
        return FromToRotation(Vector3D.Dot(up, vertical) > 0 ? up : -up, vertical) * q;
    }

    /// <summary>The same view with another up.</summary>
    public static QuaternionD SetUp(QuaternionD q, Vector3D up) => LookRotation(q * Vector3D.Forward, up);
}
