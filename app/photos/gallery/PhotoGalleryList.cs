using System.Numerics;
using Ostrel.Interface.Gallery;

namespace Ostrel.NoctovaPro;

/// <summary>Three photos a row, as wide as their column.</summary>
public sealed class PhotoGalleryList : GalleryListBase
{
    private const int ImageSpacing = 2;
    private const int PicsInRowCount = 3;

    /// <summary>Of the column, in points.</summary>
    internal const float Margin = 20;

    // Whoever scrolls fast sees new rows come over some frames.
    private const double SecondsForRows = 0.002;

    /// <summary>Small copies are made in steps, so that not every size of the window has its own.</summary>
    private const int ThumbnailStep = 64;

    /// <summary>The side of the small copies that fit the window, in pixels.</summary>
    public static int ThumbnailPixels => ThumbnailSize(Side(ColumnPoints) * Utils.WindowScale(1));

    public override int PicsInRow => PicsInRowCount;

    // The column that lists have: half of a wide window, all of a narrow one.
    private static float ColumnPoints => (Device.IsPortrait ? Screen.Width : Screen.Width / 2f) / Utils.WindowScale(1);

    public override void Init()
    {
        SecondsForNewRows = double.PositiveInfinity;
        base.Init();
    }

    public override void OnLayout()
    {
        base.OnLayout();

        // It opens whole.
        if (HasAllRows && VisibleItems.Count > 0)
            SecondsForNewRows = SecondsForRows;
    }

    public override float GetItemSpace(int section, int index) => PictureSize.Y + ImageSpacing;

    internal static int ThumbnailSize(float pixels) => Math.Max(1, (int)MathF.Ceiling(pixels / ThumbnailStep)) * ThumbnailStep;

    protected override Vector2 FindPictureSize() => new(WholePixel(Side(Size(inPoints: true).X)));
    protected override float PictureLeft(int column) => Margin + ((PictureSize.X + ImageSpacing) * column);

    private static float Side(float column) => (column - (2 * Margin) - ((PicsInRowCount - 1) * ImageSpacing)) / PicsInRowCount;
}
