using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The switch and the pair of buttons.</summary>
internal static class SwitchTemplates
{
    private const float TrackHeight = 26;

    [Resource("Templates/Interface/Switcher")]
    private static void Switcher(SceneObject root)
    {
        foreach (var (look, color) in new[] { ("normal", "TrackColor"), ("pressed", "TrackColor"), ("lit", "AccentColor") })
            root.AddShape(look, "round-12", color, track => (track.Anchor, track.DesignSize) = ([CENTER, CENTER], new(44, TrackHeight)));
        AddKnob(root, "off", "ThumbColor", "SecondaryTextColor");
        AddKnob(root, "on", "OnAccentColor", "OnAccentColor");
        root.Add<Switcher>(switcher => switcher.DesignSize = new(52, 40));
    }

    [Resource("Templates/Interface/TwoButtons")]
    private static void TwoButtons(SceneObject root)
    {
        var (first, firstText) = AddButton(root, "first", MAX_SIDE, "AccentColor", "AccentPressedColor", "OnAccentColor");
        var (second, secondText) = AddButton(root, "second", MIN_SIDE, "ButtonColor", "ButtonPressedColor", "TextColor");
        root.Add<TwoButtonsContainer>(pair =>
        {
            pair.DesignSize = new(0, 40);
            (pair.firstButton, pair.firstText, pair.secondButton, pair.secondText) = (first, firstText, second, secondText);
        });
    }

    private static void AddKnob(SceneObject root, string name, string color, string pressedColor)
    {
        var knob = new SceneObject(name, root);
        knob.AddIcon("normal", "disc-20", color, 20);
        knob.AddIcon("pressed", "disc-20", pressedColor, 20);
        knob.Add<Button>(button => (button.Anchor, button.DesignSize) = ([MIN_SIDE, CENTER], new(TrackHeight)));
    }

    private static (Button Button, SpriteText Text) AddButton(SceneObject root, string name, AnchorRule side, string color, string pressedColor, string textColor)
    {
        // Half the gap between the two.
        const float Gap = 4;
        var home = new SceneObject(name, root);
        foreach (var (look, its) in new[] { ("normal", color), ("pressed", pressedColor) })
            home.AddShape(look, "round-8", its, shape => (shape.BorderMin, shape.BorderMax) = (new(Gap, 0), new(Gap, 0)));
        var text = home.AddText("title", "", textColor, before: title =>
        {
            (title.horizontalAlignment, title.MinCharacterSize) = (HorizontalAlignment.Center, 12);
            (title.BorderMin, title.BorderMax) = (new(Gap + 16, 0), new(Gap + 16, 0));
        });
        return (home.Add<Button>(button => (button.Anchor, button.DesignSize, button.MouseControl) = ([side, BOTH_SIDE], new(100, 0), true)), text);
    }
}
