using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The text field.</summary>
internal static class FieldTemplates
{
    [Resource("Templates/Interface/TextField")]
    private static void TextField(SceneObject root)
    {
        const float Margin = 12;
        const float ClearSize = 32;
        root.AddShape("back", "round-8", "ButtonColor");
        root.AddText("PlaceHolder", "", "SecondaryTextColor", before: text => (text.BorderMin, text.BorderMax) = (new(Margin, 0), new(Margin, 0)));
        root.AddFilling<LineView>("text", line => (line.BorderMin, line.BorderMax) = (new(Margin, 0), new(ClearSize + 4, 0)));

        var clear = new SceneObject("ClearButton", root);
        clear.AddIcon("normal", "close", "SecondaryTextColor", 18);
        clear.AddIcon("pressed", "close", "TextColor", 18);
        clear.Add<Button>(button => (button.Anchor, button.DesignSize, button.MouseControl) = ([MAX_SIDE, BOTH_SIDE], new(ClearSize, 0), true));
        root.Add<EditText>(field => (field.DesignSize, field.ColorTag, field.CharacterSizeTag) = (new(240, 40), "TextColor", "TextSize"));
    }
}
