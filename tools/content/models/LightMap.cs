using System.Numerics;

namespace Ostrel.Content;

/// <summary>Light over a square from -1 to 1, which is scattered in points: more of them where it is bright, and evenly.</summary>
internal sealed class LightMap
{
    private const int Size = 384;

    /// <summary>Of a pixel, in those of the window.</summary>
    private const float Area = 4 * PointCloud.Pixels * PointCloud.Pixels / (Size * Size);

    private readonly Vector3[] _light = new Vector3[Size * Size];

    public LightMap(Func<Vector2, Vector3> light) => Parallel.For(0, Size, row =>
    {
        for (var column = 0; column < Size; column++)
            _light[(row * Size) + column] = light(PlaceOf(column + 0.5f, row + 0.5f));
    });

    /// <summary>At the middle of the pixel that holds the place.</summary>
    public Vector3 this[Vector2 place] => _light[((int)((place.Y + 1) * Size / 2) * Size) + (int)((place.X + 1) * Size / 2)];

    /// <summary>The mean on a circle.</summary>
    public float Around(float radius) => Enumerable.Range(0, 360).Average(turn =>
        Strength(this[radius * new Vector2(MathF.Cos(float.DegreesToRadians(turn)), MathF.Sin(float.DegreesToRadians(turn)))]));

    /// <summary>Gathers the light in the knots of a net, between which large points leave no gaps.</summary>
    /// <param name="knots">Along the map.</param>
    /// <param name="add">Takes a place, its colour with 1 as the brightest channel, and its light for a model of radius 1.</param>
    public void Gather(int knots, Action<Vector2, Vector3, float> add)
    {
        var step = (float)Size / knots;
        var sums = new Dictionary<(int Row, int Column), Vector3>();
        for (var i = 0; i < _light.Length; i++)
        {
            var row = (int)(i / Size / step);
            var knot = (row, (int)MathF.Floor((i % Size / step) - (0.5f * (row % 2))));
            sums[knot] = sums.GetValueOrDefault(knot) + _light[i];
        }
        foreach (var ((row, column), light) in sums)
            if (Strength(light) > 0)
                add(PlaceOf((column + 0.5f + (0.5f * (row % 2))) * step, (row + 0.5f) * step), light / Strength(light), Strength(light) * Area);
    }

    /// <param name="count">How many points.</param>
    /// <param name="evenness">With 1 each point has the same light, with less faint parts get more points than their share, each of which is weaker.</param>
    /// <param name="random">Their places within the pixels.</param>
    /// <param name="add">Takes a place, its colour with 1 as the brightest channel, and its light for a model of radius 1.</param>
    public void Scatter(int count, float evenness, Random random, Action<Vector2, Vector3, float> add)
    {
        // Along this line neighbours on the map are neighbours, so that even steps on it are even steps on the map.
        var order = Enumerable.Range(0, Size * Size).Select(i => (Code: Interleave(i % Size) | (Interleave(i / Size) << 1), Pixel: i))
            .OrderBy(item => item.Code).Select(item => item.Pixel).ToArray();
        var step = order.Sum(pixel => (double)MathF.Pow(Strength(_light[pixel]), evenness)) / count;
        var (passed, next) = (0.0, step / 2);
        foreach (var pixel in order)
        {
            var strength = Strength(_light[pixel]);
            if (strength <= 0)
                continue;
            var weight = MathF.Pow(strength, evenness);
            for (passed += weight; next < passed; next += step)
                add(PlaceOf((pixel % Size) + random.NextSingle(), (pixel / Size) + random.NextSingle()),
                    _light[pixel] / strength, (float)(strength / weight * step) * Area);
        }
    }

    private static Vector2 PlaceOf(float column, float row) => new((column * 2 / Size) - 1, (row * 2 / Size) - 1);
    private static float Strength(Vector3 light) => Math.Max(Math.Max(light.X, light.Y), light.Z);

    private static int Interleave(int value)
    {
        var code = 0;
        for (var bit = 0; 1 << bit <= Size; bit++)
            code |= ((value >> bit) & 1) << (2 * bit);
        return code;
    }
}
