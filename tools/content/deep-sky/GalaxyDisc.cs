using System.Numerics;

namespace Ostrel.Content;

/// <summary>A galaxy in space: a thin disc with arms, dust and young clusters, and a ball of old stars. It can be looked at from any side.</summary>
/// <remarks>The disc's radius is 1.</remarks>
internal sealed class GalaxyDisc
{
    private const int Steps = 48;
    private const float StarHeight = 0.022f, DustHeight = 0.011f, Thickness = 8 * StarHeight;

    // The cosine of the tilt from which on it isn't seen on its edge.
    private const float Thin = 0.2f;

    // Of the ball: how much shorter it is across the disc, squared, and how fast its light gets less.
    private const float Flatness = 1.9f, BallFades = 0.75f;
    private const int BallSteps = 20;

    private static readonly Vector3 _old = new(1, 0.83f, 0.6f), _young = new(0.55f, 0.72f, 1), _hydrogen = new(1, 0.3f, 0.42f);

    /// <summary>Dust takes more of the blue light.</summary>
    private static readonly Vector3 _taken = new(1, 1.35f, 1.8f);

    private static readonly float[] _ball = MakeBall();

    private readonly int _size;
    private readonly Vector3[] _light;
    private readonly float[] _dust;
    private readonly GalaxyKind _kind;
    private readonly Noise _noise;
    private readonly int _side;
    private readonly float _start;

    /// <param name="kind">How it is built.</param>
    /// <param name="seed">Of its arms.</param>
    /// <param name="size">Of its map, in pixels.</param>
    public GalaxyDisc(GalaxyKind kind, int seed, int size = 512)
    {
        (_size, _light, _dust) = (size, new Vector3[size * size], new float[size * size]);
        (_kind, _noise, _side, _start) = (kind, new Noise(seed), seed % 2 == 0 ? 1 : -1, seed % 628 / 100f);
        for (var i = 0; i < _light.Length; i++)
            (_light[i], _dust[i]) = At(new(((i % _size) + 0.5f) * 2 / _size - 1, ((i / _size) + 0.5f) * 2 / _size - 1));
        AddClusters(new Random(seed));
    }

    /// <summary>The light that comes from a place of the sky.</summary>
    /// <param name="place">Along and across the disc as it is seen.</param>
    /// <param name="sin">Of the tilt: 1 shows the edge.</param>
    /// <param name="cos">Of the tilt.</param>
    public Vector3 Seen(Vector2 place, float sin, float cos)
    {
        var ball = Ball(place, sin, cos);
        return Math.Abs(place.Y) > cos + Thickness ? ball : cos < Thin ? Along(place, sin, cos) : Across(place, ball, sin, cos);
    }

    /// <summary>Unless it is seen on its edge, a disc is as thin as paper, and the sight meets it at one place.</summary>
    private Vector3 Across(Vector2 place, Vector3 ball, float sin, float cos)
    {
        var (stars, dust) = Of(place.X, place.Y / cos);
        var left = Exp(-_taken * (dust / cos));

        // On the near side most of the ball lies behind the disc, on the far side before it.
        var behind = 0.5f + (0.5f * MathF.Tanh(place.Y * sin / (cos * 1.5f * _kind.BulgeSize)));

        // So do most stars of the disc, which is thicker than its dust: dark lanes are seen on the near side.
        var before = 0.7f * (1 - behind);
        return (stars / cos * (new Vector3(before) + ((1 - before) * left))) + (ball * (new Vector3(1 - behind) + (behind * left)));
    }

