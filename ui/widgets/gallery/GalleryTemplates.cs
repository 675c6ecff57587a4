/*
 * Builds the scene objects of gallery rows and cells, each entry method filling the root it is
 * given for one resource path. Child sprites and controls are made first, then the cell component
 * goes on the root and takes references to them, because GridSpritePicture and GridMediaPicture
 * work through those. Both media templates share one builder and differ in scale mode and in the
 * card behind the picture.
 */
using Ostrel.Interface.Media;
using static Ostrel.AnchorRule;

namespace Ostrel.Interface.Gallery;

/// <summary>Rows and cells of galleries.</summary>
internal static class GalleryTemplates
{
    private const float StarSize = 18;
    private const float StarMargin = 6;

    /// <summary>Its height comes from the list.</summary>
    [Resource("Templates/Gallery/Row")]
    private static void Row(SceneObject root) => root.Add<Control>(row => row.Anchor = [BOTH_SIDE, MAX_SIDE]);

    /// <summary>A texture in memory, as a cell of a grid.</summary>
    [Resource("Templates/Gallery/Thumbnail")]
    private static void Thumbnail(SceneObject root)
    {
        AddCard(root);
        var (image, star) = (AddImage(root, "image"), AddStar(root));
        // IsThumbnail makes the cell fade its texture in and dispose the one before. The list sets
        // its size and left edge later, in Place.
        root.Add<GridSpritePicture>(cell =>
        {
            (cell.Anchor, cell.MouseControl, cell.IsThumbnail) = ([MIN_SIDE, MAX_SIDE], true, true);
            (cell.Image, cell.Special) = (image, star);
        });
    }

    /// <summary>A picture of the media server, as a cell of a grid.</summary>
    [Resource("Templates/Gallery/MediaThumbnail")]
    private static void MediaThumbnail(SceneObject root)
    {
        AddCard(root);
        AddMedia(root, ScaleMode.ASPECT_FILL);
    }

    /// <summary>The same as large as its room.</summary>
    [Resource("Templates/Gallery/MediaPicture")]
    private static void WholeMedia(SceneObject root) => AddMedia(root, ScaleMode.ASPECT_FIT);

    private static void AddMedia(SceneObject root, ScaleMode mode)
    {
        var room = root.AddFilling<SimpleAnimator>("picture", animator => animator.ScaleMode = mode);
        room.Sprite = AddImage(room.SceneObject, "image");
        room.SceneObject.Add<Loader>();
        var picture = room.SceneObject.Add<MediaPicture>();
        // The star is a child of the root, beside the room and not within it.
        var star = AddStar(root);
        root.Add<GridMediaPicture>(cell =>
        {
            (cell.Anchor, cell.MouseControl) = ([MIN_SIDE, MAX_SIDE], true);
            (cell.Picture, cell.Scaler, cell.Special) = (picture, room, star);
        });
    }

    private static void AddCard(SceneObject root) => root.AddFilling<Sprite>("card", card =>
    {
        card.ShowPlain();
        card.ColorTag = "CardColor";
    });

    private static Sprite AddImage(SceneObject root, string name)
    {
        // Image at -1 and star at -2 keep the two apart in depth.
        var image = new SceneObject(name, root) { LocalPosition = new(0, 0, -1) };
        return image.Add<Sprite>(sprite =>
        {
            (sprite.Material, sprite.ColorTag) = (Resources.Load<Material>("Materials/Interface/picture"), "PictureColor");
            (sprite.UvWidth, sprite.UvHeight) = (1, 1);
        });
    }

    private static Sprite AddStar(SceneObject root)
    {
        // Starts inactive; the cell's IsSpecial switches it on through Special.
        var star = root.AddIcon("star", "star-on", "AccentColor", StarSize, icon =>
            (icon.Anchor, icon.BorderMax) = ([MAX_SIDE, MAX_SIDE], new(StarMargin)));
        (star.SceneObject.Active, star.SceneObject.LocalPosition) = (false, new(0, 0, -2));
        return star;
    }
}
