using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>How the taking of a photo looks.</summary>
internal static class PhotoCaptureTemplates
{
    private const int Segments = 12;
    private const float RingSize = 96;

    [Resource("Templates/Photos/Capture")]
    private static void Capture(SceneObject root)
    {
        var preview = AddPreview(root);
        var wheel = AddWheel(root);
        root.Add<PhotoAnimationsController>(it => (it.Anchor, it.Wheel, it.Preview) = ([BOTH_SIDE, BOTH_SIDE], wheel, preview));
    }

    private static PhotoAnimationsWheel AddWheel(SceneObject root)
    {
        var ring = new SceneObject("ring", root) { Active = false };
        var segments = new Sprite[Segments];
        for (var i = 0; i < Segments; i++)
            segments[i] = new SceneObject($"segment {i}", ring).Add<Sprite>(segment =>
            {
                segment.ShowPlain();
                (segment.DesignSize, segment.ColorTag) = (new(18, 5), "AccentColor");
            });
        return ring.Add<PhotoAnimationsWheel>(wheel =>
            (wheel.Anchor, wheel.DesignSize, wheel.Segments) = ([MIN_SIDE, MIN_SIDE], new(RingSize), segments));
    }

    private static PhotoAnimationsPreview AddPreview(SceneObject root)
    {
        const float Frame = 2;
        var preview = new SceneObject("preview", root) { Active = false };
        preview.AddFilling<Sprite>("frame", frame =>
        {
            frame.ShowPlain();
            (frame.ColorTag, frame.BorderMin, frame.BorderMax) = ("FrameColor", new(-Frame), new(-Frame));
        });
        var image = preview.AddFilling<Sprite>("image", sprite =>
        {
            (sprite.Material, sprite.ColorTag) = (Resources.Load<Material>("Materials/Interface/picture"), "PictureColor");
            (sprite.UvSize, sprite.UvWidth, sprite.UvHeight) = (new(1), 1, 1);
        });
        var flash = preview.AddFilling<Sprite>("flash", sprite =>
        {
            sprite.ShowPlain();
            sprite.ColorTag = "TextColor";
        });
        var button = preview.AddFilling<PhotoAnimationsPreviewButton>("button", it => it.MouseControl = true);
        return preview.Add<PhotoAnimationsPreview>(it =>
            (it.Anchor, it.Image, it.Flash, it.Button) = ([MIN_SIDE, MIN_SIDE], image, flash, button));
    }
}