    /// <summary>On its edge, where all lies behind each other.</summary>
    private Vector3 Along(Vector2 place, float sin, float cos)
    {
        // Most steps are made where the sight goes through the disc.
        var middle = Math.Clamp(-place.Y * sin / Math.Max(cos, 0.01f), -1, 1);
        var reach = 1.1f + Math.Abs(middle);
        var (sum, left, before) = (Vector3.Zero, Vector3.One, Away(0));
        for (var i = 1; i <= Steps; i++)
        {
            var next = Away(i);
            var (depth, length) = (middle + ((before + next) / 2), next - before);
            before = next;
            var (y, z) = ((place.Y * cos) - (depth * sin), (place.Y * sin) + (depth * cos));
            var height = Math.Abs(z);
            var r = MathF.Sqrt((place.X * place.X) + (y * y) + (z * z * Flatness)) / _kind.BulgeSize;
            var light = _old * (_kind.Bulge * MathF.Exp(-MathF.Pow(r, BallFades)) / (2 * _kind.BulgeSize));
            if (height < Thickness)
            {
                var (stars, dust) = Of(place.X, y);
                light += stars * (MathF.Exp(-height / StarHeight) / (2 * StarHeight));
                sum += left * light * length;
                left *= Exp(-_taken * (dust * MathF.Exp(-height / DustHeight) / (2 * DustHeight) * length));
            }
            else
                sum += left * light * length;
        }
        return sum;

        float Away(int step) => ((2f * step / Steps) - 1) is var share ? reach * share * (0.12f + (0.88f * share * share)) : 0;
    }

    /// <summary>The ball of old stars alone. Its layers are alike, so that its light depends on one radius.</summary>
    private Vector3 Ball(Vector2 place, float sin, float cos)
    {
        var depth = (sin * sin) + (Flatness * cos * cos);
        var r = MathF.Sqrt((place.X * place.X) + (place.Y * place.Y * Flatness / depth)) / _kind.BulgeSize * BallSteps;
        return (int)r is var i && i >= _ball.Length - 1 ? default : _old * (_kind.Bulge / (2 * MathF.Sqrt(depth)) * float.Lerp(_ball[i], _ball[i + 1], r - i));
    }

    /// <summary>The light on the way through the ball, by how far from its middle the sight passes.</summary>
    private static float[] MakeBall()
    {
        var ball = new float[40 * BallSteps];
        for (var i = 0; i < ball.Length; i++)
            for (var (depth, step) = (0f, 0.01f); depth < 40; depth += step, step *= 1.04f)
                ball[i] += 2 * step * MathF.Exp(-MathF.Pow(new Vector2(i / (float)BallSteps, depth + (step / 2)).Length(), BallFades));
        return ball;
    }

    /// <summary>The stars and the dust over a place of the disc.</summary>
    private (Vector3 Light, float Dust) Of(float placeX, float placeY)
    {
        var (x, y) = (((placeX + 1) * _size / 2) - 0.5f, ((placeY + 1) * _size / 2) - 0.5f);
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        if (column < 0 || row < 0 || column >= _size - 1 || row >= _size - 1)
            return default;
        var (i, right, up) = ((row * _size) + column, x - column, y - row);
        var stars = Vector3.Lerp(Vector3.Lerp(_light[i], _light[i + 1], right), Vector3.Lerp(_light[i + _size], _light[i + _size + 1], right), up);
        var dust = float.Lerp(float.Lerp(_dust[i], _dust[i + 1], right), float.Lerp(_dust[i + _size], _dust[i + _size + 1], right), up);
        return (stars, dust);
    }

    /// <summary>Stars and dust over a place of the disc, as seen from above.</summary>
    private (Vector3 Light, float Dust) At(Vector2 place)
    {
        var r = place.Length();
        if (r >= 1)
            return default;
        var arms = Arms(place, r, out var winding, out var behind);

        // Along the arms all structures are drawn out.
        var wound = new Vector3(MathF.Cos(winding) * 3.2f, MathF.Sin(winding) * 3.2f, MathF.Log(r + 0.03f) * 2.4f);
        var clouds = (0.65f * _noise.Fractal(wound, 5, 0.6f)) + (0.6f * _noise.Fractal(new(place * 9, 5), 4, 0.65f));
        var threads = (0.6f * _noise.Ridges((wound * 1.7f) + new Vector3(0, 0, 31), 5)) + (0.45f * _noise.Ridges(new(place * 6, 21), 5));
        var edge = Math.Clamp((1 - r) * 4, 0, 1);
        edge *= edge * (3 - (2 * edge));

        var smooth = 0.75f * MathF.Exp(-r / 0.3f);
        var blue = _kind.Young * MathF.Exp(-r / 0.5f) * Math.Clamp((r * 7) - 0.4f, 0, 1) * arms * (0.75f + (0.8f * clouds));
        var light = (Vector3.Lerp(_old, _young, Math.Clamp((r - 0.1f) * 1.1f, 0, 0.75f)) * smooth) + (_young * Math.Max(blue, 0));
        if (_kind.Bar > 0)
        {
            var (sin, cos) = MathF.SinCos(_start * _side);
            var (along, across) = ((place.X * cos) + (place.Y * sin), (place.Y * cos) - (place.X * sin));
            light += _old * (0.8f * MathF.Exp(-MathF.Pow(along / _kind.Bar, 4) - MathF.Pow(across / (0.22f * _kind.Bar), 2)));
        }
        var dust = _kind.Dust * Math.Clamp((r * 9) - 0.3f, 0, 1) * MathF.Exp(-r / 0.5f)
            * ((1.5f * behind * (0.35f + threads)) + (1.1f * threads * threads * (0.3f + arms)));
        dust += _kind.Ring * MathF.Exp(-MathF.Pow((r - 0.74f) / 0.1f, 2)) * (0.6f + (0.8f * threads));
        return (light * (edge * Math.Max(1 + (0.35f * clouds), 0.2f)), dust * edge);
    }

