using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The preview of a card, and the share sheet with its rows.</summary>
internal static class SharingDialogTemplates
{
    private const float TextLeft = 60, RowHeight = 54, Inside = 24;

    [Resource("Templates/Interface/Alerts/AlertSharingPicture")]
    private static void Preview(SceneObject root) => root.AddDialog<AlertSharingPicture>(hasCancel: true, alert =>
        alert.Image = new SceneObject("picture", alert.BoxControl!.SceneObject).Add<Sprite>(picture =>
        {
            (picture.Material, picture.ColorTag) = (Resources.Load<Material>("Materials/Interface/picture"), "PictureColor");
            (picture.UvWidth, picture.UvHeight, picture.UvSize, picture.RoundPixel) = (1, 1, new(1), true);
        }), hasOther: true);

    [Resource("Templates/Interface/Alerts/AlertShare")]
    private static void Sheet(SceneObject root) => root.AddDialog<AlertShare>(hasCancel: false, alert =>
    {
        // Rows reach from edge to edge, as those of menus do.
        alert.AddContent(0);
        (alert.ContentControl!.BorderMin, alert.ContentControl.BorderMax) = (default, default);
    });

    [Resource("Templates/Interface/ShareRow")]
    private static void Row(SceneObject root)
    {
        root.AddFilling<Control>("normal");
        root.AddFilling<Sprite>("pressed", look =>
        {
            look.ShowPlain();
            look.ColorTag = "ButtonPressedColor";
        });
        var icon = root.AddIcon("icon", "share", before: its => (its.Anchor, its.BorderMin) = ([MIN_SIDE, CENTER], new(Inside, 0)));
        root.Add<ShareRow>(row =>
        {
            (row.Anchor, row.DesignSize, row.MouseControl, row.Icon) = ([BOTH_SIDE, MAX_SIDE], new(0, RowHeight), true, icon);
            row.Text = root.AddText("text", "", before: its =>
                (its.BorderMin, its.BorderMax, its.MinCharacterSize) = (new(TextLeft + 4, 0), new(Inside, 0), 13));
            row.State = root.AddText("state", "", "SecondaryTextColor", before: its =>
                (its.HorizontalAlignment, its.BorderMin, its.BorderMax, its.MinCharacterSize) =
                    (HorizontalAlignment.Right, new(TextLeft + 100, 0), new(Inside, 0), 13));
        });
    }
}
