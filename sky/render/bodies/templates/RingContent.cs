using System.Globalization;
using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Rings as flat bands with the measured brightness of each radius.</summary>
/// <remarks>The map runs from the inner edge, 0, to the outer one, 1. Lengths are in radii of the planet's equator.</remarks>
internal static class RingContent
{
    private const int Segments = 256;
    private const double SaturnEquatorKm = 60268;
    private const double UranusEquatorKm = 25559;

    [Resource("PlanetRings/SaturnRings00")]
    private static Mesh SaturnMesh() => Band(Rows("Saturn"), SaturnEquatorKm);

    [Resource("PlanetRings/UranusRings00")]
    private static Mesh UranusMesh() => Band(Rows("Uranus"), UranusEquatorKm);

    [Resource("PlanetRings/Main/Saturn00")]
    private static Texture SaturnPicture() => Picture([.. Rows("Saturn").Select(Iced)], 1024);

    [Resource("PlanetRings/Main/Uranus00")]
    private static Texture UranusPicture() => Picture(Rows("Uranus"), 512);

    /// <summary>The edge of a globe's shadow: dark within 1, on a map to 2, as soft as the Sun's disc makes it.</summary>
    [Resource("PlanetRings/Shadow00"), Resource("PlanetRings/Shadow01"), Resource("PlanetRings/Shadow02"),
        Resource("PlanetRings/Shadow03"), Resource("PlanetRings/Shadow04")]
    private static Texture Shadow()
    {
        const int Width = 256;
        var texture = new Texture(Width, 1, PixelFormat.R8) { Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var x = 0; x < Width; x++)
        {
            var t = Math.Clamp((((x + 0.5f) / Width * 2) - 0.985f) / 0.03f, 0, 1);
            pixels[x] = (byte)(255 * t * t * (3 - (2 * t)));
        }
        texture.Upload();
        return texture;
    }

    /// <summary>
    /// The measured picture has thin rings violet and a haze between the bright ones and the outermost.
    /// They are of one pale ice, and there is nothing.
    /// </summary>
    private static Row Iced(Row row)
    {
        const float Haze = 0.06f, Contrast = 1.25f;
        var brightness = Vector3.Dot(row.Light, new(0.3f, 0.59f, 0.11f));
        return row with { Opacity = row.Opacity < Haze ? 0 : row.Opacity, Light = new Vector3(1.05f, 0.98f, 0.9f) * MathF.Pow(brightness, Contrast) };
    }

    private readonly record struct Row(double RadiusKm, float Opacity, Vector3 Light);

    private static List<Row> Rows(string planet)
    {
        var rows = new List<Row>();
        foreach (var line in (Resources.Load<string>("tables/rings.tsv") ?? "").Split('\n'))
        {
            var fields = line.Split('\t');
            if (fields is not [var its, var radius, var opacity, var red, var green, var blue] || its != planet)
                continue;
            rows.Add(new(Number(radius), (float)Number(opacity), new Vector3((float)Number(red), (float)Number(green), (float)Number(blue)) / 255));
        }
        return rows;
    }

    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    private static Mesh Band(List<Row> rows, double equatorKm)
    {
        var (inner, outer) = ((float)(rows[0].RadiusKm / equatorKm), (float)(rows[^1].RadiusKm / equatorKm));
        var (positions, places, triangles) = (new Vector3[(Segments + 1) * 2], new Vector2[(Segments + 1) * 2], new int[Segments * 6]);
        for (var i = 0; i <= Segments; i++)
        {
            var (sin, cos) = MathF.SinCos(i % Segments * MathF.Tau / Segments);
            (positions[i * 2], positions[(i * 2) + 1]) = (new(sin * inner, 0, cos * inner), new(sin * outer, 0, cos * outer));
            (places[i * 2], places[(i * 2) + 1]) = (new(0, 0.5f), new(1, 0.5f));
            if (i < Segments)
                ((ReadOnlySpan<int>)[i * 2, (i * 2) + 1, (i * 2) + 2, (i * 2) + 2, (i * 2) + 1, (i * 2) + 3]).CopyTo(triangles.AsSpan(i * 6));
        }
        var mesh = new Mesh();
        mesh.SetPositions(positions);
        mesh.SetUv0(places);
        mesh.SetTriangles(triangles);
        return mesh;
    }

    private static Texture Picture(List<Row> rows, int width)
    {
        var texture = new Texture(width, 1, PixelFormat.Rgba8, mips: true) { Wrap = Wrap.Clamp, Filter = Filter.Trilinear };
        var pixels = texture.Pixels();
        for (var x = 0; x < width; x++)
        {
            var place = Math.Clamp(((x + 0.5f) * rows.Count / width) - 0.5f, 0, rows.Count - 1.001f);
            var (a, b, t) = (rows[(int)place], rows[(int)place + 1], place - (int)place);
            // What is thin is also dim, so no colour exceeds its opacity by much: the light that the rings scatter comes on top.
            var light = Vector3.Lerp(a.Light, b.Light, t) * 255;
            ((ReadOnlySpan<byte>)[(byte)light.X, (byte)light.Y, (byte)light.Z, (byte)(float.Lerp(a.Opacity, b.Opacity, t) * 255)]).CopyTo(pixels[(x * 4)..]);
        }
        texture.Upload();
        return texture;
    }
}
