using System.Numerics;

namespace Ostrel.Content;

/// <summary>The ground of the Moon as slopes: broad forms from a photographed relief, and on them the craters and
/// mountains, which it only hints at.</summary>
/// <remarks>These are stamped where they are, on one face at a time, so that fine slopes cost little.</remarks>
internal sealed class MoonRelief
{
    public const float RadiusKm = (float)AstroConstants.MoonRadiusKM;

    /// <summary>How far the photographed relief spreads a point, in km.</summary>
    public const float Blur = 7;

    // Of its whole range of grey, in km.
    private const float HeightsKm = 20;

    /// <summary>Between the points of the photographed relief lies rougher ground than it tells of.</summary>
    public const float Rougher = 1.2f;

    // Points of the broad forms on each face: as fine as they are.
    private const int BroadLevel = 1;
    private const int Band = 32;

    private readonly int _width, _height;
    private readonly float[] _heights;
    private readonly Landform[] _landforms;

    /// <param name="light">Of the map at a place, 0 to 255.</param>
    public MoonRelief(StepFiles files, Func<Vector3, float> light)
    {
        var path = Path.Combine(MoonMap.Folder(files), "lunar_bumpmap.jpg");
        using var map = Texture.Decode(File.ReadAllBytes(path)) ?? throw new StepException($"{path} can't be read");
        (_width, _height, _heights) = (map.Width, map.Height, new float[map.Width * map.Height]);
        for (var i = 0; i < _heights.Length; i++)
            _heights[i] = map.Pixels()[i * 4] * (HeightsKm / 255);
        _landforms = [.. new MoonCraters(files, light, at => Broad(at).Height).All, .. new MoonMountains(files, at => Broad(at).Height).All];
    }

    /// <summary>The ground of a face at a level.</summary>
    public FaceSlopes Face(CubeFace face, int level)
    {
        var size = FacePicture.SizeOf(level);
        var broadSize = FacePicture.SizeOf(BroadLevel);
        var broad = new Vector4[broadSize * broadSize];
        Parallel.For(0, broad.Length, i =>
        {
            var (height, slope) = Broad(face.Direction((2f * (i % broadSize) / (broadSize - 1)) - 1, (2f * (i / broadSize) / (broadSize - 1)) - 1));
            broad[i] = new(slope, height * Rougher);
        });

        // A point more on each side, or the outermost slopes would differ from those of the next face.
        var (wide, step) = (size + 2, 2f / (size - 1));
        var heights = new float[wide * wide];
        var near = _landforms.Where(form => Vector3.Dot(form.Middle, face.Middle) > 0.3f).Select(form => new Stamp(form, face, step, wide)).ToArray();
        Parallel.For(0, (wide + Band - 1) / Band, band =>
        {
            foreach (ref readonly var stamp in near.AsSpan())
                stamp.Press(heights, wide, band * Band, Math.Min((band + 1) * Band, wide));
        });

        var slopes = new FaceSlopes(level);
        Parallel.For(0, size, row =>
        {
            var v = (row * step) - 1;
            var (broadRow, up) = Split(row, size, broadSize);
            for (var column = 0; column < size; column++)
            {
                var u = (column * step) - 1;
                var at = ((row + 1) * wide) + column + 1;
                var (across, along) = ((heights[at + 1] - heights[at - 1]) / (2 * step), (heights[at + wide] - heights[at - wide]) / (2 * step));
                var (broadColumn, right) = Split(column, size, broadSize);
                var from = (broadRow * broadSize) + broadColumn;
                var ground = Vector4.Lerp(Vector4.Lerp(broad[from], broad[from + 1], right),
                    Vector4.Lerp(broad[from + broadSize], broad[from + broadSize + 1], right), up);
                slopes.Heights[(row * size) + column] = ground.W + (heights[at] * RadiusKm);

                // The heights depend on the direction alone, so their slope has no part along it.
                var far = MathF.Sqrt(1 + (u * u) + (v * v));
                var slope = ground.AsVector3() + (((face.Across * across) + (face.Up * along) - (face.Middle * ((u * across) + (v * along)))) * far);
                var d = (face.Middle + (face.Across * u) + (face.Up * v)) / far;
                var c = MathF.Max(MathF.Sqrt((d.X * d.X) + (d.Y * d.Y)), 1e-4f);
                slopes.Values[(row * size) + column] = new Vector2(
                    (slope.X * d.Y) - (slope.Y * d.X), (((slope.X * d.X) + (slope.Y * d.Y)) * d.Z) - (slope.Z * c * c)) / c;
            }
        });
        return slopes;
    }

    private static (int From, float On) Split(int i, int size, int broadSize)
    {
        var at = i * (broadSize - 1f) / (size - 1);
        var from = Math.Min((int)at, broadSize - 2);
        return (from, at - from);
    }

