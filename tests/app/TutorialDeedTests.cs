/*
 * Does what the tutorials ask for, with mouse, touch and keys on the running app, and checks that
 * the right deed completes the right one. The first three tests bring the app to the point just
 * before the deed and hand the deed itself to Done, which demands that the tutorial is open before
 * and completed after. The others follow the guide's card and compare its text with what has been
 * done, or check the list of tutorials. Within a test the parts share one app, so each leaves its
 * screen before the next begins.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Each tutorial gets its check mark by what it asks for alone.</summary>
public sealed class TutorialDeedTests : TutorialTest
{
    private const int Jupiter = 5;

    [Fact]
    public void On_the_sky()
    {
        // Travel in time.
        Click(Main.TimeMachine);
        Stage.Step(30);
        // Opening the time machine stays outside the deed: Done fails if that alone had completed
        // the tutorial.
        Done(7, () => Drag(Main.TimeMachine.TimeSpinner, new(-150, 0)));
        Click(Main.TimeMachine.UpReset);
        Stage.Step(30);
        // The later parts need the present sky again, so the way back is checked before the time
        // machine is closed.
        Assert.True(ServiceInitializer.Instance<ISkyCore>()!.TimeProvider.Now);
        Stage.Press(Key.Escape);
        Stage.Step(30);

        // More stars or fewer.
        Click(Main.FastSettings.ToFullButton);
        Stage.Step(30);
        Done(6, () => Drag(Main.FastSettings.Controller.MagnitudeSlider!, new(60, 0)));
        Stage.Press(Key.Escape);
        Stage.Step(30);

        // Along its path.
        var jupiter = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, Jupiter)!;
        LookAt(jupiter);
        // LookAt has left Jupiter in the middle of the view with nothing chosen, so a click there
        // must choose it.
        var middle = Middle();
        Stage.Click(middle.X, middle.Y);
        Stage.Step(60);
        Assert.Same(jupiter, ServiceInitializer.Instance<ISelector>()!.Selection!.SelectedObject);
        Done(8, () =>
        {
            Stage.Touch(0, middle);
            // The finger rests before it moves, so that this is a hold and not a plain drag of the
            // sky.
            Stage.Step(45);
            for (var i = 1; i <= 20; i++)
            {
                // Goes 3 pixels further right and down with each frame, up to 60 both ways, as a
                // single jump would be no movement along a path.
                Stage.Touch(0, middle + new Vector2(3 * i));
                Stage.Step();
            }

            Stage.Lift(0);
            Stage.Step(20);
        });
    }

    [Fact]
    public void On_the_screens()
    {
        // Its name leads to its card, and that to its passes.
        LookAt(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, Jupiter)!);
        var middle = Middle();
        Stage.Click(middle.X, middle.Y);
        Stage.Step(60);
        Done(2, () =>
        {
            // The caption's room is measured from the middle of the screen, a click from its
            // corner, so the middle is added.
            var name = SceneObject.FindAny<CaptionsScript>()!.RoomOfChosen!.Value.Middle + middle;
            Stage.Click(name.X, name.Y);
            Settle();
        });
        // The events are opened before the deed, so that this click can't be what completes the
        // tutorial.
        Click("Events");
        Stage.Step(40);
        Done(9, () =>
        {
            Click("View all");
            Settle();
        });
        Navigation.BackToMainScreen();
        Settle();

        // By its name.
        Click("Search");
        Settle();
        // Typing comes before the deed, as finding the target alone must not count.
        Stage.Type("sat");
        Stage.Step(40);
        Done(1, () =>
        {
            Click(Wait<ObjectCell>(IsSaturn, "Saturn").TargetButton!);
            Settle();
        });
        Navigation.BackToMainScreen();
        Settle();

        // The Moon's times.
        Click("Calendar");
        Settle();
        Click("Moon");

        // Until its times are worked out, those of the day's events stand there.
        Assert.True(Stage.StepUntil(() => SceneObject.FindAny<MoonCalendarBlock>() is { FinalAlpha: > 0.99f }));
        var links = new List<HrefButton>();
        // Searches inside the Moon's block alone, as links elsewhere on the screen would not be
        // its times.
        SceneObject.FindAny<MoonCalendarBlock>()!.SceneObject.All(links, false);
        Done(13, () => Click(links.First(link => link.FinalAlpha > 0.99f)));
        Settle();
        Navigation.BackToMainScreen();
        Settle();

        // The news.
        Click("Menu");
        Settle();
        Click("News");
        Settle();
        Done(12, () =>
        {
            Click(Wait<NewsCell>(article => article.FinalAlpha > 0, "an article"));
            Settle();
        });
    }

    [Fact]
    public void With_reminders()
    {
        Click(Main.TimeMachine);
        Stage.Step(30);
        Drag(Main.TimeMachine.TimeSpinner, new(-150, 0));
        Click(Main.TimeMachine.UpBell);
        Stage.Step(30);
        // The dialog is open already, so what is tested is the confirmation and not the click on
        // the bell.
        Done(10, () => Click("Remind me"));
        Stage.Step(30);
        Stage.Press(Key.Escape);
        Stage.Step(30);

        Click("Tonight");
        Settle();

        // In each row the first time may be over; the second is still to come.
        var link = Wait<HrefButton>(link => link.FinalAlpha > 0, "a second time", which: 1);
        // The position is read after these frames, so that a row that still moves isn't missed by
        // the press below.
        Stage.Step(200);
        var time = link.ScreenMiddle;
        // A drag from a point to itself is a long press without movement.
        Stage.Drag(time, time, 2);
        Stage.Step(30);
        Done(11, () => Click("Remind me"));
    }

    /// <summary>The dot goes with the reading, the tick comes with the deed: also of what this computer can't do.</summary>
    [Fact]
    public void The_list_shows_what_was_read_and_done()
    {
        Click("Menu");
        Settle();
        Click("Tutorials");
        Settle();
        var panel = Assert.IsType<TutorialsPanel>(Navigation.TopPanel);
        Assert.Equal(13, panel.TutorialsList.ItemCount(0));
        panel.TutorialsList.ScrollToPos(20, false, false);
        Stage.Step(3);
        // Reads the place the list really took, which need not be the 20 asked for, to compare it
        // after the way back.
        var place = panel.TutorialsList.ScrollPosition;
        Click("Travel in time");
        Settle();
        Stage.Press(Key.Escape);
        Settle();
        Assert.Equal(place, panel.TutorialsList.ScrollPosition, 1.0);
        // Reading the instructions marks the tutorial as viewed and must leave it uncompleted.
        Assert.Equal((true, false), (Experience.Tutorial("Tutorial07")!.IsViewed, Experience.Tutorial("Tutorial07")!.IsCompleted));
        // The wheel acts where the pointer is, so it has to be over the list first.
        Stage.Point(panel.TutorialsList.ScreenMiddle.X, panel.TutorialsList.ScreenMiddle.Y);
        Stage.Wheel(-5);
        Stage.Step(60);
        Click("Correct the compass");
        Settle();
        Assert.Equal((true, false), (Experience.Tutorial("Tutorial05")!.IsViewed, Experience.Tutorial("Tutorial05")!.IsCompleted));
        Stage.Press(Key.Escape);
        Settle();
    }

    /// <summary>The journey completes the tutorial, but whoever is somewhere else in time has still to learn how to come back.</summary>
    [Fact]
    public void Time_travellers_are_led_back()
    {
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        // The first round leaves the instructions by the button, the second by Escape. In the
        // second the tutorial is completed from the start, and the guide must lead through it all
        // the same.
        for (var round = 0; round < 2; round++)
        {
            Follow("Tutorial07", byEscape: round == 1);
            Assert.StartsWith("Click the date", guide.Step.Description.Text, StringComparison.Ordinal);
            Click(Main.TimeMachine);
            Stage.Step(30);
            Assert.StartsWith("Drag the scale", guide.Step.Description.Text, StringComparison.Ordinal);
            Drag(Main.TimeMachine.TimeSpinner, new(-150, 0));
            Stage.Step(30);
            Assert.True(Experience.Tutorial("Tutorial07")!.IsCompleted);
            // Completed, but the card stays until the time is back at now.
            Assert.Equal((true, "Click the small clock to come back to now."), (guide.Card.SceneObject.Active, guide.Step.Description.Text));
            Click(Main.TimeMachine.UpReset);
            Stage.Step(30);
            Assert.False(guide.Card.SceneObject.Active);
            Stage.Press(Key.Escape);
            Stage.Step(30);
        }
    }

    /// <summary>Whoever has chosen a planet long ago and sees it can follow it. Out of view it is of no use, unless it was chosen for this.</summary>
    [Fact]
    public void What_was_chosen_before_counts_while_it_is_seen()
    {
        var (guide, selector) = (SceneObject.FindAny<TutorialGuide>()!, ServiceInitializer.Require<ISelector>());
        var jupiter = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, Jupiter)!;
        selector.Select(jupiter);
        Stage.Step(200);
        // Each round starts with Jupiter chosen earlier and in view, which counts as the first
        // step done. Turned away, the guide asks for a choice again. Chosen anew while the
        // tutorial runs, it counts even out of view.
        foreach (var (tutorial, first, second) in ((string, string, string)[])
            [("Tutorial08", "Click a planet", "Hold the mouse"), ("Tutorial02", "Click a star", "Click the name")])
        {
            Follow(tutorial);
            Tells(second);
            TurnAway();
            Tells(first);
            selector.Selection!.SelectedObject = null;
            // Lets the guide run with nothing chosen, so that the next choice is a new one.
            Stage.Step(5);
            selector.Select(jupiter);
            Stage.Step(200);
            Tells(second);
            TurnAway();
            Tells(second);
            // A second half turn brings Jupiter back into view, where the next tutorial needs it.
            TurnAway();
        }

        void TurnAway()
        {
            ((SkyViewer)SkyCoreBase.Viewer!).LookAt(-SkyCoreBase.Viewer!.Forward);
            Stage.Step(30);
        }

        void Tells(string step) => Assert.StartsWith(step, guide.Step.Description.Text, StringComparison.Ordinal);
    }

    /// <summary>Also a click on today, which is chosen from the start.</summary>
    [Fact]
    public void A_clicked_day_leads_to_the_Moons_times()
    {
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        Follow("Tutorial13");
        Click("Calendar");
        Settle();
        Click(SceneObject.FindAny<CalendarGridController>()!.CalendarTab.Elements["1"]);
        Stage.Step(60);
        // Today is chosen from the start and another tab has been opened, but neither is a click
        // on a day.
        Assert.Equal("Click a day.", guide.Step.Description.Text);
        // The day on which the base class sets the clock.
        Click("24");
        Stage.Step(60);
        Assert.StartsWith("Click one of its times", guide.Step.Description.Text, StringComparison.Ordinal);
    }

    /// <summary>A star may never set, and has no passes then.</summary>
    [Fact]
    public void Passes_are_learnt_from_a_planet()
    {
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        Follow("Tutorial09");
        var polaris = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Star, 11767)!;
        // The star's card must leave the guide at its first step; the planet's leads it on to the
        // next.
        foreach (var (obj, next) in ((SkyObject, string)[])
            [(polaris, "Click a planet"), (ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, Jupiter)!, "Click “Events”")])
        {
            Navigation.Open(new ObjectInfoCardState(obj, NavigationSource.Button));
            Settle();
            Assert.StartsWith(next, guide.Step.Description.Text, StringComparison.Ordinal);
            Navigation.BackToMainScreen();
            Settle();
        }
    }

    /// <summary>
    /// Choosing brings the object to the middle within the frames that follow. The choice is then
    /// taken back while the view stays, so that a test can click the object itself.
    /// </summary>
    private void LookAt(SkyObject obj)
    {
        ServiceInitializer.Instance<ISelector>()!.Select(obj);
        Stage.Step(200);
        ServiceInitializer.Instance<ISelector>()!.Selection!.SelectedObject = null;
        Stage.Step(30);
    }

    private static Vector2 Middle() => new Vector2(Screen.Width, Screen.Height) / 2;
}
