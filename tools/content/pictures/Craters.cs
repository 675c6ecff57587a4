/*
 * Collects craters, rays and halos as changes to rows of a square picture of the whole globe, then
 * carries them out in parallel. Add, AddRays and Scatter only queue work through Around; Dig does
 * it, and Brightness and Rays show its results, so they belong after Dig. A change writes only to
 * pixels of the row it is called for, which lets rows run side by side without locks.
 */
using System.Numerics;

namespace Ostrel.Content;

/// <summary>Heights of a cratered ground, and how much brighter fresh ejecta make it.</summary>
internal sealed class Craters
{
    private readonly int _size;
    /// <summary>
    /// Row by row from the south, each from 180 degrees west. Heights of overlapping craters add
    /// up, while rays keep the strongest value.
    /// </summary>
    private readonly float[] _heights;
    private readonly float[] _rays;
    private readonly Noise _noise;

    // What is still to be done to each row, in its order.
    private readonly List<(int First, int Last, Action<int> Change)> _changes = [];

    public Craters(int size, int seed)
    {
        (_size, _noise) = (size, new Noise(seed));
        (_heights, _rays) = (new float[size * size], new float[size * size]);
    }

    /// <param name="radius">In degrees on the globe.</param>
    /// <param name="freshness">0 for a worn rim, 1 for a sharp one.</param>
    public void Add(float latitude, float longitude, float radius, float freshness)
    {
        // Depth grows with the root of the radius: four times as wide is only twice as deep.
        var depth = MathF.Sqrt(radius) * (0.4f + (0.6f * freshness));
        // At 1.9 radii the rim has faded to under a thousandth, noise aside, so the cut leaves no
        // visible edge.
        Around(latitude, longitude, radius * 1.9f, (i, spot, distance) =>
        {
            // No rim is a perfect circle.
            var d = distance / radius * (1 + (0.13f * _noise.At(spot.Direction * (60 / radius))));
            // Flat at -0.55 out to about 0.67 of the radius, then a bowl rising to 0 at the rim.
            var floor = d < 1 ? MathF.Max((d * d) - 1, -0.55f) : 0;
            var rim = MathF.Exp(-MathEx.Square((d - 1) / (d < 1 ? 0.16f : 0.34f)));
            var peak = radius > 0.7f ? 0.35f * MathF.Exp(-MathEx.Square(d / 0.13f)) : 0;
            _heights[i] += depth * (floor + (0.5f * rim) + peak);
        });
    }

    /// <summary>Bright streaks in all directions.</summary>
    public void AddRays(float latitude, float longitude, float radius, float length, float strength)
    {
        var middle = Spot.Of(latitude, longitude).Direction;
        // The middle must not lie on the Z axis, where this product is zero and gives no
        // direction.
        var east = Vector3.Normalize(Vector3.Cross(Vector3.UnitZ, middle));
        var north = Vector3.Cross(middle, east);
        Around(latitude, longitude, length, (i, spot, distance) =>
        {
            var (x, y) = (Vector3.Dot(spot.Direction, east), Vector3.Dot(spot.Direction, north));
            // The tiny offset keeps the very middle from normalizing a zero vector.
            var direction = Vector3.Normalize(new Vector3(x, y, 0) + new Vector3(1e-6f, 0, 0));
            // Noise taken by direction alone stays the same outwards, which makes streaks; the
            // shift by the middle gives each crater its own pattern.
            var ray = _noise.Fractal((direction * 5.5f) + middle * 40, 3, 0.7f);
            var patchy = 0.65f + (0.5f * _noise.Fractal(spot.Direction * 26, 4));
            var near = MathF.Exp(-distance / (radius * 2.4f));
            var far = MathF.Pow(Math.Max(0, 1 - (distance / length)), 1.6f);
            _rays[i] = Math.Max(_rays[i], strength * Math.Min(1, near + (far * patchy * MathEx.Smooth(0.05f, 0.5f, ray))));
        });
    }

    /// <summary>Bright dust round a young crater.</summary>
    private void AddHalo(float latitude, float longitude, float radius, float strength) => Around(latitude, longitude, radius * 4, (i, spot, distance) =>
    {
        var d = distance / radius;
        var dust = MathF.Exp(-d * 1.1f) * (0.8f + (0.6f * _noise.At(spot.Direction * (70 / radius)))) * 1.3f;
        _rays[i] = Math.Max(_rays[i], Math.Clamp(strength * dust, 0, 1));
    });

