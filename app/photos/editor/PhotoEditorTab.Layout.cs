/*
 * Places the photo, the bar and the settings by the transition's value: at 0 the photo has the
 * whole room and both panels lie outside their edges, at 1 it stands between them.
 */
using System.Numerics;

namespace Ostrel.NoctovaPro.PhotoEditor;

// On the way from the viewer the photo shrinks into the room between the bar and the settings, which come from the edges.
public sealed partial class PhotoEditorTab
{
    public override void OnLayout()
    {
        base.OnLayout();
        var way = Transition.Current;
        var (room, bar, settings) =
            (Size(inPoints: true), Buttons.DesignSize.Y, Device.IsPortrait ? MetadataSettings.NarrowHeight : MetadataSettings.WideHeight);
        Settings.DesignSize = new(0, settings);
        Buttons.BorderMax = new(0, (way - 1) * bar);
        Settings.BorderMin = new(0, (way - 1) * settings);
        Ground.Alpha = way;
        if (_photo?.Image is not { } image)
            return;
        var photo = new Vector2(image.Width, image.Height);
        var (viewed, edited) = (Fit(photo, room, 0), Fit(photo, room - new Vector2(0, bar + settings), settings));
        (Picture.DesignSize, Picture.BorderMin) = (Vector2.Lerp(viewed.Size, edited.Size, way), Vector2.Lerp(viewed.Corner, edited.Corner, way));
    }

    private static (Vector2 Size, Vector2 Corner) Fit(Vector2 photo, Vector2 room, float below)
    {
        // The smaller ratio keeps the whole photo in view: 4000 by 3000 in 800 by 600 gives 0.2.
        // Zero stands in when the panels leave no height.
        var size = photo * Math.Max(0, Math.Min(room.X / photo.X, room.Y / photo.Y));
        return (size, ((room - size) / 2) + new Vector2(0, below));
    }
}
