/*
 * Checks how MouseController turns presses and drags into begin, move, click and end events. The
 * controller is advanced by its Update, so each test adds a Driver component that calls it from
 * OnUpdate while the Stage supplies frames and pointer input. Listeners write to a list or to
 * counters, which are compared after a few more steps.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class MouseControllerTests
{
    [Fact]
    public void A_press_is_a_click_unless_it_strays_and_only_gestures_end()
    {
        using var stage = new Stage(draw: false);
        var told = new List<string>();
        MouseController.OnBeginEvent += _ => told.Add("begin");
        MouseController.OnEndEvent += () => told.Add("end");
        MouseController.OnClickEvent += (_, _) => told.Add("click");
        MouseController.OnMoveEvent += (_, _, _) => told.Add("move");
        new SceneObject("Driver").Add<Driver>();

        stage.Step(3);
        stage.Click(100, 100);
        stage.Step(2);
        Assert.Equal(["begin", "click", "end"], told);

        told.Clear();
        stage.Drag(new(100, 100), new(160, 100), 0.1);
        stage.Step(2);
        Assert.Equal("begin", told[0]);
        Assert.Contains("move", told);
        Assert.DoesNotContain("click", told);
        Assert.Equal("end", told[^1]);

        told.Clear();
        // The pointer ends 60 away, past the click limit of 19.2 asserted below, so no click
        // comes; with 0 in place of 0.1 no move is told either.
        stage.Drag(new(100, 100), new(160, 100), 0);
        stage.Step(2);
        Assert.Equal(["begin", "end"], told);

        told.Clear();
        stage.Drag(new(100, 100), new(160, 100), 0.1, button: 1);
        stage.Step(2);
        Assert.DoesNotContain("click", told);
        Assert.Equal(19.2f, MouseController.ClickLimit(), 0.01f);
    }

    [Fact]
    public void A_click_whose_listener_throws_comes_once()
    {
        using var stage = new Stage(draw: false);
        var (clicks, ends) = (0, 0);
        MouseController.OnEndEvent += () => ends++;
        MouseController.OnClickEvent += (_, _) =>
        {
            clicks++;
            throw new InvalidOperationException("lost");
        };
        new SceneObject("Driver").Add<Driver>();
        stage.Step(3);
        stage.Click(100, 100);
        stage.Step(5);
        // One of each: the exception neither repeats the click during the five steps nor keeps the
        // end event from coming.
        Assert.Equal((1, 1), (clicks, ends));
        Assert.Single(stage.TakeFailures());
    }

    private sealed class Driver : Component
    {
        protected override void OnUpdate() => MouseController.Update();
    }
}
