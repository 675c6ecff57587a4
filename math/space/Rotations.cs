using System.Numerics;

namespace Ostrel;

/// <summary>Single-precision rotations in degrees. Euler angles (x, y, z) mean Ry · Rx · Rz: z is applied first.</summary>
public static class Rotations
{
    public const float Degree = MathF.PI / 180;

    public static Quaternion Euler(float x, float y, float z) => Quaternion.CreateFromYawPitchRoll(y * Degree, x * Degree, z * Degree);

    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.X, degrees.Y, degrees.Z);

    /// <summary>A turn about an axis of any length; no turn about a zero axis.</summary>
    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        var unit = axis.Unit();
        return unit == Vector3.Zero ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(unit, degrees * Degree);
    }

    /// <summary>Euler angles of 0 to 360 degrees. Looking straight up or down, where y and z turn about the same line, z is 0.</summary>
    public static Vector3 EulerDegrees(this Quaternion q)
    {
        var x = q.X;
        var y = q.Y;
        var z = q.Z;
        var w = q.W;
        var down = 2 * ((x * w) - (z * y));
        if (MathF.Abs(down) > 0.999999f)
        {
            return new(Wrap(MathF.CopySign(MathF.PI / 2, down)), Wrap(MathF.Atan2(-2 * ((x * z) - (y * w)), 1 - (2 * ((y * y) + (z * z))))), 0);
        }

        return new(
            Wrap(MathF.Asin(down)),
            Wrap(MathF.Atan2(2 * ((z * x) + (y * w)), 1 - (2 * ((x * x) + (y * y))))),
            Wrap(MathF.Atan2(2 * ((x * y) + (z * w)), 1 - (2 * ((z * z) + (x * x))))));
    }

    private static float Wrap(float radians)
    {
        var degrees = radians * 57.29578f;
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
