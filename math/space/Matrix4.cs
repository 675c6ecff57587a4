using System.Numerics;

namespace Ostrel;

/// <summary>A 4 x 4 matrix for column vectors, as on paper: m[row, column], and Projection * View * Model moves a point by Model first.</summary>
/// <remarks>
/// Space is left-handed: x right, y up, z forward. Entries are single precision, stored column after column as the graphics library wants them;
/// products and inverses are summed in double precision and rounded once.
/// </remarks>
public struct Matrix4 : IEquatable<Matrix4>
{
    private Entries _entries;

    public Matrix4(ReadOnlySpan<float> columnByColumn) => columnByColumn[..16].CopyTo(_entries);

    public static Matrix4 Identity { get; } = Scale(Vector3.One);

    public float this[int row, int column]
    {
        readonly get => _entries[Index(row, column)];
        set => _entries[Index(row, column)] = value;
    }

    public static Matrix4 Translation(Vector3 v) => Place(v, Quaternion.Identity, Vector3.One);

    public static Matrix4 Rotation(Quaternion q) => Place(Vector3.Zero, q, Vector3.One);

    public static Matrix4 Scale(Vector3 s) => Place(Vector3.Zero, Quaternion.Identity, s);

    /// <summary>Scales first, then turns, then moves.</summary>
    public static Matrix4 Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var x = Vector3.Transform(Vector3.UnitX, rotation) * scale.X;
        var y = Vector3.Transform(Vector3.UnitY, rotation) * scale.Y;
        var z = Vector3.Transform(Vector3.UnitZ, rotation) * scale.Z;
        return new([x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, position.X, position.Y, position.Z, 1]);
    }

    /// <summary>Perspective for a view whose camera looks along -z; depth runs from -1 at <paramref name="near"/> to 1 at <paramref name="far"/>.</summary>
    /// <param name="aspect">Width / height.</param>
    public static Matrix4 Perspective(float fieldOfViewDegrees, float aspect, float near, float far)
    {
        var y = 1 / Math.Tan(fieldOfViewDegrees * Math.PI / 360);
        return new(
        [
            (float)(y / aspect), 0, 0, 0,
            0, (float)y, 0, 0,
            0, 0, (float)(((double)far + near) / ((double)near - far)), -1,
            0, 0, (float)(2.0 * far * near / ((double)near - far)), 0,
        ]);
    }

    /// <summary>The same without perspective: a box of twice the given half width and half height.</summary>
    public static Matrix4 Orthographic(float halfWidth, float halfHeight, float near, float far)
    {
        var depth = (double)near - far;
        return new([1 / halfWidth, 0, 0, 0, 0, 1 / halfHeight, 0, 0, 0, 0, (float)(2 / depth), 0, 0, 0, (float)(((double)far + near) / depth), 1]);
    }

    public static Matrix4 operator *(in Matrix4 a, in Matrix4 b)
    {
        Span<double> product = stackalloc double[16];
        Multiply(a, Widen(b, stackalloc double[16]), product);
        return Narrow(product);
    }

    /// <summary>a * b * c without rounding in between: the way a camera far from the origin keeps what is near it sharp.</summary>
    public static Matrix4 Product(in Matrix4 a, in Matrix4 b, in Matrix4 c)
    {
        Span<double> right = stackalloc double[16];
        Span<double> product = stackalloc double[16];
        Multiply(b, Widen(c, stackalloc double[16]), right);
        Multiply(a, right, product);
        return Narrow(product);
    }

    /// <summary>A matrix that flattens space has no inverse and gives not-a-number.</summary>
    public readonly Matrix4 Inverse
    {
        get
        {
            // Pairs of rows 0, 1 and of rows 2, 3: every cofactor is made of these twelve determinants.
            Span<double> m = stackalloc double[16];
            Widen(this, m);
            double s0 = Minor(m, 0, 0, 1), s1 = Minor(m, 0, 0, 2), s2 = Minor(m, 0, 0, 3), s3 = Minor(m, 0, 1, 2), s4 = Minor(m, 0, 1, 3), s5 = Minor(m, 0, 2, 3);
            double c0 = Minor(m, 2, 0, 1), c1 = Minor(m, 2, 0, 2), c2 = Minor(m, 2, 0, 3), c3 = Minor(m, 2, 1, 2), c4 = Minor(m, 2, 1, 3), c5 = Minor(m, 2, 2, 3);
            var determinant = (s0 * c5) - (s1 * c4) + (s2 * c3) + (s3 * c2) - (s4 * c1) + (s5 * c0);
            Span<double> inverse =
            [
                Sum(m, 1, 1, c5, 2, -c4, 3, c3), Sum(m, 0, 1, -c5, 2, c4, 3, -c3), Sum(m, 3, 1, s5, 2, -s4, 3, s3), Sum(m, 2, 1, -s5, 2, s4, 3, -s3),
                Sum(m, 1, 0, -c5, 2, c2, 3, -c1), Sum(m, 0, 0, c5, 2, -c2, 3, c1), Sum(m, 3, 0, -s5, 2, s2, 3, -s1), Sum(m, 2, 0, s5, 2, -s2, 3, s1),
                Sum(m, 1, 0, c4, 1, -c2, 3, c0), Sum(m, 0, 0, -c4, 1, c2, 3, -c0), Sum(m, 3, 0, s4, 1, -s2, 3, s0), Sum(m, 2, 0, -s4, 1, s2, 3, -s0),
                Sum(m, 1, 0, -c3, 1, c1, 2, -c0), Sum(m, 0, 0, c3, 1, -c1, 2, c0), Sum(m, 3, 0, -s3, 1, s1, 2, -s0), Sum(m, 2, 0, s3, 1, -s1, 2, s0),
            ];
            foreach (ref var entry in inverse)
            {
                entry = determinant == 0 ? double.NaN : entry / determinant;
            }

            return Narrow(inverse);
        }
    }

    /// <summary>The place of a point, divided by w where there is perspective.</summary>
    public readonly Vector3 Point(Vector3 v)
    {
        var moved = new Vector3(Row(0, v) + this[0, 3], Row(1, v) + this[1, 3], Row(2, v) + this[2, 3]);
        var w = Row(3, v) + this[3, 3];
        return w == 1 ? moved : moved / w;
    }

    /// <summary>Turned and scaled, but not moved.</summary>
    public readonly Vector3 Direction(Vector3 v) => new(Row(0, v), Row(1, v), Row(2, v));

    public readonly Vector4 Transform(Vector4 v)
    {
        var p = new Vector3(v.X, v.Y, v.Z);
        return new(Row(0, p) + (this[0, 3] * v.W), Row(1, p) + (this[1, 3] * v.W), Row(2, p) + (this[2, 3] * v.W), Row(3, p) + (this[3, 3] * v.W));
    }

    public readonly void CopyTo(Span<float> columnByColumn) => ((ReadOnlySpan<float>)_entries).CopyTo(columnByColumn);

    public readonly bool Equals(Matrix4 other) => ((ReadOnlySpan<float>)_entries).SequenceEqual(other._entries);

    public override readonly bool Equals(object? obj) => obj is Matrix4 other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(this[0, 0], this[1, 1], this[2, 2], this[0, 3], this[1, 3], this[2, 3]);

    public static bool operator ==(in Matrix4 a, in Matrix4 b) => a.Equals(b);

    public static bool operator !=(in Matrix4 a, in Matrix4 b) => !a.Equals(b);

    private static int Index(int row, int column)
    {
        // Without this a row of 4 would quietly read the next column.
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)row, 3u);
        return (column * 4) + row;
    }

    private readonly float Row(int row, Vector3 v) => (this[row, 0] * v.X) + (this[row, 1] * v.Y) + (this[row, 2] * v.Z);

    private static void Multiply(in Matrix4 a, ReadOnlySpan<double> b, Span<double> product)
    {
        for (var i = 0; i < 16; i++)
        {
            var (row, column) = (i % 4, i & ~3);
            product[i] = (a._entries[row] * b[column]) + (a._entries[row + 4] * b[column + 1]) + (a._entries[row + 8] * b[column + 2]) + (a._entries[row + 12] * b[column + 3]);
        }
    }

    private static Span<double> Widen(in Matrix4 matrix, Span<double> into)
    {
        for (var i = 0; i < 16; i++)
        {
            into[i] = matrix._entries[i];
        }

        return into;
    }

    private static Matrix4 Narrow(ReadOnlySpan<double> entries)
    {
        var matrix = default(Matrix4);
        for (var i = 0; i < 16; i++)
        {
            matrix._entries[i] = (float)entries[i];
        }

        return matrix;
    }

    // The inverse works on m as if stored row after row: the inverse of the transpose is the transpose of the inverse.
    private static double Minor(ReadOnlySpan<double> m, int row, int a, int b) => (m[(row * 4) + a] * m[(row * 4) + 4 + b]) - (m[(row * 4) + b] * m[(row * 4) + 4 + a]);

    private static double Sum(ReadOnlySpan<double> m, int row, int a, double x, int b, double y, int c, double z) =>
        (m[(row * 4) + a] * x) + (m[(row * 4) + b] * y) + (m[(row * 4) + c] * z);

    [System.Runtime.CompilerServices.InlineArray(16)]
    private struct Entries
    {
        private float _first;
    }
}
