/*
 * Turns the node tree of an SVG scene into a single mesh of coloured triangles. Make starts Add at
 * the root, which multiplies the transforms on the way down and has Flat turn each contour into
 * straight pieces. Fills go through AddArea, which cuts them into columns, and AddColumn, which
 * cuts these into quads; strokes go through AddLine, after Dashed if they have dashes. The results
 * gather in shared lists, of which places, shifts and colours must stay equally long, since the
 * triangles refer to them by index.
 */
using System.Numerics;

namespace Ostrel.Interface.Map;

/// <summary>Makes one mesh of a drawing for the shader "map-zone": 0 to 1 from the left to the right edge, and from the bottom to the top.</summary>
public sealed class SvgMesh
{
    private const int LongestCurve = 64;
    private const int Columns = 64;

    private readonly List<Vector3> _places = [];
    /// <summary>
    /// Offsets in pixels, handed over as the normals of the mesh; zero for areas.
    /// </summary>
    private readonly List<Vector3> _shifts = [];
    private readonly List<Color> _colors = [];
    private readonly List<int> _triangles = [];
    private readonly Rect _viewport;
    private readonly float _deviation;

    private SvgMesh(Rect viewport, float deviation) => (_viewport, _deviation) = (viewport, deviation);

    /// <param name="deviation">How far a line may leave its curve, in the units of the drawing.</param>
    public static Mesh Make(SvgScene scene, float deviation)
    {
        var maker = new SvgMesh(scene.Viewport, deviation);
        maker.Add(scene.Root, Matrix3x2.Identity);
        var mesh = new Mesh { Name = "drawing", NeverCull = true };
        mesh.SetPositions([.. maker._places]);
        mesh.SetNormals([.. maker._shifts]);
        mesh.SetColors([.. maker._colors]);
        mesh.SetTriangles([.. maker._triangles]);
        return mesh;
    }

    /// <summary>
    /// A shape's fill comes first, then its rim and stroke, and the child nodes last, so that later
    /// triangles are painted over earlier ones.
    /// </summary>
    private void Add(SvgNode node, Matrix3x2 above)
    {
        // System.Numerics treats points as row vectors, so the node's own transform, on the left,
        // applies before those above it.
        var transform = node.Transform * above;
        foreach (var shape in node.Shapes)
        {
            // Keeps the order of the contours, because the stroke below looks up IsClosed by the
            // same index.
            var lines = shape.Contours.ConvertAll(contour => Flat(contour, transform));
            if (shape.Fill is { } fill)
            {
                AddArea(lines, shape.IsEvenOdd, fill);
                // The rim hides that triangles end in steps.
                foreach (var line in lines)
                    AddLine(line, true, fill, 1, 0);
            }
            if (shape.Stroke is not { } stroke)
                continue;
            // The root of the determinant is the mean enlargement. With a transform that doubles
            // sizes and a viewport 1000 wide it is 2 / 1000, so a stroke of 5 becomes 0.01.
            var scale = MathF.Sqrt(MathF.Abs(transform.GetDeterminant())) / _viewport.Width;
            for (var i = 0; i < lines.Count; i++)
                foreach (var piece in shape.Dashes.Length == 0 ? [lines[i]] : Dashed(lines[i], shape.Contours[i].IsClosed, shape.Dashes, scale))
                    AddLine(piece, shape.Contours[i].IsClosed && shape.Dashes.Length == 0, stroke,
                        shape.IsWidthInPixels ? shape.StrokeWidth * Utils.WindowScale(1) : 1, shape.IsWidthInPixels ? 0 : shape.StrokeWidth * scale);
        }
        foreach (var child in node.Children)
            Add(child, transform);
    }

    /// <summary>The points of a line of straight pieces. A closed one doesn't repeat its first.</summary>
    private List<Vector2> Flat(SvgContour contour, Matrix3x2 transform)
    {
        var points = new List<Vector2>();
        var segments = contour.Segments;
        for (var i = 0; i < segments.Count; i++)
        {
            // A segment holds its start and two control points; its end is the start of the next
            // one.
            var (p0, p1, p2) = segments[i];
            Append(p0);
            var isLast = i == segments.Count - 1;
            // The last segment of an open contour only supplies the end point, which has just been
            // added.
            if (isLast && !contour.IsClosed)
                break;
            var p3 = segments[isLast ? 0 : i + 1].P0;
            // Control points that lie on the ends make a straight line, which needs no points
            // between.
            if (p1 == p0 && p2 == p3)
                continue;
            // The bend of a curve falls with the square of its pieces.
            var bend = Math.Max((p0 - (2 * p1) + p2).Length(), (p1 - (2 * p2) + p3).Length()) * 0.75f;
            // A bend of 12 with a deviation of 0.75 gives the root of 16, so 4 pieces.
            var pieces = Math.Clamp((int)MathF.Ceiling(MathF.Sqrt(bend / _deviation)), 1, LongestCurve);
            // Both ends are left out: the start is already there, and the end is added as the
            // start of the next segment.
            for (var j = 1; j < pieces; j++)
            {
                var (t, u) = (j / (float)pieces, 1 - (j / (float)pieces));
                Append((u * u * u * p0) + (3 * u * u * t * p1) + (3 * u * t * t * p2) + (t * t * t * p3));
            }
        }
        // Later steps join the last point to the first themselves, so a repeated one would make an
        // edge without length.
        if (contour.IsClosed && points.Count > 1 && points[^1] == points[0])
            points.RemoveAt(points.Count - 1);
        return points;

        void Append(Vector2 point)
        {
            var place = Vector2.Transform(point, transform);
            // SVG counts y downwards, the mesh upwards: in a viewport of 1000 by 1000 from 0, 0
            // the point 250, 100 becomes 0.25, 0.9.
            place = new((place.X - _viewport.X) / _viewport.Width, 1 - ((place.Y - _viewport.Y) / _viewport.Height));
            if (points.Count == 0 || points[^1] != place)
                points.Add(place);
        }
    }

