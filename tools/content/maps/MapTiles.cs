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

    [Step("map-tiles", Reads = [StyleColors.File], Writes = [Folder], Packages = [Shapes])]
    private static void Make(StepFiles files)
    {
        var colors = new StyleColors(files.Read(StyleColors.File));
        using var coarse = new WorldShapes(Path.Combine(files.Package(Shapes), "countries-50m.json"));
        using var fine = new WorldShapes(Path.Combine(files.Package(Shapes), "countries-10m.json"));
        var rows = Enumerable.Range(1, LargestZoom).SelectMany(zoom => Enumerable.Range(0, 1 << zoom).Select(row => (Zoom: zoom, Row: row)));
        Parallel.ForEach(rows.Reverse(), row => MakeRow(files, new(colors, row.Zoom > LargestCoarseZoom ? fine : coarse), row.Zoom, row.Row));
    }

    private static void MakeRow(StepFiles files, MapPainter painter, int zoom, int row)
    {
        using var bitmap = new SKBitmap(TilePixels, TilePixels, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(bitmap);
        for (var column = 0; column < 1 << zoom; column++)
        {
            painter.Draw(canvas, TilePixels << zoom, column * TilePixels, row * TilePixels);
            using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
            files.Write(string.Create(CultureInfo.InvariantCulture, $"{Folder}/{zoom}/{column}/{row}.png"), png.AsSpan());
        }
    }
}
