/*
 * Builds two sibling controls under the root: "mini" with only the opening button, and "full" with
 * the surface, the status text and the grid of buttons. Build makes each button through AddButton,
 * which works out its place from row and column and returns it with its text; the text is kept
 * where the title was left empty. At the end all of these are handed to a SkyCurveDebugSettings
 * component, and no click is handled here.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>A small card of buttons in two columns. Closed, only the button that opens it is left.</summary>
internal static class SkyCurveDebugTemplate
{
    private const float Width = 320, Inset = 12, ButtonHeight = 40, Gap = 8;
    /// <summary>
    /// Counts the rows below the top one, which holds Close, so the height uses Rows + 1. A further
    /// row needs this raised as well: six rows give 24 + 6 * 48 - 8 = 304.
    /// </summary>
    private const int Rows = 5;

    [Resource("Templates/Demos/SkyCurveDebug")]
    private static void Build(SceneObject root)
    {
        var mini = root.AddFilling<Control>("mini");
        // Takes the same place as Close on the full card, so opening and closing happen at one
        // spot.
        var (open, _) = AddButton(mini.SceneObject, 0, 1, "Sky curve");
        var full = root.AddFilling<Control>("full");
        var room = full.SceneObject;
        room.AddFloatingSurface();
        var status = room.AddText("status", "", "SecondaryTextColor", before: text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(Width / 2, ButtonHeight), new(20, 0), new(0, Inset)));
        var (close, _) = AddButton(room, 0, 1, "Close");
        var (type, typeText) = AddButton(room, 1, 0, "");
        var (draw, _) = AddButton(room, 1, 1, "Draw");
        var (mark, markText) = AddButton(room, 2, 0, "");
        var (frequency, frequencyText) = AddButton(room, 2, 1, "");
        var (under, underText) = AddButton(room, 3, 0, "");
        var (line, lineText) = AddButton(room, 3, 1, "");
        var (reset, _) = AddButton(room, 4, 0, "Reset");
        var (capture, _) = AddButton(room, 4, 1, "Capture");
        var (sun, _) = AddButton(room, 5, 0, "Sun sprite");
        root.Add<SkyCurveDebugSettings>(its =>
        {
            (its.DesignSize, its.MiniContent, its.ExtendContent) = (new(Width, (2 * Inset) + ((Rows + 1) * (ButtonHeight + Gap)) - Gap), mini, full);
            its.OpenButton = open;
            its.CloseButton = close;
            its.ResetButton = reset;
            its.DrawButton = draw;
            its.CaptureButton = capture;
            (its.CurveTypeButton, its.CurveTypeText, its.StatusText, its.CurveSunSpriteButton) = (type, typeText, status, sun);
            (its.CurvePointMarkButton, its.CurvePointMarkText) = (mark, markText);
            (its.CurveFrequencyButton, its.CurveFrequencyText) = (frequency, frequencyText);
            (its.CurveUnderHorizonButton, its.CurveUnderHorizonText) = (under, underText);
            (its.CurveShowLineButton, its.CurveShowLineText) = (line, lineText);
        });
    }

    private static (ButtonDisabled Button, SpriteText Text) AddButton(SceneObject room, int row, int column, string title)
    {
        // Two columns and one gap fill the width between the insets: (320 - 24 - 8) / 2 = 144.
        // Column 1 then starts at 12 + 152 = 164 and ends at 308, 12 short of the edge.
        const float Across = (Width - (2 * Inset) - Gap) / 2;
        var button = Resources.Load<Template>("Templates/Interface/QuietButton")!.Create(room).Get<ButtonDisabled>()!;
        (button.Anchor, button.DesignSize) = ([MIN_SIDE, MAX_SIDE], new(Across, ButtonHeight));
        (button.BorderMin, button.BorderMax) = (new(Inset + (column * (Across + Gap)), 0), new(0, Inset + (row * (ButtonHeight + Gap))));
        button.SetTitle(title);
        return (button, button.SceneObject.AddText("text", "", before: text => text.HorizontalAlignment = HorizontalAlignment.Center));
    }
}
