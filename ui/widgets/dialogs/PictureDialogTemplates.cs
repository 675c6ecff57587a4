using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Dialogs with a picture, and the one for voice input.</summary>
internal static class PictureDialogTemplates
{
    private const float Width = 840;
    private const float Inset = 8;
    private const float Corners = 8;

    [Resource("Templates/Interface/Alerts/ImageAlert")]
    private static void ImageAlert(SceneObject root) => root.AddDialog<ImageAlert>(hasCancel: true, alert =>
    {
        var box = alert.BoxControl!.SceneObject;
        var texts = box.AddFilling<Control>("texts");
        foreach (var part in new[] { "title", "message", "buttons" })
            box.Find(part)!.SetParent(texts.SceneObject);
        var picture = new SceneObject("picture", box);
        picture.AddShape("card", "round-8", "CardColor");
        new SceneObject("Sprite", picture).Add<MaskedSprite>(sprite =>
        {
            (sprite.Material, sprite.ColorTag) = (Resources.Load<Material>("Materials/Interface/masked"), "PictureColor");
            sprite.ShowThrough("round-8", Corners);
        });
        (alert.TextControl, alert.Picture) = (texts, picture.Add<CroppedSprite>(it =>
            (it.Anchor, it.BorderMin, it.BorderMax, it.CropMode) = ([MIN_SIDE, MAX_SIDE], new(Inset), new(Inset), CropMode.HorizontalBanner)));
    }, Width);

    [Resource("Templates/Interface/Alerts/SpeechRecognitionAlert")]
    private static void SpeechRecognitionAlert(SceneObject root) => root.AddDialog<SpeechRecognitionAlert>(hasCancel: false, alert =>
    {
        alert.AddContent(48).AddIcon("microphone", "microphone", "AccentColor", 48);
        alert.VoiceImage = new SceneObject("voice", alert.BoxControl!.SceneObject).Add<SimpleWaitWheel>(wheel =>
        {
            wheel.ShowIcon("wait");
            (wheel.Anchor, wheel.DesignSize, wheel.BorderMin, wheel.ColorTag) = ([CENTER, MIN_SIDE], new(24), new(0, 32), "AccentColor");
        });
    });
}
