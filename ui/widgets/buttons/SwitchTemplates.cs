/*
 * Builds the object trees for Switcher and TwoButtonsContainer, each from a method tied to a
 * resource path by its attribute. The private helpers add tracks, knobs and buttons as named
 * children, and the controlling component is added to the root after them. Names matter here:
 * Switcher finds "off", "on" and "lit" by name, while the pair of buttons is handed over through
 * properties.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The switch and the pair of buttons.</summary>
internal static class SwitchTemplates
{
    private const float TrackHeight = 26;

    [Resource("Templates/Interface/Switcher")]
    private static void Switcher(SceneObject root)
    {
        foreach (var look in new[] { "normal", "pressed" })
            AddTrack(root, look, "TrackColor");
        // Switcher fades this track by the knob's position, so it covers the plain one fully only
        // when the switch is on.
        AddTrack(root, "lit", "AccentColor");
        AddKnob(root, "off", "ThumbColor", "SecondaryTextColor");
        AddKnob(root, "on", "OnAccentColor", "OnAccentColor");
        root.Add<Switcher>(switcher => switcher.DesignSize = new(52, 40));
    }

    [Resource("Templates/Interface/TwoButtons")]
    private static void TwoButtons(SceneObject root)
    {
        var (first, firstText) = AddButton(root, "first", MAX_SIDE, true);
        var (second, secondText) = AddButton(root, "second", MIN_SIDE, false);
        root.Add<TwoButtonsContainer>(pair =>
        {
            // Width 0 is only a start: TwoButtonsContainer sets it in LayoutControl, from the
            // captions.
            pair.DesignSize = new(0, 40);
            (pair.FirstButton, pair.FirstText, pair.SecondButton, pair.SecondText) = (first, firstText, second, secondText);
        });
    }

    private static void AddTrack(SceneObject root, string name, string color) =>
        root.AddShape(name, "round-13", color, track => (track.Anchor, track.DesignSize) = ([CENTER, CENTER], new(44, TrackHeight)));

    private static void AddKnob(SceneObject root, string name, string color, string pressedColor)
    {
        var knob = new SceneObject(name, root);
        knob.AddIcon("normal", "disc-20", color, 20);
        knob.AddIcon("pressed", "disc-20", pressedColor, 20);
        // The button is a square as high as the track, larger than its 20 wide disc. In a 52 wide
        // switch with a 44 wide track, the knob's left border therefore runs from 4 to 4 + (44 -
        // 26) = 22.
        knob.Add<Button>(button => (button.Anchor, button.DesignSize) = ([MIN_SIDE, CENTER], new(TrackHeight)));
    }

    private static (Button Button, SpriteText Text) AddButton(SceneObject root, string name, AnchorRule side, bool isMain)
    {
        // Half the gap between the two.
        const float Gap = 4;
        var home = new SceneObject(name, root);
        foreach (var (look, its) in new[] { ("normal", isMain ? "AlertButtonOk" : "ButtonColor"), ("pressed", "ButtonPressedColor") })
        {
            var shape = home.AddShape(look, "round-8", its, shape => (shape.BorderMin, shape.BorderMax) = (new(Gap, 0), new(Gap, 0)));
            // As a child of the look, the frame is shown and hidden with it.
            if (isMain)
                shape.SceneObject.AddShape("frame", "frame-8", "AccentColor");
        }

        var text = home.AddText("title", "", isMain ? "AlertWhiteText" : "TextColor", before: title =>
        {
            (title.HorizontalAlignment, title.MinCharacterSize, title.Font) =
                (HorizontalAlignment.Center, 13, isMain ? InterfaceFonts.Bold : InterfaceFonts.Regular);
            (title.BorderMin, title.BorderMax) = (new(Gap + 16, 0), new(Gap + 16, 0));
        });
        // The width of 100 lasts until LayoutControl replaces it. That adds the caption's borders
        // of 20 on each side, so a text 70 wide asks for 110.
        return (home.Add<Button>(button => (button.Anchor, button.DesignSize, button.MouseControl) = ([side, BOTH_SIDE], new(100, 0), true)), text);
    }
}
