using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>How the gallery of photos looks.</summary>
internal static class PhotoGalleryTemplates
{
    private const float Margin = PhotoGalleryList.Margin;

    [Resource("Templates/Panels/" + nameof(PhotoGalleryView))]
    private static void Build(SceneObject root)
    {
        var column = root.AddColumnBelowTabs();
        var title = column.AddText("title", "", "TextColor", "TitleSize", text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, PanelParts.TitleRow);
            text.BorderMin = new(Margin, 0);
            text.BorderMax = new(Margin, 0);
        });
        var room = column.AddFilling<Control>("room", it => it.BorderMax = new(0, PanelParts.TitleRow)).SceneObject;
        var (hint, text) = room.AddHint("camera", "%%PHOTO_GALLERY_NO_PICTURES_TITLE%%");
        var photos = root.Add<PhotoGalleryImagesManager>();
        var list = room.AddFilling<PhotoGalleryList>("photos", it =>
        {
            (it.ImagesManager, it.FloatingHeader, it.DiscreteMagnet, it.MaxInset) = (photos, false, false, InterfaceScript.ListInset);
            (it.RowTemplate, it.PictureTemplate) = (Resources.Load<Template>("Templates/Gallery/Row"), Resources.Load<Template>("Templates/Gallery/Thumbnail"));
        });
        root.Add<PhotoGalleryView>(panel =>
        {
            (panel.Anchor, panel.Title, panel.Hint, panel.HintText) = ([BOTH_SIDE, BOTH_SIDE], title, hint, text);
            (panel.ImagesManager, panel.GalleryList) = (photos, list);
        });
    }
}
