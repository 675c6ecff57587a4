using System.Globalization;
using System.Numerics;
using System.Text.Json;

namespace Ostrel.Content;

/// <summary>Measures how far the pictures of deep-sky objects can be seen: names stand at the rim of what is painted.</summary>
internal static class DeepSkyReach
{
    // From the north over east.
    private const int Directions = 8;

    // Of white: what is darker is lost in the sky. A few lights outside are none of the object.
    private const float Seen = 0.25f, Whole = 0.985f;

    [Step("deep-sky-reach", Reads = ["Search/DSO", "Data/DSO"], Writes = ["Data/DeepSkyReach.txt"])]
    private static void Make(StepFiles files)
    {
        var places = Directory.GetFiles(files.Read("Data/DSO"), "*.json").Order(StringComparer.Ordinal).ToArray();
        var lines = new string?[places.Length];
        Parallel.For(0, places.Length, i =>
        {
            var tag = Path.GetFileNameWithoutExtension(places[i]);
            using var picture = Texture.Decode(File.ReadAllBytes(files.Read($"Search/DSO/{tag}.png")))!;
            using var place = JsonDocument.Parse(File.ReadAllText(places[i]));
            var scale = place.RootElement.GetProperty("scale").GetSingle();
            if (Measure(picture) is { } reach)
                lines[i] = $"{tag} {string.Join(' ', reach.Select(share => (share * scale).ToString("0.##", CultureInfo.InvariantCulture)))}";
        });
        File.WriteAllLines(files.Write("Data/DeepSkyReach.txt"), lines.OfType<string>());
    }

    /// <summary>Shares of half the picture; null where there is nothing but single lights.</summary>
    private static float[]? Measure(Texture picture)
    {
        const int Steps = 200;
        const float Furthest = 1.5f, LeastSeen = 0.01f;
        var pixels = picture.Pixels();
        var (size, count, steps) = (picture.Width, 0, new int[Directions, Steps]);
        for (var i = 0; i < size * size; i++)
        {
            // Pictures hold the root of their light.
            var brightest = Math.Max(pixels[4 * i], Math.Max(pixels[(4 * i) + 1], pixels[(4 * i) + 2])) / 255f;
            if (brightest * brightest < Seen)
                continue;
            count++;
            var at = new Vector2((((i % size) + 0.5f) * 2 / size) - 1, (((i / size) + 0.5f) * 2 / size) - 1);
            for (var direction = 0; direction < Directions; direction++)
            {
                var (east, north) = MathF.SinCos(direction * MathF.Tau / Directions);
                steps[direction, (int)((Vector2.Dot(at, new(-east, north)) + Furthest) / (2 * Furthest) * Steps)]++;
            }
        }
        return count < LeastSeen * size * size ? null : [.. Enumerable.Range(0, Directions).Select(Reach)];

        float Reach(int direction)
        {
            var (step, left) = (0, Whole * count);
            while ((left -= steps[direction, step]) > 0)
                step++;
            return ((step + 1f) / Steps * 2 * Furthest) - Furthest;
        }
    }
}
