using System.Numerics;

namespace Ostrel.Content;

/// <summary>How crowded the 2.5 million stars of a catalogue stand in each direction: the fewer, the more dust lies before the others.</summary>
internal sealed class StarDensity
{
    private const int Size = 1024;

    /// <summary>Of 255. The light of a star goes over several pixels, and no single one may count for many.</summary>
    private const int Brightest = 12;

    private readonly float[][] _faces;

    /// <param name="package">The folder of the package that has them, as six pictures round the observer.</param>
    public StarDensity(string package) => _faces = [.. Enumerable.Range(0, 6).AsParallel().AsOrdered().Select(face =>
    {
        var name = $"tycho2t3_80_{"pm"[face % 2]}{"xyz"[face / 2]}.jpg";
        using var picture = Texture.Decode(File.ReadAllBytes(Path.Combine(package, "Source", "Assets", "Textures", "SkyBox", name)))
            ?? throw new StepException($"{name} can't be read");
        var light = new float[Size * Size];
        var pixels = picture.Pixels();
        var bytes = pixels.Length / light.Length;
        for (var i = 0; i < light.Length; i++)
            light[i] = Math.Min((pixels[bytes * i] + pixels[(bytes * i) + 1] + pixels[(bytes * i) + 2]) / 3f / Brightest, 1);
        return light;
    })];

    /// <param name="ra">Degrees.</param>
    /// <param name="dec">Degrees.</param>
    public float At(double ra, double dec)
    {
        var (sinRa, cosRa) = Math.SinCos(double.DegreesToRadians(ra));
        var (sinDec, cosDec) = Math.SinCos(double.DegreesToRadians(dec));
        var at = new Vector3((float)(cosDec * cosRa), (float)(cosDec * sinRa), (float)sinDec);
        var size = Vector3.Abs(at);

        // The face that the direction meets, and where.
        var (face, right, up) = size.X >= size.Y && size.X >= size.Z ? (0, at.X > 0 ? -at.Z : at.Z, -at.Y)
            : size.Y >= size.Z ? (2, at.X, at.Y > 0 ? at.Z : -at.Z)
            : (4, at.Z > 0 ? at.X : -at.X, -at.Y);
        var largest = face switch { 0 => at.X, 2 => at.Y, _ => at.Z };
        return Sample(_faces[face + (largest > 0 ? 0 : 1)], Pixel(right / Math.Abs(largest)), Pixel(up / Math.Abs(largest)));

        static float Pixel(float place) => Math.Clamp(((place + 1) * Size / 2) - 0.5f, 0, Size - 1.001f);
    }

    private static float Sample(float[] light, float x, float y)
    {
        var (column, row) = ((int)x, (int)y);
        var (a, b, i) = (x - column, y - row, (row * Size) + column);
        return float.Lerp(float.Lerp(light[i], light[i + 1], a), float.Lerp(light[i + Size], light[i + Size + 1], a), b);
    }
}
