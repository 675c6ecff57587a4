/*
 * Checks AlertManager and its dialogs: one at a time, answered by click, key or closing, with
 * focus, size and animation following. The constructor builds the manager on a stage that isn't
 * drawn, and writes "left the program" when the back button isn't used up by a dialog. Ask opens a
 * question whose answer goes to _answers, so that list shows both what was answered and what
 * slipped past. Steps between the calls matter: they decide whether a box is flying in, standing
 * or leaving.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class DialogTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800, draw: false);
    private readonly List<string> _answers = [];
    private readonly AlertManager _manager;

    public DialogTests()
    {
        Dispatcher.Instance!.Ensure();
        _ = Orientation.Instance;
        var root = BaseInterface.Create<BaseInterface>().SceneObject;
        // The manager sits on a control that fills the interface, so its dialogs have the whole
        // screen as their room.
        _manager = root.AddFilling<Control>("dialogs").SceneObject.Add<AlertManager>();

        // As the main screen does.
        HardwareInputManager.BackPressed += () =>
        {
            if (!_manager.OnBackButtonPressed())
                _answers.Add("left the program");
        };
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void One_dialog_at_a_time_and_the_next_from_its_answer()
    {
        Assert.True(Ask("first", answer =>
        {
            // Runs inside the answer to the first dialog. The manager must count that one as done
            // before it calls back, or the next would be refused.
            _answers.Add(answer);
            Assert.True(Ask("next"));
        }));
        Assert.False(Ask("other"));
        Assert.Null(_manager.ShowCustomAlert("x", "Templates/Interface/Alerts/AlertOk", null));
        _stage.Step(20);
        Assert.Equal("first", _manager.OkCancel!.Title);

        // Both clicks of an impatient user meet the same button; the box turns round while it leaves.
        var ok = Middle(_manager.OkCancel.OkButton!);
        _stage.Click(ok.X, ok.Y);
        _stage.Click(ok.X, ok.Y);
        Assert.Equal([Alert.ButtonOk], _answers);
        Assert.Equal("next", _manager.OkCancel.Title);
        _stage.Step(30);
        Assert.True(_manager.OkCancel.IsOpened);
        // With no button chosen by key, Return means OK.
        _stage.Press(Key.Return);
        _stage.Step(20);
        Assert.Equal([Alert.ButtonOk, "next " + Alert.ButtonOk], _answers);
        Assert.False(_manager.IsAnyOpened() || _manager.IsAlertOpened || _manager.IsAnyAnimating());
    }

    /// <summary>Pressed while the box flies in, while it stands, and once more while it leaves.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(30)]
    public void Escape_answers_a_dialog_and_never_what_lies_below(int framesBefore)
    {
        // After 2 frames the box is still on its way in, after 30 it stands. The second Escape
        // meets a leaving box: it must neither answer again nor reach the handler that leaves the
        // program. Only the third, with the box gone, gets through.
        Ask("question");
        _stage.Step(framesBefore);
        _stage.Press(Key.Escape);
        _stage.Press(Key.Escape);
        Assert.Equal(["question " + Alert.ButtonCancel], _answers);
        _stage.Step(30);
        _stage.Press(Key.Escape);
        Assert.Equal("left the program", _answers[^1]);
    }

    /// <summary>
    /// The first Tab leads to Cancel, and Return then presses that and not OK, its meaning without
    /// a choice.
    /// </summary>
    [Fact]
    public void Return_presses_the_button_to_which_Tab_has_led()
    {
        Ask("question");
        _stage.Step(30);
        _stage.Press(Key.Tab);
        _stage.Press(Key.Return);
        Assert.Equal(["question " + Alert.ButtonCancel], _answers);
    }

    [Theory]
    [InlineData(Key.Down)]
    [InlineData(Key.Right)]
    public void Arrows_stay_in_a_dialog_and_who_leaves_it_is_where_he_was(Key first)
    {
        var root = SceneObject.FindAny<BaseInterface>()!;
        var behind = new SceneObject("behind", root.SceneObject).Add<Button>(button =>
            (button.DesignSize, button.MouseControl, button.OnButtonClick) = (new(200, 40), true, _ => Ask("question")));
        behind.SceneObject.LocalPosition = new(0, 0, 100);
        _stage.Step(2);
        // Gives the focus to the button behind, and Return then opens the dialog from there. This
        // is the place to which the focus has to return at the end.
        _stage.Press(Key.Tab);
        _stage.Press(Key.Return);
        _stage.Step(30);
        _stage.Press(first);
        // Whichever arrow comes first, it enters the dialog at Cancel and doesn't move on from the
        // button behind.
        Assert.Same(_manager.OkCancel!.CancelButton, root.KeyboardControl);
        _stage.Press(Key.Right);
        Assert.Same(_manager.OkCancel.OkButton, root.KeyboardControl);
        _stage.Press(Key.Return);
        _stage.Step(30);
        Assert.Same(behind, root.KeyboardControl);
    }

    [Fact]
    public void However_a_dialog_ends_the_next_one_opens()
    {
        Ask("closed from outside");
        _stage.Step(20);
        // Closing gives no answer, yet the manager must be free again at once, as the next line
        // opens a dialog without a step.
        _manager.OkCancel!.Close();
        Assert.True(_manager.ShowAlertOk("x", null, "short", _answers.Add));
        _stage.Step(20);

        // The one about the system's settings may interrupt.
        Assert.True(_manager.ShowSettingsAlert("x", null, "settings", _answers.Add));
        // The interrupted dialog was answered with OK on its behalf, so whoever waits for it isn't
        // left hanging. The one closed from outside has added nothing.
        Assert.Equal([Alert.ButtonOk], _answers);
        Assert.Equal("settings", _manager.Ok!.Text);

        _stage.Press(Key.Escape);
        var custom = _manager.ShowCustomAlert("x", "Templates/Interface/Alerts/AlertOkCancel", null)!;
        custom.ReportBack = true;
        _stage.Step(20);
        _stage.Press(Key.Escape);
        _stage.Step(30);
        // A custom dialog is made from a template for one use and is destroyed once it has left.
        Assert.False(custom.IsAlive());
    }

    [Fact]
    public void The_box_follows_window_and_texts()
    {
        Ask("title");
        _stage.Resize(340, 600);
        _stage.Step(30);
        var box = _manager.OkCancel!.BoxControl!;
        // A window of 340 leaves 324 for the box, 16 less; in a wide one it stops at 360.
        Assert.Equal(324, box.PixelSize.X);
        _stage.Resize(1280, 800);
        _stage.Step(30);
        Assert.Equal(360, box.PixelSize.X);

        var height = box.PixelSize.Y;
        _manager.OkCancel.Title = null;
        _stage.Step();
        // Without a title its line goes too, and the box shrinks by that height.
        Assert.InRange(height - box.PixelSize.Y, 30, 40);
        _manager.OkCancel.OkTitle = "Words that need more than half of the box";
        _stage.Step();
        // A long caption no longer fits beside the other button, so both are stacked: each may
        // take the width of 360 less 48, with OK above, as positions grow upwards.
        Assert.Equal(312, _manager.OkCancel.OkButton!.PixelSize.X);
        Assert.True(_manager.OkCancel.OkButton.PixelPosition.Y > _manager.OkCancel.CancelButton!.PixelPosition.Y);
    }

    /// <summary>Size of a box of 360 x 200 that grows from 40 x 30, opacity of its contents, and how far above its place one that drops is.</summary>
    [Theory]
    [InlineData(0.2, 200, 30, 0, float.NaN)]
    [InlineData(0.45, 360, 115, 0, float.NaN)]
    [InlineData(0.8, 360, 200, 0.5, float.NaN)]
    [InlineData(0, 360, 200, 1, 400 + 110)]
    [InlineData(1, 360, 200, 1, 0)]
    public void A_box_grows_or_drops(float progress, float width, float height, float content, float above)
    {
        var inside = new SceneObject("inside").Add<Control>();
        var box = new SceneObject("box").Add<Control>();
        var frame = new SceneObject("frame")
            .Add<Sprite9>(sprite => (sprite.BorderLeft, sprite.BorderRight, sprite.BorderTop, sprite.BorderBottom) = (20, 20, 15, 15));
        var animation = new SceneObject("animation").Add<AlertAnimation>(it => (it.Box, it.BoxBackground, it.BoxAlertContent, it.Style) =
            (box, frame, [inside], float.IsNaN(above) ? AlertAnimation.AnimationStyle.Center : AlertAnimation.AnimationStyle.Above));
        // The growing box starts at the sum of the frame's borders, 20 + 20 by 15 + 15. Width
        // comes first, 200 being half way from 40 to 360; then height, 115 being half way from 30
        // to 200; the contents appear last. A dropping box has its full size from the beginning
        // and starts 510 higher: half the screen, half the box and 10 more.
        animation.Init(new(360, 200));
        box.DesignSize = new(360, 200);
        animation.UpdateAnimationState(progress);
        Assert.Equal((width, height), (MathF.Round(box.DesignSize.X, 3), MathF.Round(box.DesignSize.Y, 3)));
        Assert.Equal(content, inside.Alpha, 0.001);
        // NaN marks the cases that grow and have no drop to check. It equals nothing, not even
        // itself, so it has to be asked for with IsNaN.
        if (!float.IsNaN(above))
            Assert.Equal(-above, box.BorderMax.Y, 0.01);
    }

    /// <summary>
    /// Listeners are asked in the order in which they were added, and the first true ends it, so
    /// "third" is never asked. An ignored tag is turned down before any listener hears of it, which
    /// is why the list stays at two entries.
    /// </summary>
    [Fact]
    public void The_first_who_has_something_to_show_ends_the_search()
    {
        var asked = new List<string>();
        foreach (var (name, shows) in new[] { ("first", false), ("second", true), ("third", true) })
        {
            _manager.AddListener(tag =>
            {
                asked.Add($"{name} {tag}");
                return shows;
            });
        }

        Assert.True(_manager.ShowServerAlert("launch"));
        _manager.IgnoreAlert = tag => tag == "intro";
        Assert.False(_manager.ShowServerAlert("intro"));
        Assert.Equal(["first launch", "second launch"], asked);
    }

    /// <summary>
    /// Controls count from the middle of the screen, clicks from its corner.
    /// </summary>
    private static Vector2 Middle(Control control) => control.PixelPosition + (new Vector2(Screen.Width, Screen.Height) / 2);

    /// <summary>
    /// False means that the manager has refused the dialog, and then no answer follows. Without a
    /// callback of its own the answer is noted behind the title, which tells apart whose it was.
    /// </summary>
    private bool Ask(string title, Action<string>? answered = null) =>
        _manager.ShowAlert("test", title, "A question?", "Yes", "No", answered ?? (answer => _answers.Add($"{title} {answer}")));
}
