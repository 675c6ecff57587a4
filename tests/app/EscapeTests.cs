using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Escape takes back one thing at a time, and never the program by surprise.</summary>
public sealed class EscapeTests
{
    private static bool IsAsked => SceneObject.FindAny("Quit question")?.ActiveInHierarchy == true;

    [Fact]
    public void One_thing_at_a_time_the_innermost_first()
    {
        using var screen = new TonightScreen();
        var (stage, sheet) = (screen.Stage, screen.Panel.SettingsControl);
        screen.Click(sheet.DateBar.OpenGridDots!);
        stage.Step(30);
        var asked = new VisibleTonightParams(screen.Panel.VisibleTonightController.State!.VisibleTonightParams!);

        // A direction is being chosen on the sky.
        screen.Click(sheet.Settings.DirectionPick);
        screen.Settle();
        Assert.True(SceneObject.FindAny<VisibleTonightDirection>()!.IsRunning);
        Escape();
        Assert.Same(screen.Panel, screen.Navigation.TopPanel);
        Assert.Null(SceneObject.FindAny<VisibleTonightDirection>());
        Assert.Equal(asked, screen.Panel.VisibleTonightController.State.VisibleTonightParams);

        Assert.True(sheet.IsFull);
        Escape();
        Assert.Equal((false, 2), (sheet.IsFull, screen.Navigation.OpenedStack.Count));

        // A minimized panel comes up before it goes.
        screen.Navigation.MinimizeTopPanel();
        screen.Settle();
        Escape();
        Assert.Equal((false, 2), (screen.Panel.IsMinimized, screen.Navigation.OpenedStack.Count));
        Escape();
        Assert.Single(screen.Navigation.OpenedStack);

        // On the bare sky: what a service has open there, then the selection.
        var layer = new SkyLayer { IsOpen = true };
        ServiceInitializer.RegisterInstance(layer);
        ServiceInitializer.Require<ISelector>().Select(ServiceInitializer.Require<IObjects>().Sun);
        stage.Step(60);
        Escape();
        Assert.Equal((false, "Sun"), (layer.IsOpen, screen.Selected?.Name));
        Escape();
        Assert.Null(screen.Selected);
        Assert.False(IsAsked);

        // Whole at once, since it is there for moments only.
        stage.Press(Key.Escape);
        stage.Step(2);
        Assert.True(IsAsked);
        Assert.Equal("Press Escape again to quit", SceneObject.FindAny("Quit question/text")!.Get<SpriteText>()!.DisplayString);

        void Escape()
        {
            stage.Press(Key.Escape);
            screen.Settle();
        }
    }

    /// <summary>Three screens, closed before the last one stands. A dialog that comes meanwhile isn't meant.</summary>
    [Fact]
    public void What_is_pressed_while_a_screen_moves_is_done_after_it()
    {
        using var screens = new Screens();
        var (stage, navigation) = (screens.Stage, screens.Navigation);
        var first = screens.Open(new Screens.PageState());
        screens.Open(new Screens.OtherPageState());
        navigation.Open(new Screens.PageState());
        stage.Step(5);
        Press();
        Press();
        Assert.True(stage.StepUntil(() => navigation is { OpenedStack.Count: 2, IsTransitInProgress: false }, 7));
        stage.Step(5);
        Assert.Same(first, navigation.OpenedStack[^1]);

        Press();
        Press();
        var dialogs = SceneObject.FindAny<AlertManager>()!;
        Assert.True(dialogs.ShowAlertOk("x", null, "The disk is full", null));
        screens.Settle();
        stage.Step(30);
        Assert.Equal((1, true, false), (navigation.OpenedStack.Count, dialogs.IsAnyOpened(), IsAsked));

        void Press()
        {
            stage.Press(Key.Escape);
            stage.Step(5);
        }
    }

    /// <summary>Ten times in a second, or held for as long.</summary>
    [Fact]
    public void Only_who_has_read_the_question_leaves_the_program()
    {
        using var screens = new Screens();
        var (stage, quits) = (screens.Stage, 0);
        ApplicationExtensions.AddCanQuitCheck(() => quits++ < 0);
        screens.Open(new Screens.PageState());
        for (var i = 0; i < 10; i++)
        {
            stage.Press(Key.Escape);
            stage.Step(4);
        }

        stage.Hold(Key.Escape);
        stage.Step(60);
        stage.Release(Key.Escape);
        stage.Step(2);
        Assert.Equal((1, 0), (screens.Navigation.OpenedStack.Count, quits));

        stage.Step(4 * 60);
        Assert.False(IsAsked);
        for (var i = 0; i < 5; i++)
            stage.Press(Key.Escape);
        Assert.Equal((true, 0), (IsAsked, quits));

        // A click says no, and so does any other key.
        foreach (var no in new Action[] { () => stage.Click(5, 5), () => stage.Press(Key.Tab) })
        {
            no();
            Assert.False(IsAsked);
            stage.Press(Key.Escape);
            Assert.Equal((true, 0), (IsAsked, quits));
        }

        // Somebody who closes one screen after the other, at leisure.
        for (var i = 0; i < 4; i++)
        {
            stage.Step(54);
            stage.Press(Key.Escape);
            Assert.Equal((true, 0), (IsAsked, quits));
        }

        stage.Step(90);
        stage.Press(Key.Escape);
        Assert.Equal(1, quits);
    }

    /// <summary>A click and Escape at once, or some frames apart: on a busy machine both may arrive in one frame.</summary>
    [Fact]
    public void What_opens_and_closes_in_a_moment_leaves_the_sky_free()
    {
        using var program = new RunningProgram();
        var (stage, sky) = (program.Begin(draw: true), (ISkyCamera)SkyCoreBase.Viewer!);
        var (main, navigation) = (SceneObject.FindAny<MainScreenControlsRoot>()!, ServiceInitializer.Require<NavigationManager>());
        foreach (var button in new Control[] { main.TimeMachine.UpBell, main.MainButtonsBar.SearchButton })
            foreach (var frames in (ReadOnlySpan<int>)[-1, 0, 2])
            {
                if (frames < 0)
                    stage.Hold(Key.Escape);
                stage.Click(button.ScreenMiddle.X, button.ScreenMiddle.Y);
                stage.Release(Key.Escape);
                stage.Step(Math.Max(0, frames));
                if (frames >= 0)
                    stage.Press(Key.Escape);
                stage.Step(20);
                Assert.True(stage.StepUntil(() => !navigation.IsTransitInProgress, 5));

                // One that came too early for a screen on its way in wasn't meant for that.
                if (navigation.OpenedStack.Count > 1)
                    navigation.Back();
                stage.Step(2);
                Assert.True(stage.StepUntil(() => !navigation.IsTransitInProgress, 5));
                var before = sky.Forward;
                stage.Pull(new(400, 400), new(500, 400), 5, rest: 20);
                Assert.True((sky.Forward - before).Length > 0.02, $"{button.SceneObject.Name}, {frames} frames");
            }
    }

    private sealed class SkyLayer : IInnerBack
    {
        public bool IsOpen { get; set; }

        public bool TryInnerBack()
        {
            var wasOpen = IsOpen;
            IsOpen = false;
            return wasOpen;
        }
    }
}
