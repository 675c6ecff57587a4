using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints bodies as balls, from the maps of their ground.</summary>
internal static class GlobeIcon
{
    private const int EdgeSamples = 3;

    // From the upper left, mostly from the viewer's side.
    private static readonly Vector3 _light = Vector3.Normalize(new(-0.4f, 0.4f, 1));

    // Inner and outer edge in radii of the planet, brightness, opacity.
    private static readonly (float From, float To, float Brightness, float Opacity)[] _saturnRings =
        [(1.24f, 1.52f, 0.42f, 0.45f), (1.52f, 1.95f, 0.93f, 0.95f), (2.03f, 2.27f, 0.71f, 0.84f)];

    /// <summary>How a body is turned: the longitude that looks at the viewer, and the lean of its north pole, to the viewer and to the right.</summary>
    public readonly record struct Pose(float Longitude, float Nod = 0, float Lean = 0)
    {
        public Quaternion Turn => Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(Longitude))
            * Quaternion.CreateFromAxisAngle(Vector3.UnitX, -float.DegreesToRadians(Nod))
            * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(Lean));
    }

    /// <param name="light">Where it comes from; x to the right, y up, z to the viewer.</param>
    /// <param name="ambient">Light on the dark side.</param>
    public static Painting Globe(this Painting painting, GlobeMap map, Pose pose,
        float radius = 0.96f, Vector2 at = default, Vector3? light = null, float ambient = 0.14f,
        Func<Vector3, Vector3>? tint = null)
    {
        var (turn, from) = (pose.Turn, light ?? _light);
        return painting.Lay(place =>
        {
            var (x, y) = ((place.X - at.X) / radius, (place.Y - at.Y) / radius);
            if ((x * x) + (y * y) > 1)
                return default;
            var normal = new Vector3(x, y, MathF.Sqrt(1 - (x * x) - (y * y)));
            var lit = ambient + ((1 - ambient) * MathF.Pow(Math.Max(0, Vector3.Dot(normal, from)), 0.7f));
            var colour = map.At(Vector3.Transform(normal, turn)) * lit;
            return new(tint == null ? colour : colour * tint(normal), 1);
        }, EdgeSamples);
    }

    /// <summary>It shines by itself, and round about.</summary>
    /// <param name="glow">How much of its light is seen beside it, from 0 to 1; null for all.</param>
    public static Painting Sun(this Painting painting, GlobeMap map, float radius = 0.74f, Vector2 at = default, Func<Vector2, float>? glow = null)
    {
        painting.Shine(place => new Vector3(1.0f, 0.72f, 0.32f) * (glow?.Invoke(place) ?? 1)
            * (1.1f * MathF.Exp(-Math.Max(0, (place - at).Length() - radius) * 11 / radius * 0.74f) * Math.Clamp((1 - place.Length()) * 6, 0, 1)));
        return painting.Lay(place =>
        {
            var (x, y) = ((place.X - at.X) / radius, (place.Y - at.Y) / radius);
            if ((x * x) + (y * y) > 1)
                return default;
            var depth = MathF.Sqrt(1 - (x * x) - (y * y));
            var colour = Vector3.Lerp(map.At(new(x, y, depth)), new(1, 0.93f, 0.72f), 0.45f) * (0.62f + (0.42f * MathF.Sqrt(depth)));
            return new(colour, 1);
        }, EdgeSamples);
    }

    /// <summary>The rings pass behind the ball and before it.</summary>
    public static Painting Saturn(this Painting painting, GlobeMap map)
    {
        const float Radius = 0.41f, Nod = 21, Lean = 14;
        var (slant, depth) = MathF.SinCos(float.DegreesToRadians(Nod));
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Lean));
        var light = new Vector3((_light.X * cos) - (_light.Y * sin), (_light.X * sin) + (_light.Y * cos), _light.Z);

        // Whole at first: two halves would show a seam where they meet.
        Ring(isBefore: false);
        painting.Globe(map, new Pose(0, Nod, Lean), Radius, ambient: 0.1f);
        Ring(isBefore: true);
        return painting;

        void Ring(bool isBefore) => painting.Lay(place =>
        {
            var (x, y) = ((place.X * cos) - (place.Y * sin), (place.X * sin) + (place.Y * cos));
            if (isBefore && (y > 0 || place.Length() > Radius + 0.01f))
                return default;
            var distance = new Vector2(x, y / slant).Length() / Radius;
            foreach (var (from, to, brightness, opacity) in _saturnRings)
                if (distance >= from && distance < to)
                {
                    // The planet throws its shadow on them.
                    var point = new Vector3(x, y, -y / slant * depth);
                    var toLight = Vector3.Dot(point, light);
                    var isShaded = toLight < 0 && (point - (toLight * light)).Length() < Radius;
                    var grain = 0.93f + (0.07f * MathF.Sin(distance * 95));
                    return new(new Vector3(0.95f, 0.87f, 0.7f) * (brightness * grain * (isShaded ? 0.2f : 1)), opacity);
                }
            return default;
        }, EdgeSamples);
    }
}