    /// <summary>Column by column: pieces as broad as the map would take a drawing program as long as large ones.</summary>
    private void AddArea(List<List<Vector2>> lines, bool isEvenOdd, Color color)
    {
        if (lines.Count == 0 || lines.TrueForAll(static line => line.Count < 3))
            return;
        var (least, most) = (lines.Min(static line => line.Min(static it => it.X)), lines.Max(static line => line.Max(static it => it.X)));
        // An area from 0.1 to 0.2 spans 6.4 to 12.8, so columns 6 to 12. Floor keeps this right
        // for areas that begin left of 0.
        for (var column = (int)MathF.Floor(least * Columns); column < most * Columns; column++)
        {
            var (left, right) = (column / (float)Columns, (column + 1) / (float)Columns);
            var cut = lines.ConvertAll(line => Cut(Cut(line, left, 1), right, -1));
            cut.RemoveAll(static line => line.Count < 3);
            if (cut.Count > 0)
                AddColumn(cut, isEvenOdd, color);
        }
    }

    /// <summary>The part of an area on one side of an upright line; the sign is 1 for the right side.</summary>
    private static List<Vector2> Cut(List<Vector2> line, float x, int side)
    {
        var part = new List<Vector2>();
        for (var i = 0; i < line.Count; i++)
        {
            var (a, b) = (line[i], line[(i + 1) % line.Count]);
            // A point on the line counts as inside for either sign, so the columns on both sides
            // reach it.
            var (isIn, goesIn) = ((a.X - x) * side >= 0, (b.X - x) * side >= 0);
            if (isIn)
                part.Add(a);
            // One end is inside and the other outside, so their X differ and the division can't be
            // by zero.
            if (isIn != goesIn)
                part.Add(new(x, a.Y + ((b.Y - a.Y) * ((x - a.X) / (b.X - a.X)))));
        }
        return part;
    }

    /// <summary>Cuts the area into pieces with level upper and lower edges, which meet without a gap.</summary>
    private void AddColumn(List<List<Vector2>> lines, bool isEvenOdd, Color color)
    {
        // Level edges are left out, since slopes bound a piece sideways and levels bound it above
        // and below.
        var edges = new List<Slope>();
        foreach (var line in lines)
            for (var i = 0; i < line.Count; i++)
                if (line[i] is var a && line[(i + 1) % line.Count] is var b && a.Y != b.Y)
                    edges.Add(a.Y < b.Y ? new(a, b, 1) : new(b, a, -1));
        edges.Sort(static (a, b) => a.Low.Y.CompareTo(b.Low.Y));
        // Between two neighbouring levels no edge starts or ends, so the active ones stay the same
        // there.
        var levels = edges.SelectMany(static it => (float[])[it.Low.Y, it.High.Y]).Distinct().Order().ToArray();

        var (active, open, next) = (new List<Slope>(), new List<(Slope Left, Slope Right, float From)>(), 0);
        for (var level = 0; level + 1 < levels.Length; level++)
        {
            var (y, middle) = (levels[level], (levels[level] + levels[level + 1]) / 2);
            active.RemoveAll(it => it.High.Y <= y);
            for (; next < edges.Count && edges[next].Low.Y <= y; next++)
                active.Add(edges[next]);
            // Compared halfway up, because edges that meet at a level have the same X there and
            // would have no order.
            active.Sort((a, b) => a.At(middle).CompareTo(b.At(middle)));

            // A piece goes on as long as it has the same neighbours.
            var (kept, winding) = (new List<(Slope Left, Slope Right, float From)>(), 0);
            for (var i = 0; i + 1 < active.Count; i++)
            {
                winding += active[i].Direction;
                // Gap i lies between edges i and i + 1. For two nested squares with directions 1,
                // 1, -1, -1 the winding is 1, 2, 1 and all is filled; even-odd leaves out gap 1,
                // which makes a hole.
                if (isEvenOdd ? i % 2 != 0 : winding == 0)
                    continue;
                var (left, right) = (active[i], active[i + 1]);
                // Slope is a record, so edges are compared by their values.
                var before = open.FindIndex(it => it.Left == left && it.Right == right);
                kept.Add((left, right, before < 0 ? y : open[before].From));
                if (before >= 0)
                    open.RemoveAt(before);
            }
            // Pieces that go on were taken out of the open ones above and keep their old start;
            // what is left ends at this level.
            Close(y);
            open = kept;
        }
        // The loop closes pieces only at the lower level of each step, so those that reach the top
        // remain.
        if (levels.Length > 0)
            Close(levels[^1]);

        void Close(float y)
        {
            foreach (var (left, right, from) in open)
            {
                var first = _places.Count;
                Add(new(left.At(from), from), default, color);
                Add(new(left.At(y), y), default, color);
                Add(new(right.At(from), from), default, color);
                Add(new(right.At(y), y), default, color);
                AddQuad(first, 0, 1, 2, 3);
            }
        }
    }

