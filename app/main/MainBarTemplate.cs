/*
 * Builds the main bar's tree of objects in code and hands its parts to the two components that run
 * it. Build makes the surface with its frame, the four word buttons, the pair shown beside a drawn
 * curve, and the round button's two faces. The helpers below it give each kind of button its
 * looks, anchor and size. MainButtonsBar then gets the buttons for their clicks, and
 * MainButtonsBarAnimator the containers that it scales, fades and shifts. The animator takes the
 * positions and widths set here as its resting layout, so the numbers of both must fit together.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The main bar: four buttons, each an icon over its word, and what takes their place while a curve is drawn.</summary>
internal static class MainBarTemplate
{
    /// <summary>
    /// Four buttons and a margin at either end: 4 + 4 × 92 + 4 = 376. A change of one figure needs
    /// the others changed too.
    /// </summary>
    private const float Width = 376;
    private const float Height = 48;
    private const float ButtonWidth = 92;
    private const float Margin = 4;
    private const float Disc = 48;
    private const float Rise = 12;
    /// <summary>
    /// The bar's width while a curve is drawn. Two buttons with their margins leave 248 - 2 × 96 =
    /// 56 in the middle, which holds the disc of 48 with 4 free on either side.
    /// </summary>
    private const float ShareWidth = 248;

    [Resource("Templates/MainScreen/ButtonsBar")]
    private static void Build(SceneObject root)
    {
        AddShadow(root);
        // Made before the surface, which needs it as its follower: the animator sets the cutout on
        // the surface alone, and that passes it on to the frame.
        var frame = AddPart(root, "frame", "frame-16", "FrameColor", null);
        var surface = AddPart(root, "surface", "round-16", "PanelColor", frame);
        frame.SceneObject.Index = surface.SceneObject.Index;

        var search = AddWordButton(root, "search", "search", "%%MAIN_BAR_SEARCH%%", MIN_SIDE, Margin);
        // Begins at 96 and ends at 188, the middle of the bar. The calendar begins there, so the
        // round button comes up between these two.
        var tonight = AddWordButton(root, "tonight", "telescope", "%%MAIN_BAR_TONIGHT%%", MIN_SIDE, Margin + ButtonWidth);
        var calendar = AddWordButton(root, "calendar", "calendar", "%%MAIN_BAR_CALENDAR%%", MIN_SIDE, Margin + (2 * ButtonWidth));
        var menu = AddWordButton(root, "menu", "menu", "%%MAIN_BAR_MENU%%", MIN_SIDE, Margin + (3 * ButtonWidth));

        var share = new SceneObject("curve", root) { LocalPosition = new(0, 0, -1) }.Add<Control>(its =>
            (its.Anchor, its.DesignSize) = ([CENTER, BOTH_SIDE], new(ShareWidth, 0)));
        var refresh = AddWordButton(share.SceneObject, "refresh", "rotate", "%%MAIN_BAR_REDRAW%%", MIN_SIDE, Margin);
        var send = AddWordButton(share.SceneObject, "share", "share", "%%MAIN_BAR_SHARE%%", MAX_SIDE, 0);
        // This one hangs on the right edge, so its margin is a BorderMax; the left distance passed
        // above is 0.
        send.BorderMax = new(Margin, 0);

        // The negative border lifts the disc 12 above the bar's upper edge. The animator reads the
        // same value for MaxExtraTopHeight.
        var center = new SceneObject("center", root) { LocalPosition = new(0, 0, -2) }.Add<Control>(its =>
            (its.Anchor, its.DesignSize, its.BorderMax) = ([CENTER, MAX_SIDE], new(Disc), new(0, -Rise)));
        var photo = AddDisc(center.SceneObject, "draw", "analemma");
        var close = AddDisc(center.SceneObject, "erase", "close");

        // Bar and animator refer to each other, so the bar is assigned afterwards. It must be
        // there before the animator's OnCreate, which measures its buttons.
        var animator = root.Add<MainButtonsBarAnimator>(its => (its.Background, its.ShareContainer, its.CenterButtonContainer) = (surface, share, center));
        animator.MainButtonsBar = root.Add<MainButtonsBar>(bar =>
        {
            (bar.Anchor, bar.DesignSize, bar.MouseControl, bar.Animator) = ([CENTER, MIN_SIDE], new(Width, Height), true, animator);
            (bar.SearchButton, bar.VisibleTonightButton, bar.CalendarButton, bar.MenuButton) = (search, tonight, calendar, menu);
            (bar.RefreshButton, bar.ShareButton, bar.PhotoButton, bar.CloseShareButton) = (refresh, send, photo, close);
        });
    }

    private static void AddShadow(SceneObject root) =>
        root.AddShape("shadow", "shadow", "ShadowColor", shadow => (shadow.BorderMin, shadow.BorderMax) = (new(-16), new(-16)));

    private static MainButtonsBarBackground AddPart(SceneObject root, string name, string shape, string color, MainButtonsBarBackground? follower) =>
        root.AddFilling<MainButtonsBarBackground>(name, part =>
    {
        // The shape from the atlas, seen through a mask of its own.
        (part.Material, part.TextureFolder, part.TextureName) = (Resources.Load<Material>("Materials/Interface/masked"), "Textures/Interface", "icons");
        part.ShowShape(shape);
        (part.ColorTag, part.RoundPixel, part.Follower) = (color, true, follower);
        (part.MaskUvWidth, part.MaskUvHeight, part.MaskUvSize) = (64, Height, new(256));
        // Cells are 64 wide in a texture of 256, so four fit in a row. Frame 5 lies in the second
        // column and second row: its left is 64 and its top 2 × 64 - 48 = 80.
        part.SetMaskTexture(Resources.Load<Texture>("Textures/Interface/bar-cutout"));
    });

    private static Button AddWordButton(SceneObject root, string name, string icon, string word, AnchorRule side, float left)
    {
        const float IconSize = 22;
        var home = new SceneObject(name, root) { LocalPosition = new(0, 0, -1) };
        foreach (var (look, color) in new[] { ("normal", "TextColor"), ("pressed", "TextColor"), ("disabled", "DisabledColor") })
        {
            var its = look == "pressed"
                ? home.AddShape(look, "round-12", "ButtonPressedColor",
                    shape => (shape.BorderMin, shape.BorderMax) = (new(0, Margin), new(0, Margin))).SceneObject
                : home.AddFilling<Control>(look).SceneObject;
            // The pressed shape is already 4 in from the top and bottom, so its contents take 4
            // less and don't jump under the finger. The icon stays 5 below the top, as 4 + 1, and
            // the word 3 above the bottom, as 4 - 1.
            var inset = look == "pressed" ? Margin : 0;
            its.AddIcon("icon", icon, color, IconSize, picture => (picture.Anchor, picture.BorderMax) = ([CENTER, MAX_SIDE], new(0, 5 - inset)));
            its.AddText("word", word, color, "CaptionSize", text =>
            {
                (text.Anchor, text.DesignSize, text.BorderMin) = ([BOTH_SIDE, MIN_SIDE], new(0, 18), new(2, 3 - inset));
                (text.BorderMax, text.HorizontalAlignment, text.MinCharacterSize) = (new(2, 0), HorizontalAlignment.Center, 12);
            });
        }

        // The type matters although a Button is returned: MainScreenControlsRoot casts to
        // ButtonDisabled to turn off a button whose screen has no template.
        return home.Add<ButtonDisabled>(button =>
            (button.Anchor, button.DesignSize, button.BorderMin, button.MouseControl) = ([side, BOTH_SIDE], new(ButtonWidth, 0), new(left, 0), true));
    }

    /// <summary>
    /// Both faces get the same size and place, so that the animator can turn one into the other by
    /// their X scale alone.
    /// </summary>
    private static Button AddDisc(SceneObject center, string name, string icon)
    {
        var home = new SceneObject(name, center);
        home.AddShape("surface", "round-24", "PanelColor");
        home.AddShape("frame", "frame-24", "FrameColor");
        home.AddIcon("normal", icon, "AccentColor");
        home.AddShape("pressed", "round-24", "ButtonPressedColor").SceneObject.AddIcon("icon", icon, "AccentColor");
        return home.Add<Button>(button => (button.DesignSize, button.MouseControl) = (new(Disc), true));
    }
}
