/*
 * Builds, under the picture of a panel, the controls that let it act as a minimized strip: a
 * placeholder that renews the picture, a bar with handle and close button, and a drag control. All
 * three work on the same picture, and the bar is built first because the other two hold a
 * reference to it.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>What turns the picture of a panel into a strip at the lower edge.</summary>
internal static class StripTemplates
{
    private const float HandleHeight = 4;
    private const float CloseSize = 30;

    /// <summary>Lies on the picture, hidden until that is minimized.</summary>
    public static void AddStrip(Sprite picture)
    {
        var placeholder = picture.SceneObject.AddFilling<MinimizedPanelPlaceholder>("MinimizedPanelPlaceholder");
        placeholder.SceneObject.LocalPosition = new(0, 0, -1);
        // PlaceholderSprite must be set before this is activated, since OnEnable writes to that
        // sprite's material.
        placeholder.SceneObject.Active = false;
        var top = AddTop(placeholder.SceneObject, picture);
        (placeholder.PlaceholderSprite, placeholder.MinimizedPanelTop) = (picture, top);
        // The drag control moves the picture itself, so the strip, being its child, travels along.
        // It also listens to the bar's CancelButtonClicked.
        placeholder.SceneObject.AddFilling<DragPanelControl>("drag", drag => (drag.Panel, drag.MinimizedPanelTop, drag.MouseControl) = (picture, top, true));
    }

    private static MinimizedPanelTop AddTop(SceneObject parent, Sprite picture)
    {
        var root = new SceneObject("top", parent) { LocalPosition = new(0, 0, -1) };
        var shadow = root.AddFilling<Control>("shadow");
        var ground = root.AddFilling<Sprite>("ground", sprite =>
        {
            (sprite.Material, sprite.ColorTag) = (Resources.Load<Material>("Materials/Interface/strip"), "HeaderColor");
            (sprite.UvSize, sprite.UvWidth, sprite.UvHeight) = (new(1, 1), 1, 1);
        });
        // The width stays 0 only until MinimizedPanelTop applies its progress: a picture 400
        // points wide gives 400 * 0.168 = 67.2.
        var handle = new SceneObject("handle", root).Add<Control>(it => (it.Anchor, it.DesignSize) = ([CENTER, CENTER], new(0, HandleHeight)));
        handle.SceneObject.AddShape("bar", "round-4", "SecondaryTextColor");
        var close = new SceneObject("close", root)
            .Add<Button>(it => (it.Anchor, it.DesignSize, it.MouseControl) = ([MAX_SIDE, CENTER], new(40, CloseSize), true));
        close.SceneObject.AddIcon("normal", "close", size: 20);
        close.SceneObject.AddIcon("pressed", "close", "AccentColor", 20);
        return root.Add<MinimizedPanelTop>(top =>
        {
            (top.Anchor, top.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, MinimizedPanelTop.Height));
            // Its size sets the bar's geometry, and its material receives the offsets.
            top.PanelBackground = picture;
            top.AddedBackground = ground;
            top.Handle = handle;
            top.Shadow = shadow;
            top.CloseButton = close;
        });
    }
}
