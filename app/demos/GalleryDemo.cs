/*
 * Builds the gallery room from three parts that share one ImagesManager: a grid of thumbnails, a
 * full-window strip for single pictures, and a GalleryDemoView that connects them. Nothing is
 * filled here; the view loads the pictures and starts grid and strip in its OnStart. It is
 * therefore added last, when both can be handed to it.
 */
using System.Collections;
using Ostrel.Interface.Gallery;
using Ostrel.NoctovaPro;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The shipped pictures of the sky as a grid, and one by one: a click opens a picture, another one closes it.</summary>
internal static class GalleryDemo
{
    [Scene("Gallery", "The shipped pictures of the sky")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("Gallery", static room =>
    {
        room.Widen();
        var home = room.Middle;
        var pictures = home.Add<ImagesManager_MediaItem>();
        var grid = home.AddFilling<GalleryList_OptimalPicsCount>("grid", list =>
        {
            (list.Anchor, list.ImagesManager) = ([MIN_SIDE, BOTH_SIDE], pictures);
            (list.RowTemplate, list.PictureTemplate) =
                (Resources.Load<Template>("Templates/Gallery/Row"), Resources.Load<Template>("Templates/Gallery/MediaThumbnail"));
        });
        var strip = AddStrip(home, pictures);
        home.Add<GalleryDemoView>(view => (view.Pictures, view.Grid, view.Strip) = (pictures, grid, strip));
    }, [.. StartUp.Groups]);

    private static FullscreenPicture AddStrip(SceneObject home, ImagesManager pictures)
    {
        // Starts inactive so that the grid is seen first; GalleryDemoView activates the strip when
        // a picture is clicked.
        var room = new SceneObject("strip", home) { Active = false };
        AddGround(room);
        var cells = new GridPicture[3];
        // The three cells are made before the strip, because its setup takes them as previous,
        // current and next picture. A change in their number must be matched there.
        for (var i = 0; i < cells.Length; i++)
            cells[i] = Resources.Load<Template>("Templates/Gallery/MediaPicture")!.Create(room).Get<GridPicture>()!;
        return room.Add<FullscreenPicture>(strip =>
        {
            (strip.Anchor, strip.MouseControl, strip.ImagesManager) = ([BOTH_SIDE, BOTH_SIDE], true, pictures);
            (strip.PreviousPicture, strip.CurrentPicture, strip.NextPicture) = (cells[0], cells[1], cells[2]);
        });
    }

    /// <summary>
    /// A plain background as a child of the strip's object, so it appears and vanishes together
    /// with the pictures.
    /// </summary>
    private static void AddGround(SceneObject parent) => parent.AddFilling<Sprite>("ground", ground =>
    {
        ground.ShowPlain();
        ground.ColorTag = "BackgroundColor";
    });
}
