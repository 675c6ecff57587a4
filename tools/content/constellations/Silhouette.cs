using System.Numerics;

namespace Ostrel.Content;

/// <summary>A body that grows together from limbs and outlines.</summary>
internal sealed class Silhouette
{
    // How softly limbs flow into each other, in units of the picture.
    private const float Softness = 0.025f;
    private const int PiecesPerSpan = 12;

    // Beyond it nothing of a body is seen, and the way to the box around it is good enough.
    private const float Far = 0.12f;

    private readonly List<(Box Box, Stretch[] Stretches)> _limbs = [];
    private readonly List<(Box Box, Stretch[] Stretches)> _outlines = [];

    public bool IsEmpty => _limbs.Count == 0 && _outlines.Count == 0;

    /// <summary>A tube through points with a half width as third number.</summary>
    public void AddLimb(IReadOnlyList<Vector3> points)
    {
        var smooth = Curve(points, isClosed: false);
        _limbs.Add((Box.Around(smooth), Stretch.Cut(smooth.Length == 1 ? [smooth[0], smooth[0]] : smooth)));
    }

    public void AddOutline(IReadOnlyList<Vector3> points)
    {
        var smooth = Array.ConvertAll(Curve(points, isClosed: true), static point => point with { Z = 0 });
        _outlines.Add((Box.Around(smooth), Stretch.Cut([smooth[^1], .. smooth])));
    }

    /// <summary>To the edge, below 0 inside.</summary>
    public float Distance(Vector2 place)
    {
        var nearest = float.PositiveInfinity;
        foreach (var (box, stretches) in _limbs)
        {
            var distance = box.Distance(place);
            if (distance > Far)
            {
                nearest = MathF.Min(nearest, distance);
                continue;
            }
            nearest = Join(nearest, ToLine(place, stretches));
        }
        foreach (var (box, stretches) in _outlines)
            nearest = box.Distance(place) is > Far and var distance ? MathF.Min(nearest, distance) : Join(nearest, ToOutline(place, stretches));
        return nearest;
    }

    /// <summary>To the edge of a piece of a tube whose width changes evenly.</summary>
    public static float ToPiece(Vector2 place, Vector3 from, Vector3 to)
    {
        var (start, way) = (new Vector2(from.X, from.Y), new Vector2(to.X - from.X, to.Y - from.Y));
        var length = way.LengthSquared();
        var share = length > 0 ? Math.Clamp(Vector2.Dot(place - start, way) / length, 0, 1) : 0;
        return Vector2.Distance(place, start + (way * share)) - float.Lerp(from.Z, to.Z, share);
    }

    /// <summary>A smooth curve through the points; a point given twice is a corner.</summary>
    public static Vector3[] Curve(IReadOnlyList<Vector3> points, bool isClosed)
    {
        var curve = new List<Vector3>();
        var spans = isClosed ? points.Count : points.Count - 1;
        for (var i = 0; i < spans; i++)
        {
            var (p1, p2) = (At(i), At(i + 1));
            if (p1 == p2)
                continue;
            var (p0, p3) = (At(i - 1), At(i + 2));
            for (var piece = 0; piece < PiecesPerSpan; piece++)
            {
                var t = (float)piece / PiecesPerSpan;
                var (out1, in2) = (p0 == p1 ? (p2 - p1) / 2 : (p2 - p0) / 2, p3 == p2 ? (p2 - p1) / 2 : (p3 - p1) / 2);
                var (t2, t3) = (t * t, t * t * t);
                curve.Add((((2 * t3) - (3 * t2) + 1) * p1) + ((t3 - (2 * t2) + t) * out1) + (((3 * t2) - (2 * t3)) * p2) + ((t3 - t2) * in2));
            }
        }
        if (!isClosed || curve.Count == 0)
            curve.Add(points[^1]);
        return [.. curve];

        Vector3 At(int i) => points[isClosed ? (i + points.Count) % points.Count : Math.Clamp(i, 0, points.Count - 1)];
    }

    private static float Join(float a, float b)
    {
        if (float.IsPositiveInfinity(a))
            return b;
        var overlap = MathF.Max(Softness - MathF.Abs(a - b), 0) / Softness;
        return MathF.Min(a, b) - (overlap * overlap * Softness / 4);
    }

    private static float ToLine(Vector2 place, Stretch[] stretches)
    {
        var nearest = float.PositiveInfinity;
        foreach (var (box, points) in stretches)
        {
            if (box.Distance(place) is > 0 and var atLeast && atLeast >= nearest)
                continue;
            for (var i = 1; i < points.Length; i++)
                nearest = MathF.Min(nearest, ToPiece(place, points[i - 1], points[i]));
        }
        return nearest;
    }

    private static float ToOutline(Vector2 place, Stretch[] stretches)
    {
        var isInside = false;
        foreach (var (box, points) in stretches)
            for (var i = 1; i < points.Length && place.Y >= box.Min.Y && place.Y < box.Max.Y; i++)
            {
                var (before, corner) = (points[i - 1], points[i]);
                if (corner.Y > place.Y != before.Y > place.Y && place.X < ((before.X - corner.X) * (place.Y - corner.Y) / (before.Y - corner.Y)) + corner.X)
                    isInside = !isInside;
            }
        var nearest = ToLine(place, stretches);
        return isInside ? -nearest : nearest;
    }

    /// <summary>A few pieces of a line, which may be passed over when all of them are too far away.</summary>
    private readonly record struct Stretch(Box Box, Vector3[] Points)
    {
        private const int Pieces = PiecesPerSpan / 2;

        public static Stretch[] Cut(Vector3[] line) =>
            [.. Enumerable.Range(0, (line.Length + Pieces - 2) / Pieces).Select(i => line[(i * Pieces)..Math.Min((i + 1) * Pieces + 1, line.Length)])
                .Select(static points => new Stretch(Box.Around(points), points))];
    }

    private readonly record struct Box(Vector2 Min, Vector2 Max)
    {
        /// <param name="points">With half a width as third number.</param>
        public static Box Around(Vector3[] points)
        {
            var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
            foreach (var point in points)
                (min, max) = (Vector2.Min(min, new(point.X - point.Z, point.Y - point.Z)), Vector2.Max(max, new(point.X + point.Z, point.Y + point.Z)));
            return new(min, max);
        }

        /// <summary>0 within.</summary>
        public float Distance(Vector2 place) => Vector2.Distance(place, Vector2.Clamp(place, Min, Max));
    }
}