    /// <summary>So many in each size as on an old ground: half as large, four times as many.</summary>
    public void Scatter(int count, float smallest, float largest, int seed, Func<Spot, float>? share = null)
    {
        var chance = new Random(seed);
        var craters = new (Spot Spot, float Radius, float Fresh)[count];
        for (var i = 0; i < count; i++)
        {
            // The arcsine spreads craters evenly by area instead of crowding them at the poles.
            var latitude = MathF.Asin((chance.NextSingle() * 2) - 1) * 180 / MathF.PI;
            // A draw of 0 gives the smallest radius, and one near 1 approaches the largest. From 1
            // to 4 degrees, a draw of 0.8 gives 1 / sqrt(1 - 0.75) = 2, so four in five stay below
            // 2.
            var radius = smallest / MathF.Sqrt(1 - (chance.NextSingle() * (1 - MathEx.Square(smallest / largest))));
            craters[i] = (Spot.Of(latitude, (chance.NextSingle() * 360) - 180), radius, chance.NextSingle());
            if (share != null && chance.NextSingle() > share(craters[i].Spot))
                craters[i].Radius = 0;
        }

        foreach (var (spot, radius, fresh) in craters)
        {
            if (radius > 0)
                Add(spot.Latitude, spot.Longitude, radius, fresh);
            // Halo strength climbs from 0.25 at freshness 0.85 to 0.85 at 1, steeply only towards
            // the end.
            if (radius > 0 && fresh > 0.85f)
                AddHalo(spot.Latitude, spot.Longitude, radius, 0.25f + (0.6f * MathF.Pow((fresh - 0.85f) / 0.15f, 3)));
        }
    }

    /// <summary>Digs all that was added. Each row is done by itself, so that no crater waits for another one.</summary>
    public void Dig()
    {
        Parallel.For(0, _size, y =>
        {
            foreach (var (first, last, change) in _changes)
                if (y >= first && y <= last)
                    change(y);
        });
        // Without this a second call would add the same heights again.
        _changes.Clear();
    }

    /// <summary>How bright the ground is at a pixel, 1 on average: slopes towards the west catch a little more light.</summary>
    public float Brightness(int x, int y, float relief)
    {
        var row = y * _size;
        // Ground rising eastwards faces west and comes out brighter. Neighbours wrap round the
        // date line.
        var slope = _heights[row + ((x + 1) % _size)] - _heights[row + ((x + _size - 1) % _size)];
        var cos = MathF.Max(0.1f, MathF.Cos((((y + 0.5f) / _size) - 0.5f) * MathF.PI));
        // Scaling by size evens out finer pixels, whose steps are smaller, and the cosine does so
        // for the narrower pixels near the poles.
        return Math.Clamp(1 + (relief * slope * _size / 2048f / cos) + (0.08f * _heights[row + x] * relief), 0.55f, 1.5f);
    }

    public float Rays(int x, int y) => _rays[(y * _size) + x];

    private void Around(float latitude, float longitude, float radius, Action<int, Spot, float> change)
    {
        var middle = Spot.Of(latitude, longitude).Direction;
        // Capped at 180 degrees, beyond which the cosine would rise again and shrink the circle.
        var limit = MathF.Cos(Math.Min(radius, 180) * MathF.PI / 180);
        // With 2048 rows, radius 10 at the equator covers rows 910 to 1138, one spare at the top;
        // the exact test comes per pixel.
        var first = Math.Max(0, (int)((latitude - radius + 90) / 180 * _size));
        var last = Math.Min(_size - 1, (int)((latitude + radius + 90) / 180 * _size) + 1);
        _changes.Add((first, last, Change));

        void Change(int y)
        {
            var rowLatitude = (((y + 0.5f) / _size) - 0.5f) * 180;
            var cos = MathF.Cos(rowLatitude * MathF.PI / 180);
            // Degrees of longitude shrink towards the poles: radius 2 at latitude 60 needs 2 / 0.5
            // * 1.15 = 4.6 degrees to each side. Close to a pole the circle may cross any
            // longitude, so the whole row is searched.
            var widest = MathF.Abs(rowLatitude) + radius > 88 ? 180 : Math.Min(180, radius / cos * 1.15f);
            var (from, to) = ((int)((longitude - widest + 180) / 360 * _size), (int)((longitude + widest + 180) / 360 * _size));
            // A whole row goes without the extra column, which could be the first one over again
            // and add its height twice.
            for (var column = from; column < to + (widest < 180 ? 1 : 0); column++)
            {
                var x = ((column % _size) + _size) % _size;
                var spot = Spot.Of(rowLatitude, (((x + 0.5f) / _size) - 0.5f) * 360);
                var near = Vector3.Dot(spot.Direction, middle);
                // Rounding can push the product just above 1, where Acos would give NaN.
                if (near > limit)
                    change((y * _size) + x, spot, MathF.Acos(Math.Min(1, near)) * 180 / MathF.PI);
            }
        }
    }
}
