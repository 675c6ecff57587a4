/*
 * Decodes the colour map and the slopes once, then paints two pictures of each cube face from
 * them: colours at level 4 and relief at level 1. For each pixel both painters let Place turn the
 * direction into a map pixel and two fractions, and blend the four pixels around it. The archive
 * halves each picture down to level 0 and writes its index only when disposed, at the end of the
 * step.
 */
using System.Numerics;

namespace Ostrel.Content;

/// <summary>Cuts the photographed map of the Moon into tiles that are as fine as it is itself.</summary>
internal static class MoonTiles
{
    private const int Deepest = 4;

    // Two levels show all that the map of heights has.
    private const int DeepestRelief = 1;

    [Step("moon-tiles", Writes = ["Storage"], Packages = [Maps.MoonPackage], Code = ["tools/content/pictures"])]
    private static void Moon(StepFiles files)
    {
        var (map, width, height) = Decode(Path.Combine(Maps.MoonFolder(files), Maps.MoonMap));
        var slopes = Maps.MoonSlopes(files);
        using var archive = new TileArchive(files, "Storage/Moon", Deepest);
        for (var face = 0; face < CubeFace.All.Length; face++)
        {
            archive.Add(face, TileArchive.Main, Deepest, FacePicture.Paint(CubeFace.All[face], Deepest, Ground));
            // Levels 2 to 4 of this kind keep a length of 0 in the index, so level 1 counts as the
            // finest known.
            archive.Add(face, TileArchive.Relief, DeepestRelief, FacePicture.Paint(CubeFace.All[face], DeepestRelief, Relief));
        }

        Vector3 Ground(Vector3 direction, int at)
        {
            var (column, row, right, up) = Place(direction, width, height);
            var (a, b) = (row * width, Math.Min(row + 1, height - 1) * width);
            var (left, next) = (column, column + 1 == width ? 0 : column + 1);
            return Vector3.Lerp(Vector3.Lerp(Pixel(a + left), Pixel(a + next), right), Vector3.Lerp(Pixel(b + left), Pixel(b + next), right), up);
        }

        Vector3 Pixel(int i) => new(map[i * 4], map[(i * 4) + 1], map[(i * 4) + 2]);

        Vector3 Relief(Vector3 direction, int at)
        {
            var size = slopes.Size;
            var (column, row, right, up) = Place(direction, size, size);
            var (a, b) = (row * size, Math.Min(row + 1, size - 1) * size);
            var (left, next) = (column, column + 1 == size ? 0 : column + 1);
            var slope = Vector3.Lerp(Vector3.Lerp(slopes.Pixels[a + left], slopes.Pixels[a + next], right),
                Vector3.Lerp(slopes.Pixels[b + left], slopes.Pixels[b + next], right), up);
            // A slope of -1 becomes 0 and one of 1 becomes 255, so flat ground gives 127.5, 127.5,
            // 255.
            return (new Vector3(slope.X, slope.Y, 1) + Vector3.One) * 127.5f;
        }
    }

    /// <summary>The pixel to the lower left of a direction, and how far it is on the way to the next ones.</summary>
    private static (int Column, int Row, float Right, float Up) Place(Vector3 direction, int width, int height)
    {
        var x = ((MathF.Atan2(direction.Y, direction.X) / MathF.Tau) + 0.5f) * width;
        var y = ((MathF.Asin(Math.Clamp(direction.Z, -1, 1)) / MathF.PI) + 0.5f) * height;
        // Pixel centres lie at halves, so the left half of column 0 blends with the last column:
        // at a width of 8, x = 0 becomes 7.5, which is column 7 and halfway to column 0.
        x = x < 0.5f ? x + width - 0.5f : x - 0.5f;
        // Rows don't wrap: between a pole and the centre of the outermost row, that row alone
        // counts.
        y = Math.Clamp(y - 0.5f, 0, height - 1);
        // Rounding can bring x up to width itself, one past the last column.
        var (column, row) = (Math.Min((int)x, width - 1), (int)y);
        return (column, row, x - column, y - row);
    }

    private static (byte[] Pixels, int Width, int Height) Decode(string path)
    {
        using var map = Texture.Decode(File.ReadAllBytes(path), isData: true, Maps.MostPixels) ?? throw new StepException($"{path} can't be read");
        return (map.Pixels().ToArray(), map.Width, map.Height);
    }
}
