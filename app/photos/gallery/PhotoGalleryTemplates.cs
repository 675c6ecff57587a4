using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>How the gallery of photos looks.</summary>
internal static class PhotoGalleryTemplates
{
    private const float Margin = PhotoGalleryList.Margin, HintWidth = 240;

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
        var hint = room.AddFilling<Control>("hint", it => (it.Anchor, it.DesignSize) = ([CENTER, CENTER], new(HintWidth, 100)));
        hint.SceneObject.AddIcon("icon", "camera", "SecondaryTextColor", before: icon => icon.Anchor = [CENTER, MAX_SIDE]);
        var text = hint.SceneObject.AddText("text", "", "SecondaryTextColor", "CaptionSize", it =>
        {
            it.Multiline = true;
            it.HorizontalAlignment = HorizontalAlignment.Center;
            it.Anchor = [BOTH_SIDE, MAX_SIDE];
            it.DesignSize = new(0, 64);
            it.BorderMax = new(0, 36);
        });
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