    /// <summary>The photographed relief: in km, and how it rises in space.</summary>
    /// <remarks>
    /// A terminator shows every kink of the ground. So the heights are the knots of a smooth surface, which is finer than they are,
    /// and its slopes change without a step.
    /// </remarks>
    private (float Height, Vector3 Slope) Broad(Vector3 direction)
    {
        var (x, y) = ((((MathF.Atan2(direction.Y, direction.X) / MathF.Tau) + 0.5f) * _width) - 0.5f,
            (((MathF.Asin(Math.Clamp(direction.Z, -1, 1)) / MathF.PI) + 0.5f) * _height) - 0.5f);
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var ((across, rising), (up, climbing)) = (Spline(x - column), Spline(y - row));
        var (height, east, north) = (0f, 0f, 0f);
        for (var j = 0; j < 4; j++)
        {
            for (var i = 0; i < 4; i++)
            {
                var knot = _heights[(Math.Clamp(row + j - 1, 0, _height - 1) * _width) + ((column + i - 1 + _width) % _width)];
                height += knot * across[i] * up[j];
                east += knot * rising[i] * up[j];
                north += knot * across[i] * climbing[j];
            }
        }

        var wide = MathF.Max(0.05f, MathF.Sqrt((direction.X * direction.X) + (direction.Y * direction.Y)));
        var (eastwards, northwards) = Landform.Axes(direction);
        return (height, ((eastwards * (east * _width / MathF.Tau / wide)) + (northwards * (north * _height / MathF.PI))) * (Rougher / RadiusKm));
    }

    /// <summary>How much each of four neighbours counts between the middle two, and how fast that changes.</summary>
    private static (Vector4 Weights, Vector4 Changes) Spline(float t)
    {
        var (rest, t2, t3) = (1 - t, t * t, t * t * t);
        return (new Vector4(rest * rest * rest, (3 * t3) - (6 * t2) + 4, (-3 * t3) + (3 * t2) + (3 * t) + 1, t3) / 6,
            new Vector4(-rest * rest, (3 * t2) - (4 * t), (-3 * t2) + (2 * t) + 1, t2) / 2);
    }

    /// <summary>A landform on one face: where it lies there, and how the face's points look from its middle.</summary>
    private readonly struct Stamp
    {
        private readonly Landform _form;
        private readonly int _left, _right, _low, _high;

        // East, north and towards the middle of the landform: at the first point of the face, and for each column and row.
        private readonly Vector3 _first, _column, _row;

        public Stamp(Landform form, CubeFace face, float step, int wide)
        {
            _form = form;
            var (east, north) = Landform.Axes(form.Middle);
            _column = Seen(face.Across) * step;
            _row = Seen(face.Up) * step;
            _first = Seen(face.Middle - ((face.Across + face.Up) * (1 + step)));
            var depth = Vector3.Dot(form.Middle, face.Middle);
            var (x, y) = (Vector3.Dot(form.Middle, face.Across) / depth, Vector3.Dot(form.Middle, face.Up) / depth);

            // The farther from the middle of the face, the larger things are on it.
            var reach = form.Radius * LandformProfile.Reach * 1.1f;
            reach *= (1 + (x * x) + (y * y)) / Math.Max(0.3f, 1 - (reach * MathF.Sqrt((x * x) + (y * y))));
            (_left, _right) = (Math.Max(Point(x - reach), 0), Math.Min(Point(x + reach) + 1, wide - 1));
            (_low, _high) = (Math.Max(Point(y - reach), 0), Math.Min(Point(y + reach) + 1, wide - 1));

            Vector3 Seen(Vector3 axis) => new(Vector3.Dot(axis, east), Vector3.Dot(axis, north), Vector3.Dot(axis, form.Middle));
            int Point(float place) => (int)MathF.Floor((Math.Clamp(place, -9, 9) + 1) / step) + 1;
        }

        /// <summary>Adds it to the heights of some rows.</summary>
        public void Press(float[] heights, int wide, int from, int to)
        {
            var (radius, bend, profile) = (_form.Radius, _form.Bend, _form.Profile);
            var most = radius * radius * (LandformProfile.Reach * LandformProfile.Reach);
            for (var row = Math.Max(from, _low); row < Math.Min(to, _high + 1); row++)
            {
                for (var column = _left; column <= _right; column++)
                {
                    var place = _first + (_column * column) + (_row * row);
                    if (place.Z <= 0)
                        continue;
                    var (x, y) = (place.X / place.Z, place.Y / place.Z);
                    var square = (x * x) + (y * y);
                    if (square >= most)
                        continue;

                    // None is a perfect circle.
                    var away = MathF.Sqrt(square) + 1e-9f;
                    var (cos, sin) = (x / away, y / away);
                    var (cos2, sin2) = ((cos * cos) - (sin * sin), 2 * cos * sin);
                    var stray = (bend.X * cos2) + (bend.Y * sin2) + (bend.Z * ((cos2 * cos) - (sin2 * sin))) + (bend.W * ((cos2 * cos2) - (sin2 * sin2)));
                    var r = away / radius * (1 + stray);
                    if (r < LandformProfile.Reach)
                        heights[(row * wide) + column] += profile.At(r) / RadiusKm;
                }
            }
        }
    }
}
