using System.Globalization;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Cuts the map of the world into the tiles that the program would get from a map server.</summary>
internal static class MapTiles
{
    public const string Shapes = "world-atlas";
    private const string Folder = "map-tiles/v1";
    private const int TilePixels = 512;
    private const int LargestZoom = 5;

    /// <summary>Up to here nobody sees the finest bays.</summary>
    private const int LargestCoarseZoom = 3;

    /// <summary>Areas of one colour get no smaller by taking neighbours from each other.</summary>
    private static readonly SKPngEncoderOptions _flat = new(SKPngEncoderFilterFlags.NoFilters, 4);

    [Step("map-tiles", Reads = [StyleColors.File], Writes = [Folder], Packages = [Shapes])]
    private static void Make(StepFiles files)
    {
        var colors = new StyleColors(files.Read(StyleColors.File));
        using var coarse = new WorldShapes(Path.Combine(files.Package(Shapes), "countries-50m.json"));
        using var fine = new WorldShapes(Path.Combine(files.Package(Shapes), "countries-10m.json"));
        var blocks = Enumerable.Range(1, LargestZoom).Reverse().SelectMany(zoom =>
            Enumerable.Range(0, (1 << zoom) / BlockOf(zoom))
                .SelectMany(row => Enumerable.Range(0, (1 << zoom) / BlockOf(zoom)).Select(column => (zoom, column, row))));
        Parallel.ForEach(blocks, block => MakeBlock(files, new(colors, block.zoom > LargestCoarseZoom ? fine : coarse), block.zoom, block.column, block.row));
    }

    /// <summary>Tiles of a side that are drawn at once: for each drawing all coasts of the world are looked through.</summary>
    private static int BlockOf(int zoom) => Math.Min(1 << zoom, 4);

    private static void MakeBlock(StepFiles files, MapPainter painter, int zoom, int blockColumn, int blockRow)
    {
        var tiles = BlockOf(zoom);
        using var bitmap = new SKBitmap(TilePixels * tiles, TilePixels * tiles, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(bitmap);
        painter.Draw(canvas, TilePixels << zoom, blockColumn * tiles * TilePixels, blockRow * tiles * TilePixels);
        using var pixels = bitmap.PeekPixels();
        for (var i = 0; i < tiles * tiles; i++)
        {
            var (column, row) = (i % tiles, i / tiles);
            using var tile = pixels.ExtractSubset(SKRectI.Create(column * TilePixels, row * TilePixels, TilePixels, TilePixels))!;
            using var png = tile.Encode(_flat)!;
            files.Write(string.Create(CultureInfo.InvariantCulture, $"{Folder}/{zoom}/{(blockColumn * tiles) + column}/{(blockRow * tiles) + row}.png"),
                png.AsSpan());
        }
    }
}