    /// <summary>How much of an arm is at a place, 0 to 1.</summary>
    /// <param name="winding">The same all along an arm.</param>
    /// <param name="behind">The same for the lane on the arm's inner side.</param>
    private float Arms(Vector2 place, float r, out float winding, out float behind)
    {
        var start = Math.Max(_kind.Bar, 0.05f);
        winding = (_side * MathF.Atan2(place.Y, place.X)) - _start - (MathF.Log(Math.Max(r, start) / start) / MathF.Tan(_kind.Pitch));
        var torn = _noise.Fractal(new(place * 2.6f, 3), 4);
        var phase = (2 * winding) + (1.1f * torn);
        var flakes =
            Math.Clamp(0.5f + (1.2f * _noise.Fractal(new(MathF.Cos(winding) * 2.4f, MathF.Sin(winding) * 2.4f, MathF.Log(r + 0.03f) * 1.6f), 4)), 0, 1);
        behind = MathF.Pow(0.5f + (0.5f * MathF.Cos(phase - 0.9f)), 7) * _kind.Order;
        return (MathF.Pow(0.5f + (0.5f * MathF.Cos(phase)), 1.8f) * _kind.Order) + (flakes * (1 - _kind.Order));
    }

    /// <summary>Young clusters and the clouds that they light stand in the arms like beads.</summary>
    private void AddClusters(Random random)
    {
        for (var i = 0; i < 1500 * Math.Min(_kind.Young, 1.2f); i++)
        {
            var (turn, r) = (2 * MathF.PI * random.NextSingle(), 0.12f + (0.8f * MathF.Pow(random.NextSingle(), 0.9f)));
            var place = new Vector2(r * MathF.Cos(turn), r * MathF.Sin(turn));
            var arms = Arms(place, r, out _, out _);
            if (random.NextSingle() > arms * arms)
                continue;
            var strength = 0.3f + (3.5f * MathF.Pow(random.NextSingle(), 4));
            var color = random.NextSingle() < 0.4f ? _hydrogen : _young;
            Add(place, 0.0035f + (0.006f * random.NextSingle()), color * (strength * MathF.Exp(-r / 0.6f)));
        }
    }

    private void Add(Vector2 place, float radius, Vector3 light)
    {
        var (x, y, pixels) = ((place.X + 1) * _size / 2, (place.Y + 1) * _size / 2, radius * _size / 2);
        var reach = (int)MathF.Ceiling(3 * pixels);
        for (var row = Math.Max((int)y - reach, 0); row <= Math.Min((int)y + reach, _size - 1); row++)
            for (var column = Math.Max((int)x - reach, 0); column <= Math.Min((int)x + reach, _size - 1); column++)
                _light[(row * _size) + column] += light * MathF.Exp(-new Vector2(column - x, row - y).LengthSquared() / (pixels * pixels));
    }

    private static Vector3 Exp(Vector3 v) => new(MathF.Exp(v.X), MathF.Exp(v.Y), MathF.Exp(v.Z));
}
