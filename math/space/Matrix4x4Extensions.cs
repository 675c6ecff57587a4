using System.Numerics;

namespace Ostrel;

/// <summary>Builds matrices and takes them apart.</summary>
public static class Matrix4x4Extensions
{
    /// <summary>For turns of less than half a circle; <see cref="Mathfx.QuaternionFromMatrix"/> takes all.</summary>
    public static Quaternion CalcRotation(this in Matrix4 matrix)
    {
        var w = MathF.Sqrt(matrix[0, 0] + 1 + matrix[1, 1] + matrix[2, 2]) / 2;
        return new((matrix[2, 1] - matrix[1, 2]) / (4 * w), (matrix[0, 2] - matrix[2, 0]) / (4 * w), (matrix[1, 0] - matrix[0, 1]) / (4 * w), w);
    }

    public static Vector3 CalcPosition(this in Matrix4 matrix) => new(matrix[0, 3], matrix[1, 3], matrix[2, 3]);

    /// <summary>The lengths of the rows.</summary>
    public static Vector3 CalcScale(this in Matrix4 m) => new(
        new Vector3(m[0, 0], m[0, 1], m[0, 2]).Length(),
        new Vector3(m[1, 0], m[1, 1], m[1, 2]).Length(),
        new Vector3(m[2, 0], m[2, 1], m[2, 2]).Length());

    /// <summary>Perspective whose edges, measured at the near plane, needn't lie evenly about the centre.</summary>
    public static Matrix4 PerspectiveOffCenter(float left, float right, float bottom, float top, float near, float far) => new(
    [
        2 * near / (right - left), 0, 0, 0,
        0, 2 * near / (top - bottom), 0, 0,
        (left + right) / (right - left), (bottom + top) / (top - bottom), -(near + far) / (far - near), -1,
        0, 0, -2 * far * near / (far - near), 0,
    ]);

    public static Matrix4 Rotation(Quaternion q) => Matrix4.Rotation(q);

    public static Matrix4 Translation(Vector3 xyz) => Matrix4.Translation(xyz);

    public static Matrix4 Scaling(float xyz) => Matrix4.Scale(new(xyz));

    public static Matrix4 Scaling(Vector3 xyz) => Matrix4.Scale(xyz);

    /// <summary>Adds y and z, times these, to x.</summary>
    public static Matrix4 ShearingX(float y, float z)
    {
        var matrix = Matrix4.Identity;
        matrix[0, 1] = y;
        matrix[0, 2] = z;
        return matrix;
    }

    /// <summary>Adds x and z, times these, to y.</summary>
    public static Matrix4 ShearingY(float x, float z)
    {
        var matrix = Matrix4.Identity;
        matrix[1, 0] = x;
        matrix[1, 2] = z;
        return matrix;
    }

    /// <summary>Adds x and y, times these, to z.</summary>
    public static Matrix4 ShearingZ(float x, float y)
    {
        var matrix = Matrix4.Identity;
        matrix[2, 0] = x;
        matrix[2, 1] = y;
        return matrix;
    }
}
