/*
 * Builds the object trees that are copied wherever a button, check box or wait wheel is needed.
 * The path in each Resource attribute is the name by which a template is loaded. A button or check
 * box gets one child per look, and then the root gets the control that works with them. Colours
 * are given as keys of the style sheet, which TemplateParts.Create resolves on the copy, so a
 * template itself depends on no mode.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Buttons in three looks, the check box and the wait wheel.</summary>
internal static class BasicTemplates
{
    /// <summary>
    /// Also decides where the title of a check box begins: 22 + 10 = 32 from the left edge.
    /// </summary>
    private const float BoxSize = 22;

    /// <summary>For what the user came to do.</summary>
    [Resource("Templates/Interface/Button")]
    private static void Button(SceneObject root) => AddTextButton(root, "AlertButtonOk", "AlertWhiteText", isMain: true);

    /// <summary>For everything else.</summary>
    [Resource("Templates/Interface/QuietButton")]
    private static void QuietButton(SceneObject root) => AddTextButton(root, "ButtonColor", "TextColor", isMain: false);

    /// <summary>With the icon "icon" in each look.</summary>
    [Resource("Templates/Interface/IconButton")]
    private static void IconButton(SceneObject root)
    {
        // Each look carries its own "icon" child, so whoever changes the icon has to change it in
        // all three.
        foreach (var (look, color, iconColor) in new[] { ("normal", "ButtonColor", "IconColor"),
            ("pressed", "ButtonPressedColor", "IconColor"), ("disabled", "CardColor", "DisabledColor") })
            root.AddShape(look, "round-8", color).SceneObject.AddIcon("icon", "more", iconColor);
        root.Add<ButtonDisabled>(button => (button.DesignSize, button.MouseControl) = (new(40, 40), true));
    }

    [Resource("Templates/Interface/CheckBox")]
    private static void CheckBox(SceneObject root)
    {
        // The looks "off" and "on" are built alike, box and title, so that nothing moves when one
        // replaces the other; only the shape, its colour and the check differ.
        var off = root.AddFilling<Control>("off").SceneObject;
        AddBox(off, "frame-4", "SecondaryTextColor");
        var on = root.AddFilling<Control>("on").SceneObject;
        AddBox(on, "round-4", "AccentColor").AddIcon("check", "check", "OnAccentColor", 18);
        // Both looks need a "title" directly below them: SetTitle searches the children of the
        // root for that name and fills each one it finds.
        foreach (var look in new[] { off, on })
            look.AddText("title", "", before: text => text.BorderMin = new(BoxSize + 10, 0));
        root.Add<CheckBox>(box => box.DesignSize = new(200, 32));
    }

    /// <summary>Lies unseen over the words of a link.</summary>
    [Resource("Templates/Interface/LinkButton")]
    private static void LinkButton(SceneObject root) => root.Add<HrefButton>(button => button.MouseControl = true);

    /// <summary>Turns while something is awaited.</summary>
    [Resource("Templates/Interface/WaitWheel")]
    private static void WaitWheel(SceneObject root) => root.Add<SimpleWaitWheel>(wheel =>
    {
        wheel.ShowIcon("wait");
        (wheel.DesignSize, wheel.ColorTag) = (new(24, 24), "AccentColor");
    });

    /// <summary>
    /// Returns the object of the box and not its control, so that the check can be put inside it.
    /// </summary>
    private static SceneObject AddBox(SceneObject look, string shape, string color) => look.AddShape("box", shape, color, box =>
        (box.Anchor, box.DesignSize) = ([MIN_SIDE, CENTER], new(BoxSize))).SceneObject;

    /// <summary>
    /// The common body of Button and QuietButton. With isMain the text is bold and the normal and
    /// pressed looks get an accent frame; the pressed ground and the whole disabled look have the
    /// same colours in both.
    /// </summary>
    private static void AddTextButton(SceneObject root, string color, string textColor, bool isMain)
    {
        foreach (var (look, its, itsText) in new[] { ("normal", color, textColor),
            ("pressed", "ButtonPressedColor", textColor), ("disabled", "CardColor", "DisabledColor") })
        {
            var shape = root.AddShape(look, "round-8", its).SceneObject;
            // A disabled main button goes without the frame and so differs from a quiet one only
            // by its bold text.
            if (isMain && look != "disabled")
                shape.AddShape("frame", "frame-8", "AccentColor");
            // Empty at first; SetTitle writes the same text into all three looks.
            shape.AddText("title", "", itsText, before: text =>
            {
                (text.HorizontalAlignment, text.MinCharacterSize, text.BorderMin, text.BorderMax) = (HorizontalAlignment.Center, 13, new(12, 0), new(12, 0));
                text.Font = isMain ? InterfaceFonts.Bold : InterfaceFonts.Regular;
            });
        }

        root.Add<ButtonDisabled>(button => (button.DesignSize, button.MouseControl) = (new(128, 40), true));
    }
}
