/*
 * Builds two meshes for each planet in the table, which together make up its globe, and one square
 * picture of its layers. Make relies on the order of a planet's rows: the first gives the radius
 * by which all lengths are divided, and the reversed rows become the shells that Paint needs from
 * the centre outwards. Write stores a mesh, while Paint asks Colour for the shade at each distance
 * and roughens it with noise.
 */
using System.Numerics;

namespace Ostrel.Content;

/// <summary>Makes what a body shows when it is opened: its two parts, and a picture of the shells from the centre to the ground.</summary>
internal static class Interiors
{
    private const string Table = "tables/interiors.tsv", Folder = "PlanetsUpgrade/Interiors";
    private const int Size = 512;

    // The wedge that slides away, in degrees: half of it on each side of longitude 0.
    private const int Half = 50;

    [Step("interiors", Reads = [Table], Writes = [Folder], Code = ["tools/content/pictures", "engine/drawing/Mesh.Files.cs"])]
    private static void Make(StepFiles files)
    {
        foreach (var body in new Sheet(files.Read(Table)).Rows().GroupBy(static row => row["planet"]))
        {
            var radius = (float)body.First().NeededNumber("radius_km");
            // The ground covers the 260 degrees outside the wedge. Both cut faces look into the
            // gap: the one at 50 degrees westwards, the one at -50 eastwards.
            var rest = new CutGlobe().AddGround(-180, -Half).AddGround(Half, 180).AddCut(Half, looksEast: false).AddCut(-Half, looksEast: true);
            foreach (var core in body.Where(static row => row["core"] == "yes"))
                rest.AddCore((float)core.NeededNumber("radius_km") / radius);
            Write(files, $"{body.Key}0", rest);
            Write(files, $"{body.Key}1", new CutGlobe().AddGround(-Half, Half).AddCut(Half, looksEast: true));
            Paint(files, body.Key, [.. body.Reverse().Select(row => Shell.Of(row, radius))]);
        }
    }

    private static void Write(StepFiles files, string name, CutGlobe part)
    {
        using var mesh = part.Build(name);
        files.Write($"{LodResourceLoaderHelper.CombineNameWithLOD($"{Folder}/Mesh/{name}", 0)}.{Utils.BundleExtension}", mesh.Encode());
    }

    private static void Paint(StepFiles files, string body, Shell[] shells)
    {
        var (picture, noise) = (new GlobePicture(Size), new Noise(body.Length + 400));
        for (var y = 0; y < Size; y++)
        {
            // Rows are latitudes from almost -90 to almost 90 degrees, with height and width as
            // their sine and cosine; columns are distances from the centre.
            var (height, width) = MathF.SinCos((((y + 0.5f) / Size) - 0.5f) * MathF.PI);
            for (var x = 0; x < Size; x++)
            {
                var r = (x + 0.5f) / Size;

                // Matter is never quite even. Only near the axis it is: from there cores take their colour.
                var unrest = noise.Fractal(new Vector3(width, height, 0) * r * 14, 5, 0.6f) * Math.Min(1, 8 * width);
                picture.Pixels[(y * Size) + x] = Vector3.Clamp(Colour(shells, r) * (1 + (0.16f * unrest)), Vector3.Zero, Vector3.One);
            }
        }
        LevelFiles.Write(files, $"{Folder}/Textures/{body}", picture, largestLod: 0);
    }

    private static Vector3 Colour(Shell[] shells, float r)
    {
        // The first shell that reaches r is taken, so the shells must be in rising order of To.
        var i = Array.FindIndex(shells, shell => r <= shell.To);
        if (i < 0)
            i = shells.Length - 1;
        var own = shells[i].At(r, i == 0 ? 0 : shells[i - 1].To);

        // Both sides of a border fade into each other.
        if (i + 1 < shells.Length && Share(shells[i].To - r, shells[i].Blend) is > 0 and var next)
            return Vector3.Lerp(own, shells[i + 1].At(shells[i].To, shells[i].To), next);
        // A border has the blend of its inner shell on both sides, hence i - 1 here.
        return i > 0 && Share(r - shells[i - 1].To, shells[i - 1].Blend) is > 0 and var before
            ? Vector3.Lerp(own, shells[i - 1].At(shells[i - 1].To, i == 1 ? 0 : shells[i - 2].To), before) : own;
    }

    /// <summary>
    /// Half at the border, 0 from half the blend away: with a blend of 0.1, a point 0.02 away takes
    /// 0.3 of its neighbour. Both sides reach 0.5, so the colour does not jump.
    /// </summary>
    private static float Share(float away, float blend) => blend <= 0 ? 0 : Math.Max(0, 0.5f - (away / blend));

    /// <summary>Lengths by the body's radius.</summary>
    private readonly record struct Shell(float To, Vector3 Inner, Vector3 Outer, float Blend)
    {
        public static Shell Of(Sheet.Row row, float radius) => new((float)row.NeededNumber("radius_km") / radius,
            Light.Of(row["inner"]), Light.Of(row["outer"]), (float)row.NeededNumber("blend_km") / radius);

        public Vector3 At(float r, float from) => Vector3.Lerp(Inner, Outer, Math.Clamp((r - from) / (To - from), 0, 1));
    }
}