    /// <param name="pixels">Width that is the same at any zoom.</param>
    /// <param name="width">Width that grows with the drawing.</param>
    private void AddLine(List<Vector2> line, bool isClosed, Color color, float pixels, float width)
    {
        // A closed line has one more stretch, from its last point back to the first.
        for (var i = 0; i < line.Count - (isClosed ? 0 : 1); i++)
        {
            var (a, b) = (line[i], line[(i + 1) % line.Count]);
            // What is cut at the edges of the map goes on at the other one.
            if (a == b || (a.X == b.X && a.X is <= 0 or >= 1) || (a.Y == b.Y && a.Y is <= 0 or >= 1))
                continue;
            var along = Vector2.Normalize(b - a);
            var side = new Vector2(-along.Y, along.X);
            // Keeps the hue and drops only the alpha, so that the rim fades without turning dark.
            var (first, clear) = (_places.Count, color with { A = 0 });
            foreach (var (sign, isRim) in ((int, bool)[])[(-1, true), (-1, false), (1, false), (1, true)])
            {
                // For 3 pixels the core is shifted by 1 and the rim by 2 to each side, so the
                // colour fades over one pixel around the nominal edge. A width in units of the
                // drawing moves the place itself instead.
                var (aside, shift) = (side * (sign * width / 2), side * (sign * Math.Max(0, (pixels / 2) + (isRim ? 0.5f : -0.5f))));
                Add(a + aside, shift, isRim ? clear : color);
                Add(b + aside, shift, isRim ? clear : color);
            }
            // Four pairs of vertices lie across the line and make three strips: fading, full and
            // fading.
            for (var strip = 0; strip < 6; strip += 2)
                AddQuad(first, strip, strip + 1, strip + 2, strip + 3);
        }
    }

    private static IEnumerable<List<Vector2>> Dashed(List<Vector2> line, bool isClosed, float[] dashes, float scale)
    {
        // An even index draws and an odd one is a gap. The index isn't wrapped, so with an odd
        // number of dashes the roles swap at each round. The dashes mustn't be empty.
        var (index, left, piece) = (0, dashes[0] * scale, new List<Vector2>());
        for (var i = 0; i < line.Count - (isClosed ? 0 : 1); i++)
        {
            var (a, b) = (line[i], line[(i + 1) % line.Count]);
            if (piece.Count == 0)
                piece.Add(a);
            // Dashes of 3 and 2 on a stretch of 10 draw 0 to 3 and 5 to 8.
            for (var length = Vector2.Distance(a, b); length > left; length = Vector2.Distance(a, b))
            {
                a = Vector2.Lerp(a, b, left / length);
                piece.Add(a);
                if (index % 2 == 0)
                    yield return piece;
                // A new list, since the caller may still hold the one handed out.
                piece = [a];
                index++;
                // One that is too short for a drawing of this size would never end.
                left = Math.Max(dashes[index % dashes.Length] * scale, 1e-4f);
            }
            // The rest of the dash or gap carries on round the corner into the next stretch.
            left -= Vector2.Distance(a, b);
            piece.Add(b);
        }
        // The end of the line may cut the last dash short; a single point would draw nothing.
        if (index % 2 == 0 && piece.Count > 1)
            yield return piece;
    }

    private void Add(Vector2 place, Vector2 shift, Color color)
    {
        _places.Add(new(place, 0));
        _shifts.Add(new(shift, 0));
        _colors.Add(color);
    }

    /// <summary>
    /// Expects the corners as two pairs, a with b and c with d; the triangles share the side from b
    /// to c.
    /// </summary>
    private void AddQuad(int first, int a, int b, int c, int d) => _triangles.AddRange([first + a, first + b, first + c, first + c, first + b, first + d]);

    /// <summary>An edge of an area, upwards. The direction is that in which it was drawn.</summary>
    private sealed record Slope(Vector2 Low, Vector2 High, int Direction)
    {
        /// <summary>
        /// At and beyond its ends it gives their exact X, so that pieces which meet there leave no
        /// gap through rounding.
        /// </summary>
        public float At(float y) => y <= Low.Y ? Low.X : y >= High.Y ? High.X : Low.X + ((High.X - Low.X) * ((y - Low.Y) / (High.Y - Low.Y)));
    }
}
