/*
 * Makes a row of titled buttons, shows one as chosen and centres them in as many lines as the
 * width calls for. Add creates the buttons in order, and that order gives the index Choose takes.
 * Choose restyles every button but stores no index, so one added later needs another call.
 * OnLayout derives positions and Height from the current width.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Quiet buttons side by side in the middle of the window, of which one is chosen; in a narrow window they wrap.</summary>
internal sealed class ChoiceRow : Control
{
    private const float ButtonHeight = 40, Gap = 8;

    private readonly List<ButtonDisabled> _buttons = [];

    /// <summary>Of a button, in points.</summary>
    public float ButtonWidth { get; set; } = 88;

    /// <summary>Of all lines, in points.</summary>
    public float Height { get; private set; } = ButtonHeight;

    public IReadOnlyList<ButtonDisabled> Buttons => _buttons;

    public void Add(string title, Action click)
    {
        var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", SceneObject, it =>
            (it.Anchor, it.DesignSize) = ([MIN_SIDE, MAX_SIDE], new(ButtonWidth, ButtonHeight)))!;
        button.SceneObject.Name = title;
        button.SetTitle(title);
        button.OnButtonClick = _ => click();
        _buttons.Add(button);
    }

    /// <param name="index">-1 for none.</param>
    public void Choose(int index)
    {
        var titles = new List<SpriteText>();
        for (var i = 0; i < _buttons.Count; i++)
        {
            titles.Clear();
            _buttons[i].SceneObject.All(titles);
            foreach (var title in titles)
                (title.Font, title.ColorTag) = i == index ? (InterfaceFonts.Bold, "AccentColor") : (InterfaceFonts.Regular, "TextColor");
            // The tags set above are keys; this pass gets the lookups that turn them into colours
            // and sizes.
            UIUtils.ChangeStyleRecursively(_buttons[i].SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        }
    }

    public override void OnLayout()
    {
        var room = Size(inPoints: true).X;
        // A 400-point room gives (400 - 8) / 96, so 4. The inner Max keeps Clamp's bounds valid
        // without buttons, and the minimum of 1 prevents division by zero below.
        var inLine = Math.Clamp((int)((room - Gap) / (ButtonWidth + Gap)), 1, Math.Max(1, _buttons.Count));
        for (var i = 0; i < _buttons.Count; i++)
        {
            var (line, column) = Math.DivRem(i, inLine);
            var count = Math.Min(inLine, _buttons.Count - (line * inLine));
            // Centres each line by its own count: with 5 buttons in 400 points, the lines start at
            // 12 and 156.
            var left = (room - (count * (ButtonWidth + Gap)) + Gap) / 2;
            (_buttons[i].BorderMin, _buttons[i].BorderMax) =
                (new(MathF.Floor(left) + (column * (ButtonWidth + Gap)), 0), new(0, line * (ButtonHeight + Gap)));
        }
        Height = (((_buttons.Count + inLine - 1) / inLine) * (ButtonHeight + Gap)) - Gap;
    }
}
