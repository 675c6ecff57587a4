using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The date between its two arrows; at its right the switch of the larger view, at its left the way back to today.</summary>
internal static class DateBarTemplate
{
    private const float Target = 40;

    [Resource("Templates/Tonight/DateBar")]
    private static void Build(SceneObject root)
    {
        var date = new SceneObject("date", root);
        var normal = AddDate(date.AddFilling<Control>("normal").SceneObject, "TextColor");
        var pressed = AddDate(date.AddShape("pressed", "round-8", "ButtonPressedColor").SceneObject, "TextColor");
        var dateButton = date.Add<Button>(its => (its.DesignSize, its.MouseControl) = (new(160, Target), true));
        var (previous, next) = (AddButton(root, "previous", "back"), AddButton(root, "next", "chevron-right"));
        var today = AddButton(root, "today", "today", MIN_SIDE, new(-Target, 0), default);
        var (open, close) =
            (AddButton(root, "open", "filter", MAX_SIDE, default, new(-Target, 0)), AddButton(root, "close", "close", MAX_SIDE, default, new(-Target, 0)));
        close.SceneObject.Active = false;
        root.Add<DateBar>(bar =>
        {
            (bar.DesignSize, bar.ButtonSpace) = (new(240, Target), Target);
            (bar.DateButton, bar.DateTextNormal, bar.DateTextPressed) = (dateButton, normal, pressed);
            bar.PrevButton = previous;
            bar.NextButton = next;
            bar.ResetDate = today;
            bar.OpenGridDots = open;
            bar.OpenGridLines = close;
        });
    }

    private static SpriteText AddDate(SceneObject look, string color) => look.AddText("text", "", color, before: text =>
        (text.HorizontalAlignment, text.Font, text.TruncateMode) = (HorizontalAlignment.Center, InterfaceFonts.Bold, TruncateMode.DoNothing));

    private static Button AddButton(SceneObject root, string name, string icon, AnchorRule side = CENTER, Vector2 min = default, Vector2 max = default)
    {
        var home = new SceneObject(name, root);
        home.AddIconLooks(icon);
        return home.Add<ButtonDisabled>(button =>
        {
            button.Anchor = [side, CENTER];
            button.DesignSize = new(Target);
            button.BorderMin = min;
            button.BorderMax = max;
            button.MouseControl = true;
        });
    }
}
