using System.Numerics;

namespace Ostrel.Interface.Gallery;

/// <summary>A grid whose pictures have the size that fits the shorter side of the window; a wider list shows more of them in a row.</summary>
public class GalleryList_OptimalPicsCount : GalleryListBase
{
    private int _updatedPicsInRowCount;

    /// <summary>Gap between pictures, in points.</summary>
    public int ImageSpacing { get; set; } = 2;

    /// <summary>Fewer where they would become too small.</summary>
    public int OptimalPicsInRowCount { get; set; } = 4;

    /// <summary>In points, the second one for tablets.</summary>
    public int MinPictureWidth { get; set; } = 90;
    public int MinTabletPictureWidth { get; set; } = 110;

    public override int PicsInRow
    {
        get
        {
            var (width, step) = (Size(inPoints: true).X, PictureSize.X + ImageSpacing);
            var room = width > 0 ? Math.Max(1, (int)((width + ImageSpacing) / step)) : 1;
            return Device.IsPortrait ? Math.Min(_updatedPicsInRowCount, room) : room;
        }
    }

    public override float GetItemSpace(int section, int index) => PictureSize.Y + ImageSpacing;

    protected override Vector2 FindPictureSize()
    {
        var least = Device.IsTablet ? MinTabletPictureWidth : MinPictureWidth;
        var window = Math.Min(Screen.Width, Screen.Height) / PixelScale;
        var count = OptimalPicsInRowCount;
        while (count > 1 && WidthOf(count) < least)
            count--;
        _updatedPicsInRowCount = count;

        // A list narrower than that has one picture, as wide as itself.
        var list = Size(inPoints: true).X;
        return new(list > 0 ? Math.Min(WidthOf(count), list) : WidthOf(count));

        float WidthOf(int pictures) => WholePixel(((window - (3 * ImageSpacing)) / pictures) - ImageSpacing);
    }

    protected override float PictureLeft(int column)
    {
        var step = PictureSize.X + ImageSpacing;
        var margin = (int)(Size(inPoints: true).X - (step * PicsInRow)) / 2;
        return margin + (step * column) + (ImageSpacing / 2);
    }
}
