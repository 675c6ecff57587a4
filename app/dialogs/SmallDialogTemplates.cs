/*
 * Builds three dialogs by changing what AddDialog has made rather than starting from nothing. The
 * calibration dialog stays as it comes, the policy dialog swaps its text control for one with
 * links, and the sharing dialog takes the usual frame apart around a picture. The callbacks look
 * up parts by name and move them between parents, so they depend on the names and the nesting that
 * AddDialog gives.
 */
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
        // Serves as the pattern for its successor: font, colour, size and borders are copied from
        // it below, even after its scene object is destroyed. The parent has to be taken before
        // that.
        var plain = alert.AlertText!;
        var home = plain.SceneObject.Parent!;
        plain.SceneObject.Destroy();
        alert.AlertText = home.AddFilling<IndexedHrefText>("text", text =>
        {
            (text.Font, text.ColorTag, text.CharacterSizeTag) = (plain.Font, plain.ColorTag, plain.CharacterSizeTag);
            (text.Multiline, text.MinCharacterSize, text.RichText) = (true, plain.MinCharacterSize, true);
            (text.BorderMin, text.BorderMax) = (plain.BorderMin, plain.BorderMax);
        });
    });

    [Resource("Templates/Interface/Alerts/AlertSharingSkyCurve")]
    private static void AlertSharingSkyCurve(SceneObject root) => root.AddDialog<AlertSharingSkyCurve>(hasCancel: true, alert =>
    {
        var box = alert.BoxControl!;
        box.Anchor = [BOTH_SIDE, BOTH_SIDE];
        // The picture fills the box instead of these parts, and the substrate below takes over as
        // background for the message alone.
        foreach (var part in new[] { "shadow", "background", "frame" })
            box.SceneObject.Find(part)!.Destroy();
        alert.Image = new SceneObject("image", box.SceneObject).Add<Sprite>(picture =>
        {
            (picture.Material, picture.ColorTag) = (Resources.Load<Material>("Materials/Interface/picture"), "PictureColor");
            (picture.UvWidth, picture.UvHeight, picture.UvSize) = (1, 1, new(1));
        });
        // Puts the picture first among the box's children, ahead of the message and buttons that
        // were there before it.
        alert.Image.SceneObject.Index = 0;
        alert.Substrate = box.SceneObject.AddShape("substrate", "round-16", "DialogColor", shape => shape.Anchor = [BOTH_SIDE, MIN_SIDE]);
        var message = alert.MessageControl!;
        // Message, buttons and title all end up under the substrate at the bottom edge, so they
        // move as one.
        message.SceneObject.SetParent(alert.Substrate.SceneObject);
        (alert.ButtonsControl = box.GetChild<Control>("buttons"))!.SceneObject.SetParent(message.SceneObject);
        (alert.ButtonsControl!.BorderMin, alert.ButtonsControl.BorderMax) = (new(0, Inside), new(0, 16));
        // Only the title's holder is hidden; the title text itself moves to the message in the
        // next step.
        alert.TitleControl!.SceneObject.Active = false;
        alert.AlertTitle!.SceneObject.SetParent(message.SceneObject);
        foreach (var text in new[] { alert.AlertTitle, alert.AlertText! })
            (text.Anchor, text.BorderMin, text.BorderMax, text.HasVerticalLimit) = ([BOTH_SIDE, MIN_SIDE], default, new(0, 8), false);
        // Replaces the 8 that the loop has just set, so the title keeps 24 above it and the text
        // keeps 8.
        alert.AlertTitle.BorderMax = new(0, Inside);
        (alert.OffsetInPortrait, alert.OffsetInLandscape, alert.ButtonsSpacingInPortrait, alert.ButtonsSpacingInLandscape) = (Inside, Inside, 8, 8);
    }, hasOther: true);
}
