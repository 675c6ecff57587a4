using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Says that one more Escape ends the program, and ends it then. A key too many costs nobody his work.</summary>
internal sealed class QuitQuestion : Control
{
    private const double ShownSeconds = 3;

    // From key to key: whoever closes one thing after the other is quicker than he reads. It is 1.5 less what frames make of it.
    private const double LeastPause = 1.45;

    // A question that had to wait for a screen comes later than its key.
    private const double DeafSeconds = 0.5;
    private const double FadeSeconds = 0.2;

    // Points, from the top: below the closed time machine.
    private const float Top = 72, Height = 44, Inside = 20;

    private SpriteText _text = null!;
    private double _since;
    private double _pressed;

    public static QuitQuestion Create(SceneObject parent)
    {
        var home = new SceneObject("Quit question", parent) { LocalPosition = new(0, 0, -100) };
        home.AddFloatingSurface();
        var text = home.AddText("text", "", before: it => it.HorizontalAlignment = HorizontalAlignment.Center);
        home.Active = false;
        return home.Add<QuitQuestion>(it => (it._text, it.Anchor, it.BorderMax) = (text, [CENTER, MAX_SIDE], new(0, Top)));
    }

    /// <param name="began">When the key went down, on the clock <see cref="Clock.Game"/>.</param>
    public void Press(double began)
    {
        if (SceneObject.Active && began - _pressed >= LeastPause && began - _since >= DeafSeconds)
        {
            ApplicationExtensions.Quit("the Escape key");
            return;
        }

        _text.Text = Localization.Localize("QUIT_QUESTION");
        (_pressed, _since, SceneObject.Active) = (began, Clock.Game, true);
    }

    public override void OnLayout()
    {
        base.OnLayout();

        // As wide as the whole text, not as what of it fitted before.
        DesignSize = new(MathF.Ceiling(_text.GetTextSizeSimple(_text.Text).X) + (2 * Inside), Height);
    }

    protected override void OnUpdate()
    {
        var age = Clock.Game - _since;
        Alpha = (float)Math.Clamp(Math.Min(age, ShownSeconds - age) / FadeSeconds, 0, 1);

        // Whoever clicks on something or presses another key stays, and may want to see what lies behind the question.
        if (age >= ShownSeconds || Input.Button(0) || (Input.AnyDown && !Input.Down(Key.Escape)))
            SceneObject.Active = false;
    }
}
