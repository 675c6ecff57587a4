using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Dialogs with a frame of their own or with more than plain text in them.</summary>
internal static class SmallDialogTemplates
{
    private const float Inside = 24;

    [Resource("Templates/Interface/Alerts/AlertCalibration")]
    private static void AlertCalibration(SceneObject root) => root.AddDialog<AlertCalibration>(hasCancel: false);

    /// <summary>Its text may have numbered links.</summary>
    [Resource("Templates/Interface/Alerts/AlertPolicy")]
    private static void AlertPolicy(SceneObject root) => root.AddDialog<Alert>(hasCancel: true, alert =>
    {
        var plain = alert.alertText!;
        var home = plain.SceneObject.Parent!;
        plain.SceneObject.Destroy();
        alert.alertText = home.AddFilling<IndexedHrefText>("text", text =>
        {
            (text.font, text.colorTag, text.characterSizeTag) = (plain.font, plain.colorTag, plain.characterSizeTag);
            (text.multiline, text.MinCharacterSize, text.RichText) = (true, plain.MinCharacterSize, true);
            (text.BorderMin, text.BorderMax) = (plain.BorderMin, plain.BorderMax);
        });
    });

    [Resource("Templates/Interface/Alerts/AlertSharingSkyCurve")]
    private static void AlertSharingSkyCurve(SceneObject root) => root.AddDialog<AlertSharingSkyCurve>(hasCancel: true, alert =>
    {
        var box = alert.boxControl!;
        box.Anchor = [BOTH_SIDE, BOTH_SIDE];
        foreach (var part in new[] { "shadow", "background", "frame" })
            box.SceneObject.Find(part)!.Destroy();
        alert.image = new SceneObject("image", box.SceneObject).Add<Sprite>(picture =>
        {
            (picture.material, picture.colorTag) = (Resources.Load<Material>("Materials/Interface/picture"), "PictureColor");
            (picture.uv_width, picture.uv_height, picture.uv_size) = (1, 1, new(1));
        });
        alert.image.SceneObject.Index = 0;
        alert.substrate = box.SceneObject.AddShape("substrate", "round-16", "DialogColor", shape => shape.Anchor = [BOTH_SIDE, MIN_SIDE]);
        var message = alert.messageControl!;
        message.SceneObject.SetParent(alert.substrate.SceneObject);
        (alert.buttonsControl = box.GetChild<Control>("buttons"))!.SceneObject.SetParent(message.SceneObject);
        (alert.buttonsControl!.BorderMin, alert.buttonsControl.BorderMax) = (new(0, Inside), new(0, 16));
        alert.titleControl!.SceneObject.Active = false;
        alert.alertTitle!.SceneObject.SetParent(message.SceneObject);
        foreach (var text in new[] { alert.alertTitle, alert.alertText! })
            (text.Anchor, text.BorderMin, text.BorderMax, text.HasVerticalLimit) = ([BOTH_SIDE, MIN_SIDE], default, new(0, 8), false);
        alert.alertTitle.BorderMax = new(0, Inside);
        (alert.offsetInPortrait, alert.offsetInLandscape, alert.buttonsSpacingInPortrait, alert.buttonsSpacingInLandscape) = (Inside, Inside, 8, 8);
    }, hasOther: true);
}
