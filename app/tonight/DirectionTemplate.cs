using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The direction picker: what to do above, the direction and two buttons below, and free sky between.</summary>
internal static class DirectionTemplate
{
    private const float Width = 376, Inside = 16, Edge = 8, ButtonHeight = 40;

    [Resource("Templates/Tonight/VisibleTonightDirection")]
    private static void Build(SceneObject root)
    {
        var words = AddSurface(root, "words", MAX_SIDE, 92);
        words.AddText("title", "%%SET_DIRECTION_TITLE%%", before: text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, 20);
            text.BorderMin = new(Inside, 0);
            text.BorderMax = new(Inside, 12);
        });
        words.AddText("message", "%%SET_DIRECTION_DESCRIPTION%%", "SecondaryTextColor", "CaptionSize", text =>
            (text.Multiline, text.BorderMin, text.BorderMax) = (true, new(Inside, 8), new(Inside, 36)));

        var answer = AddSurface(root, "answer", MIN_SIDE, 112);
        var degrees = AddFigure("degrees", MIN_SIDE, HorizontalAlignment.Right);
        var letters = AddFigure("letters", MAX_SIDE, HorizontalAlignment.Left);
        var (whole, take) = (AddButton("QuietButton", MIN_SIDE, "ABOVE_HORIZON_TEXT"), AddButton("Button", MAX_SIDE, "SET_DIRECTION_OK"));
        root.Add<VisibleTonightDirection>(its =>
        {
            its.Anchor = [BOTH_SIDE, BOTH_SIDE];
            (its.Degrees, its.Direction, its.ButtonOk, its.ButtonCancel) = (degrees, letters, take, whole);
        });

        SpriteText AddFigure(string name, AnchorRule side, HorizontalAlignment alignment) => answer.AddText(name, "", sizeTag: "HeadlineSize", before: text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [side, MAX_SIDE];
            text.DesignSize = new((Width / 2) - 6, 34);
            text.BorderMin = default;
            text.BorderMax = new(0, 10);
            text.HorizontalAlignment = alignment;
        });

        Button AddButton(string template, AnchorRule side, string key)
        {
            var button = Resources.Load<Template>("Templates/Interface/" + template)!.Create(answer).Get<ButtonDisabled>()!;
            (button.Anchor, button.DesignSize, button.BorderMin, button.BorderMax) =
                ([side, MIN_SIDE], new((Width - (2 * Inside) - 8) / 2, ButtonHeight), new(Inside), new(Inside, 0));
            button.SetTitle($"%%{key}%%");
            return button;
        }
    }

    private static SceneObject AddSurface(SceneObject root, string name, AnchorRule side, float height)
    {
        var home = new SceneObject(name, root);
        home.AddFloatingSurface();
        home.Add<Control>(its => (its.Anchor, its.DesignSize, its.BorderMin, its.BorderMax) = ([CENTER, side], new(Width, height), new(0, Edge), new(0, Edge)));
        return home;
    }
}
