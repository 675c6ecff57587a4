using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Ostrel;

/// <summary>A 4 x 4 matrix for column vectors, as on paper: m[row, column], and Projection * View * Model moves a point by Model first.</summary>
/// <remarks>
/// Space is left-handed: x right, y up, z forward. Entries are single precision, stored column after column as the graphics library wants them;
/// products and inverses are summed in double precision and rounded once.
/// </remarks>
public struct Matrix4 : IEquatable<Matrix4>
{
    private Columns _columns;

    public Matrix4(ReadOnlySpan<float> columnByColumn) => MemoryMarshal.Cast<float, Vector4>(columnByColumn[..16]).CopyTo(_columns);

    private Matrix4(Vector4 x, Vector4 y, Vector4 z, Vector4 w) => (_columns[0], _columns[1], _columns[2], _columns[3]) = (x, y, z, w);

    public static Matrix4 Identity { get; } = Scale(Vector3.One);

    public float this[int row, int column]
    {
        readonly get => _columns[column][row];
        set => _columns[column][row] = value;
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
        return new(new(x, 0), new(y, 0), new(z, 0), new(position, 1));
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

    public static Matrix4 operator *(in Matrix4 a, in Matrix4 b) => (new Wide(a) * new Wide(b)).Narrow();

    /// <summary>a * b * c without rounding in between: the way a camera far from the origin keeps what is near it sharp.</summary>
    public static Matrix4 Product(in Matrix4 a, in Matrix4 b, in Matrix4 c) => (new Wide(a) * (new Wide(b) * new Wide(c))).Narrow();

    /// <summary>A matrix that flattens space has no inverse and gives not-a-number.</summary>
    public readonly Matrix4 Inverse
    {
        get
        {
            // Pairs of rows 0, 1 and of rows 2, 3: every cofactor is made of these twelve determinants.
            Span<double> m = stackalloc double[16];
            for (var i = 0; i < 16; i++)
            {
                m[i] = _columns[i / 4][i % 4];
            }

            double s0 = Minor(m, 0, 0, 1), s1 = Minor(m, 0, 0, 2), s2 = Minor(m, 0, 0, 3),
                s3 = Minor(m, 0, 1, 2), s4 = Minor(m, 0, 1, 3), s5 = Minor(m, 0, 2, 3);
            double c0 = Minor(m, 2, 0, 1), c1 = Minor(m, 2, 0, 2), c2 = Minor(m, 2, 0, 3),
                c3 = Minor(m, 2, 1, 2), c4 = Minor(m, 2, 1, 3), c5 = Minor(m, 2, 2, 3);
            var determinant = (s0 * c5) - (s1 * c4) + (s2 * c3) + (s3 * c2) - (s4 * c1) + (s5 * c0);
            ReadOnlySpan<double> inverse =
            [
                Sum(m, 1, 1, c5, 2, -c4, 3, c3), Sum(m, 0, 1, -c5, 2, c4, 3, -c3), Sum(m, 3, 1, s5, 2, -s4, 3, s3), Sum(m, 2, 1, -s5, 2, s4, 3, -s3),
                Sum(m, 1, 0, -c5, 2, c2, 3, -c1), Sum(m, 0, 0, c5, 2, -c2, 3, c1), Sum(m, 3, 0, -s5, 2, s2, 3, -s1), Sum(m, 2, 0, s5, 2, -s2, 3, s1),
                Sum(m, 1, 0, c4, 1, -c2, 3, c0), Sum(m, 0, 0, -c4, 1, c2, 3, -c0), Sum(m, 3, 0, s4, 1, -s2, 3, s0), Sum(m, 2, 0, -s4, 1, s2, 3, -s0),
                Sum(m, 1, 0, -c3, 1, c1, 2, -c0), Sum(m, 0, 0, c3, 1, -c1, 2, c0), Sum(m, 3, 0, -s3, 1, s1, 2, -s0), Sum(m, 2, 0, s3, 1, -s1, 2, s0),
            ];
            var result = default(Matrix4);
            for (var i = 0; i < 16; i++)
            {
                result._columns[i / 4][i % 4] = determinant == 0 ? float.NaN : (float)(inverse[i] / determinant);
            }

            return result;
        }
    }

    /// <summary>The place of a point, divided by w where there is perspective.</summary>
    public readonly Vector3 Point(Vector3 v)
    {
        var moved = Transform(new(v, 1));
        return moved.W == 1 ? moved.AsVector3() : moved.AsVector3() / moved.W;
    }

    /// <summary>Turned and scaled, but not moved.</summary>
    public readonly Vector3 Direction(Vector3 v) => ((_columns[0] * v.X) + (_columns[1] * v.Y) + (_columns[2] * v.Z)).AsVector3();

    public readonly Vector4 Transform(Vector4 v) => (_columns[0] * v.X) + (_columns[1] * v.Y) + (_columns[2] * v.Z) + (_columns[3] * v.W);

    public readonly bool Equals(Matrix4 other) =>
        _columns[0] == other._columns[0] && _columns[1] == other._columns[1] && _columns[2] == other._columns[2] && _columns[3] == other._columns[3];

    public override readonly bool Equals(object? obj) => obj is Matrix4 other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(this[0, 0], this[1, 1], this[2, 2], this[0, 3], this[1, 3], this[2, 3]);

    public static bool operator ==(in Matrix4 a, in Matrix4 b) => a.Equals(b);

    public static bool operator !=(in Matrix4 a, in Matrix4 b) => !a.Equals(b);

    // The inverse works on m as if stored row after row: the inverse of the transpose is the transpose of the inverse.
    private static double Minor(ReadOnlySpan<double> m, int row, int a, int b) =>
        (m[(row * 4) + a] * m[(row * 4) + 4 + b]) - (m[(row * 4) + b] * m[(row * 4) + 4 + a]);

    private static double Sum(ReadOnlySpan<double> m, int row, int a, double x, int b, double y, int c, double z) =>
        (m[(row * 4) + a] * x) + (m[(row * 4) + b] * y) + (m[(row * 4) + c] * z);

    [System.Runtime.CompilerServices.InlineArray(4)]
    private struct Columns
    {
        private Vector4 _first;
    }

    /// <summary>The same in double precision, a column at a time: every object that moves needs a product in every frame.</summary>
    private readonly struct Wide(Vector256<double> x, Vector256<double> y, Vector256<double> z, Vector256<double> w)
    {
        private readonly Vector256<double> _x = x, _y = y, _z = z, _w = w;

        public Wide(in Matrix4 m) : this(Widen(m._columns[0]), Widen(m._columns[1]), Widen(m._columns[2]), Widen(m._columns[3])) { }

        public static Wide operator *(in Wide a, in Wide b) => new(a.Transform(b._x), a.Transform(b._y), a.Transform(b._z), a.Transform(b._w));

        public Matrix4 Narrow() => new(Narrow(_x), Narrow(_y), Narrow(_z), Narrow(_w));

        private static Vector256<double> Widen(Vector4 v) => Vector256.WidenLower(v.AsVector128().ToVector256Unsafe());

        private static Vector4 Narrow(Vector256<double> v) => Vector256.Narrow(v, v).GetLower().AsVector4();

        private Vector256<double> Transform(Vector256<double> v) => (_x * v[0]) + (_y * v[1]) + (_z * v[2]) + (_w * v[3]);
    }
}
