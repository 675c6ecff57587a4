using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class InputTests : IDisposable, IInputSource
{
    private readonly Stage _stage = new(draw: false);
    private readonly Queue<Action<InputFrame>> _frames = new();

    public InputTests() => Input.Source = this;

    public void Dispose() => _stage.Dispose();

    void IInputSource.Read(InputFrame frame)
    {
        if (_frames.TryDequeue(out var fill))
            fill(frame);
    }

    [Fact]
    public void A_tap_within_one_frame_is_held_for_one()
    {
        _frames.Enqueue(f =>
        {
            f.Press(0);
            f.Press(Key.A);
            f.Release(0);
            f.Release(Key.A);
            f.Press(0);
            f.Release(0);
        });

        Assert.Equal("B1 A1 d1, B0 A0 d0, B1 A0 d0, B0 A0 d0, B0 A0 d0", string.Join(", ", Enumerable.Range(0, 5).Select(_ =>
        {
            _stage.Step();
            return $"B{(Input.Button(0) ? 1 : 0)} A{(Input.Held(Key.A) ? 1 : 0)} d{(Input.Down(Key.A) ? 1 : 0)}";
        })));
    }

    [Fact]
    public void The_pointer_is_the_mean_of_the_touches_and_stays_there()
    {
        _frames.Enqueue(f =>
        {
            f.Touch(0, new(100, 200));
            f.Touch(1, new(300, 400));
        });
        _frames.Enqueue(f => f.Touch(0, new(110, 200)));
        _frames.Enqueue(f =>
        {
            f.Lift(0);
            f.Lift(1);
        });

        _stage.Step();
        Assert.Equal((new Vector2(200, 300), true, true), (Input.Pointer, Input.PointerIsTouch, Input.Button(0)));
        Assert.All(Input.Touches, t => Assert.Equal(TouchPhase.Began, t.Phase));
        _stage.Step();
        Assert.Equal([(TouchPhase.Moved, new Vector2(10, 0)), (TouchPhase.Stationary, Vector2.Zero)], Input.Touches.Select(t => (t.Phase, t.Delta)));
        _stage.Step();
        Assert.All(Input.Touches, t => Assert.Equal(TouchPhase.Ended, t.Phase));
        Assert.False(Input.Button(0));
        _stage.Step();
        Assert.Empty(Input.Touches);
        Assert.Equal((new Vector2(205, 300), true), (Input.Pointer, Input.PointerIsTouch));

        _frames.Enqueue(f => f.Move(new(5, 6)));
        _stage.Step();
        Assert.Equal((new Vector2(5, 6), false), (Input.Pointer, Input.PointerIsTouch));
    }

    [Fact]
    public void A_chord_keeps_its_modifier_though_that_is_let_go_first()
    {
        _frames.Enqueue(f => f.Press(Key.LeftControl));
        _frames.Enqueue(f =>
        {
            f.Press(Key.C);
            f.Release(Key.LeftControl);
            f.Release(Key.C);
        });
        _stage.Step(2);
        Assert.True(Input.Down(Key.C) && Input.Held(Key.LeftControl));
        _stage.Step();
        Assert.False(Input.AnyHeld);
    }

    [Fact]
    public void Another_window_in_front_lets_all_keys_go()
    {
        _frames.Enqueue(f =>
        {
            f.Press(Key.LeftControl);
            f.Press(1);
            f.ReleaseAll();
        });
        _stage.Step();
        Assert.True(Input.Held(Key.LeftControl) && Input.Button(1) && Input.AnyHeld);
        _stage.Step();
        Assert.True(Input.Up(Key.LeftControl));
        Assert.False(Input.Held(Key.LeftControl) || Input.Button(1) || Input.AnyHeld);
    }

    [Fact]
    public void Text_is_only_what_the_input_method_has_finished()
    {
        Input.Source = _stage;
        _stage.Type("lost");
        Assert.Equal("", Input.Text);

        Input.StartText(new Rect(10, 10, 2, 20));
        _stage.Compose("かせ");
        Assert.Equal(("", "かせ"), (Input.Text, Input.Composition.Text));
        _stage.Compose("");
        _stage.Type("火星");
        Assert.Equal(("火星", ""), (Input.Text, Input.Composition.Text));
        _stage.Step();
        Assert.Equal("", Input.Text);
    }
}
