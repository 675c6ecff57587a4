using System.Numerics;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Makes the Moon: its map and its relief for the whole globe, tiles for close up, and a small disc.</summary>
internal static class MoonSteps
{
    private const int MapSize = 4096, ReliefSize = 2048, HorizonSize = 4096, LargestRelief = 4;

    // As fine as the map; and for craters of 3 km, the smallest that one sees.
    private const int Deepest = 4, DeepestRelief = 3;

    // A little finer than the globe's relief.
    private const int GlobeRelief = 2;

    private const string Pictures = "tools/content/pictures", Tiles = "tools/content/tiles", Tables = "tools/content/catalogue/Sheet.cs";

    [Step("moon", Reads = [MoonCraters.Named, MoonCraters.Nameless, MoonMountains.Ranges], Writes = ["Moons"], Packages = [MoonMap.Package],
        Code = [Pictures, Tiles, Tables])]
    private static void Moon(StepFiles files)
    {
        var map = Maps.Read(MoonMap.PathOf(files), MapSize);
        LevelFiles.Write(files, "Moons/Main/Moon", map);
        var relief = new MoonRelief(files, at => LightOf(map, at));
        var faces = CubeFace.All.Select(face => relief.Face(face, GlobeRelief)).ToArray();
        var slopes = new GlobePicture(ReliefSize);

        // Not their mean: that is smoother, and as dark along the terminator as a plain.
        slopes.Paint(spot => At(spot.Direction));
        LevelFiles.WriteSlopes(files, "Moons/Bump/Moon", slopes, LargestRelief);
        var ground = new GlobePicture(HorizonSize);
        ground.Paint(spot => At(spot.Direction));
        LevelFiles.WriteSlopes(files, "Moons/Horizon/Moon", MoonHorizon.Over([.. ground.Pixels.Select(static at => at.Z)], HorizonSize), LargestRelief);

        Vector3 At(Vector3 direction)
        {
            var nearest = 0;
            for (var i = 1; i < faces.Length; i++)
                if (Vector3.Dot(CubeFace.All[i].Middle, direction) > Vector3.Dot(CubeFace.All[nearest].Middle, direction))
                    nearest = i;
            var face = CubeFace.All[nearest];
            var depth = Vector3.Dot(face.Middle, direction);
            return faces[nearest].At(Vector3.Dot(face.Across, direction) / depth, Vector3.Dot(face.Up, direction) / depth);
        }
    }

    [Step("moon-tiles", Reads = [MoonCraters.Named, MoonCraters.Nameless, MoonMountains.Ranges], Writes = ["Storage"], Packages = [MoonMap.Package],
        Code = [Pictures, Tiles, Tables])]
    private static void MoonTiles(StepFiles files)
    {
        var map = new MoonMap(files);
        var relief = new MoonRelief(files, map.Light);
        using var archive = new TileArchive(files, "Storage/Moon", Deepest);
        for (var face = 0; face < CubeFace.All.Length; face++)
        {
            archive.Add(face, TileArchive.Main, Deepest, map.Paint(CubeFace.All[face], Deepest));

            // The far side is never seen from here.
            var level = CubeFace.All[face].Middle.X < 0 ? DeepestRelief - 1 : DeepestRelief;
            archive.Add(face, TileArchive.Relief, level, relief.Face(CubeFace.All[face], level));
        }
    }

    /// <summary>The near side as a flat picture, north up: small Moons of the interface are lit by their shader.</summary>
    [Step("moon-disc", Writes = ["Textures/Interface"], Packages = [MoonMap.Package], Code = [Pictures])]
    private static void MoonDisc(StepFiles files)
    {
        const int Side = 128;
        var map = Maps.Read(MoonMap.PathOf(files), Side * 4);
        using var bitmap = new SKBitmap(Side, Side, SKColorType.Rgba8888, SKAlphaType.Opaque);
        for (var row = 0; row < Side; row++)
        {
            for (var column = 0; column < Side; column++)
            {
                // What lies beyond the limb repeats it, so that smaller copies have no dark rim.
                var (x, y) = ((2 * (column + 0.5f) / Side) - 1, 1 - (2 * (row + 0.5f) / Side));
                var beyond = Math.Max(1, MathF.Sqrt((x * x) + (y * y)) / 0.995f);
                (x, y) = (x / beyond, y / beyond);
                var colour = Light.ToColour(map.Pixels[Pixel(map, new(MathF.Sqrt(1 - (x * x) - (y * y)), x, y))]);
                bitmap.SetPixel(column, row, new((byte)colour.X, (byte)colour.Y, (byte)colour.Z));
            }
        }

        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        files.Write("Textures/Interface/moon-disc@1.png", png.AsSpan());
    }

    private static float LightOf(GlobePicture map, Vector3 direction) => Light.ToColour(map.Pixels[Pixel(map, direction)]).Y;

    private static int Pixel(GlobePicture map, Vector3 direction)
    {
        var (u, v) = ((MathF.Atan2(direction.Y, direction.X) / MathF.Tau) + 0.5f, (MathF.Asin(Math.Clamp(direction.Z, -1, 1)) / MathF.PI) + 0.5f);
        return (Math.Min((int)(v * map.Size), map.Size - 1) * map.Size) + Math.Min((int)(u * map.Size), map.Size - 1);
    }
}
