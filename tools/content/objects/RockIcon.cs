using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints small bodies that no gravity has made round.</summary>
internal static class RockIcon
{
    private const float Farthest = 1.1f, Step = 0.03f;
    private static readonly Vector3 _fromAside = Vector3.Normalize(new(-0.62f, 0.55f, 0.56f)), _fromFront = Vector3.Normalize(new(-0.4f, 0.4f, 1));

    /// <param name="axes">Its half lengths.</param>
    /// <param name="roughness">0 is a smooth ball.</param>
    public static Painting Rock(this Painting painting, int seed, Vector3 axes, Vector3 colour, float roughness = 0.2f, float lean = 0)
    {
        var noise = new Noise(seed);
        var turn = Quaternion.CreateFromYawPitchRoll(seed, 0.4f, float.DegreesToRadians(lean));
        var random = new Random(seed);
        var craters = Enumerable.Range(0, 26).Select(_ =>
            (Place: Vector3.Normalize(new((float)random.NextDouble() - 0.5f, (float)random.NextDouble() - 0.5f, (float)random.NextDouble() - 0.5f)),
                Size: 0.08f + (0.3f * MathF.Pow((float)random.NextDouble(), 3)))).ToArray();

        // What gravity has made round has no holes that show at its edge, and is lit like other balls.
        var (depth, light) = roughness < 0.05f ? (0.08f, _fromFront) : (1, _fromAside);

        // Each ray asks for it some thirty times.
        var radii = new DirectionMap(Radius);
        return painting.Lay(place =>
        {
            var front = Hit(place);
            if (float.IsNaN(front))
                return default;
            var at = new Vector3(place, front);
            const float Beside = 0.012f;
            var here = Height(at);
            var normal = Vector3.Normalize(new Vector3(Height(at + new Vector3(Beside, 0, 0)) - here,
                Height(at + new Vector3(0, Beside, 0)) - here, Height(at + new Vector3(0, 0, Beside)) - here));
            var lit = 0.05f + (0.95f * MathF.Pow(Math.Max(0, Vector3.Dot(normal, light)), 0.8f));
            var stain = 0.86f + (0.2f * noise.Fractal(at * 5, 4));
            return new(colour * lit * stain, 1);
        }, samples: 2);

        // From the viewer to the surface.
        float Hit(Vector2 place)
        {
            for (var z = Farthest; z > -Farthest; z -= Step)
            {
                if (Height(new(place, z)) > 0)
                    continue;
                var (outside, inside) = (z + Step, z);
                for (var i = 0; i < 7; i++)
                    (outside, inside) = Height(new(place, (outside + inside) / 2)) > 0 ? ((outside + inside) / 2, inside) : (outside, (outside + inside) / 2);
                return inside;
            }
            return float.NaN;
        }

        // Above its ground, about.
        float Height(Vector3 point)
        {
            var own = Vector3.Transform(point, turn) / axes;
            var length = own.Length();
            if (length is > 1.5f or < 0.3f)
                return length - 1;
            return length - radii.At(own);
        }

        float Radius(Vector3 direction)
        {
            var ground = 1 + (roughness * noise.Fractal((direction * 1.3f) + new Vector3(seed), 5, 0.45f));
            foreach (var (centre, size) in craters)
            {
                var away = Vector3.Distance(direction, centre) / size;
                if (away < 1.3f)
                    ground += depth * size * (away < 1 ? 0.34f * ((away * away) - 0.85f) : 0.17f * (1.3f - away));
            }
            return ground;
        }
    }
}
