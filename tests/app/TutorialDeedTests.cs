using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the tutorials say is done word by word, with the mouse, and each gets its check mark by that alone.</summary>
public sealed class TutorialDeedTests : IDisposable
{
    private const int Jupiter = 5;

    private readonly Stage _stage = new(1000, 800) { IsBlind = true };
    private readonly MainScreenControlsRoot _main;

    public TutorialDeedTests()
    {
        WallClock.Utc = new DateTime(2026, 12, 24, 23, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(30);
        _main = SceneObject.FindAny<MainScreenControlsRoot>()!;
    }

    private static NavigationManager Navigation => ServiceInitializer.Instance<NavigationManager>()!;
    private static Experience Experience => ServiceInitializer.Instance<IExperienceProvider>()!.Experience!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void On_the_sky()
    {
        // Travel in time.
        Click(_main.TimeMachine);
        _stage.Step(30);
        Done(7, () => Drag(_main.TimeMachine.timeSpinner, new(-150, 0)));
        Click(_main.TimeMachine.upReset);
        _stage.Step(30);
        Assert.True(ServiceInitializer.Instance<ISkyCore>()!.TimeProvider.Now);
        _stage.Press(Key.Escape);
        _stage.Step(30);

        // More stars or fewer.
        Click(_main.FastSettings.toFullButton);
        _stage.Step(30);
        Done(6, () => Drag(_main.FastSettings.controller.magnitudeSlider!, new(60, 0)));
        _stage.Press(Key.Escape);
        _stage.Step(30);

        // Along its path.
        var jupiter = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, Jupiter)!;
        LookAt(jupiter);
        var middle = Middle();
        _stage.Click(middle.X, middle.Y);
        _stage.Step(60);
        Assert.Same(jupiter, ServiceInitializer.Instance<ISelector>()!.Selection!.SelectedObject);
        Done(8, () =>
        {
            _stage.Touch(0, middle);
            _stage.Step(45);
            for (var i = 1; i <= 20; i++)
            {
                _stage.Touch(0, middle + new Vector2(3 * i));
                _stage.Step();
            }

            _stage.Lift(0);
            _stage.Step(20);
        });
    }

    [Fact]
    public void On_the_screens()
    {
        // Its name leads to its card, and that to its passes.
        LookAt(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, Jupiter)!);
        var middle = Middle();
        _stage.Click(middle.X, middle.Y);
        _stage.Step(60);
        Done(2, () =>
        {
            var name = SceneObject.FindAny<CaptionsScript>()!.RoomOfChosen!.Value.Middle + middle;
            _stage.Click(name.X, name.Y);
            Settle();
        });
        Click("Events");
        _stage.Step(40);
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
        _stage.Type("sat");
        _stage.Step(40);
        Done(1, () =>
        {
            Click(Wait<ObjectCell>(IsSaturn, "Saturn").targetButton!);
            Settle();
        });
        Navigation.BackToMainScreen();
        Settle();

        // The Moon's times.
        Click("Calendar");
        Settle();
        Click("Moon");

        // Until its times are worked out, those of the day's events stand there.
        Assert.True(_stage.StepUntil(() => SceneObject.FindAny<MoonCalendarBlock>() is { FinalAlpha: > 0.99f }));
        var links = new List<HrefButton>();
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
        Click(_main.TimeMachine);
        _stage.Step(30);
        Drag(_main.TimeMachine.timeSpinner, new(-150, 0));
        Click(_main.TimeMachine.upBell);
        _stage.Step(30);
        Done(10, () => Click("Remind me"));
        _stage.Step(30);
        _stage.Press(Key.Escape);
        _stage.Step(30);

        Click("Tonight");
        Settle();

        // In each row the first time may be over; the second is still to come.
        var link = Wait<HrefButton>(link => link.FinalAlpha > 0, "a second time", which: 1);
        _stage.Step(200);
        var time = link.ScreenMiddle;
        _stage.Drag(time, time, 2);
        _stage.Step(30);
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
        _stage.Step(3);
        var place = panel.TutorialsList.scrollPosition;
        Click("Travel in time");
        Settle();
        _stage.Press(Key.Escape);
        Settle();
        Assert.Equal(place, panel.TutorialsList.scrollPosition, 1.0);
        Assert.Equal((true, false), (Experience.Tutorial("Tutorial07")!.IsViewed, Experience.Tutorial("Tutorial07")!.IsCompleted));
        _stage.Point(panel.TutorialsList.ScreenMiddle.X, panel.TutorialsList.ScreenMiddle.Y);
        _stage.Wheel(-5);
        _stage.Step(60);
        Click("Correct the compass");
        Settle();
        Assert.Equal((true, false), (Experience.Tutorial("Tutorial05")!.IsViewed, Experience.Tutorial("Tutorial05")!.IsCompleted));
        _stage.Press(Key.Escape);
        Settle();
    }

    /// <summary>The journey completes the tutorial, but whoever is somewhere else in time has still to learn how to come back.</summary>
    [Fact]
    public void Time_travellers_are_led_back()
    {
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        for (var round = 0; round < 2; round++)
        {
            Follow("Tutorial07");
            Assert.StartsWith("Click the date", guide.Step.Description.Text, StringComparison.Ordinal);
            Click(_main.TimeMachine);
            _stage.Step(30);
            Assert.StartsWith("Drag the scale", guide.Step.Description.Text, StringComparison.Ordinal);
            Drag(_main.TimeMachine.timeSpinner, new(-150, 0));
            _stage.Step(30);
            Assert.True(Experience.Tutorial("Tutorial07")!.IsCompleted);
            Assert.Equal((true, "Click the small clock to come back to now."), (guide.Card.SceneObject.Active, guide.Step.Description.Text));
            Click(_main.TimeMachine.upReset);
            _stage.Step(30);
            Assert.False(guide.Card.SceneObject.Active);
            _stage.Press(Key.Escape);
            _stage.Step(30);
        }
    }

    /// <summary>What was taken back is to be done again, and who follows a tutorial for the second time is done with the same deed.</summary>
    [Fact]
    public void Its_steps_stand_where_they_can_be_done()
    {
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        for (var round = 0; round < 2; round++)
        {
            Follow("Tutorial10");
            Click(_main.TimeMachine);
            _stage.Step(30);
            Drag(_main.TimeMachine.timeSpinner, new(-150 - (round * 50), 0));
            Click(_main.TimeMachine.upBell);
            _stage.Step(30);
            Assert.StartsWith("Choose how long", guide.Step.Description.Text, StringComparison.Ordinal);
            Click("Cancel");
            _stage.Step(60);
            Assert.Equal((true, "Click the bell."), (guide.Card.SceneObject.Active, guide.Step.Description.Text));
            Click(_main.TimeMachine.upBell);
            _stage.Step(30);
            Click("Remind me");
            for (var frame = 0; frame < 60; frame++, _stage.Step())
                Assert.False(guide.Card.SceneObject.Active && guide.Step.Description.Text == "Click the bell.");
            Assert.False(guide.Card.SceneObject.Active);
            Click(_main.TimeMachine.upReset);
            _stage.Step(30);
            _stage.Press(Key.Escape);
            _stage.Step(60);
        }

        // Read ahead by hand, but nothing of it can be done on the sky.
        Follow("Tutorial13");
        Click("Calendar");
        Settle();
        Click(guide.NextButton);
        Click(guide.NextButton);
        _stage.Step(2);
        Assert.StartsWith("Click one of its times", guide.Step.Description.Text, StringComparison.Ordinal);
        Navigation.BackToMainScreen();
        Settle();
        Assert.StartsWith("Click “Calendar”", guide.Step.Description.Text, StringComparison.Ordinal);
    }

    /// <summary>A star may never set, and has no passes then.</summary>
    [Fact]
    public void Passes_are_learnt_from_a_planet()
    {
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        Follow("Tutorial09");
        var polaris = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Star, 11767)!;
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

    [Fact]
    public void The_buttons_below_a_photo_stay_free()
    {
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        Follow("Tutorial01");
        using var picture = new Texture(64, 64, PixelFormat.Rgb8);
        var storing = ServiceInitializer.Instance<IDataProvider>()!.CreatePhoto(picture, null, MetadataConstructor.CreateMetadata(), 16, 16);
        Assert.True(_stage.StepUntil(() => storing.IsCompleted));
        Navigation.Open(new PhotoViewState(NavigationSource.Button, "test", 0));
        Settle();
        Assert.Equal(0, guide.Card.alpha);
        Navigation.BackToMainScreen();
        Settle();
        Assert.Equal(1, guide.Card.alpha);
    }

    /// <summary>Over the sky and over the screen to which it leads, in a wide window and in a narrow one.</summary>
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(500, 900)]
    public void Its_steps_go_along_and_leave_the_buttons_free(int width, int height)
    {
        _stage.Resize(width, height);
        Settle();
        var guide = SceneObject.FindAny<TutorialGuide>()!;
        Follow("Tutorial01");
        _stage.Press(Key.Escape);
        Assert.False(guide.Card.SceneObject.Active);
        Follow("Tutorial01");
        Assert.Equal((true, "Click “Search” below the sky."), (guide.Card.SceneObject.Active, guide.Step.Description.Text));
        foreach (var control in (ReadOnlySpan<Control>)[_main.MainButtonsBar, _main.FastSettings, _main.TimeMachine])
            Assert.True(AreApart(guide.Card, control), control.GetType().Name);

        // By hand too.
        if (height > width)
            Click(guide.NextButton);
        Click("Search");
        Settle();
        Assert.StartsWith("Type a name", guide.Step.Description.Text, StringComparison.Ordinal);
        Assert.True(AreApart(guide.Card, _main.FloatingButton));
        Done(1, () =>
        {
            Click(SceneObject.FindAny<SearchTabControl>()!._editText!);
            _stage.Type("sat");
            var saturn = Wait<ObjectCell>(IsSaturn, "Saturn");
            Assert.StartsWith("Click the target", guide.Step.Description.Text, StringComparison.Ordinal);
            Click(saturn.targetButton!);
            Settle();
        });
        Assert.False(guide.Card.SceneObject.Active);

        static bool AreApart(Control one, Control other)
        {
            var (away, room) = (Vector2.Abs(one.position - other.position), (one.size + other.size) / 2);
            return away.X >= room.X || away.Y >= room.Y;
        }
    }

    /// <summary>From its steps to the sky.</summary>
    private void Follow(string tutorial)
    {
        Navigation.Open(new InstructionsState(NavigationSource.Item, ServiceInitializer.Instance<IExperienceProvider>()!, Experience.Tutorial(tutorial)!, 0));
        Settle();
        Click(_main.FloatingButton);
        Settle();
    }

    private void Settle()
    {
        _stage.Step(2);
        Assert.True(_stage.StepUntil(() => !Navigation.IsTransitInProgress, 5));
        _stage.Step(30);
    }

    /// <summary>On what stands there to be read.</summary>
    private void Click(string title)
    {
        Click(Wait<SpriteText>(it => it.Text == title && it.FinalAlpha > 0.5f, $"\"{title}\""));
    }

    /// <summary>The first of a kind, once it's there: lists wait for what is worked out or read beside the frames.</summary>
    private T Wait<T>(Func<T, bool> isMeant, string name, int which = 0) where T : Component
    {
        T? found = null;
        var all = new List<T>();
        Assert.True(_stage.StepUntil(() =>
        {
            all.Clear();
            SceneObject.FindAll(all);
            return (found = all.Where(isMeant).ElementAtOrDefault(which)) != null;
        }), $"Nowhere stands {name}");
        return found!;
    }

    /// <summary>The deed is what marks it, nothing before.</summary>
    private void Done(int number, Action deed)
    {
        var tutorial = Experience.Tutorial($"Tutorial{number:00}")!;
        Assert.False(tutorial.IsCompleted, $"{number} is done too early");
        deed();
        _stage.Step(10);
        Assert.True(tutorial.IsCompleted, $"{number} isn't done");
    }

    private void LookAt(SkyObject obj)
    {
        ServiceInitializer.Instance<ISelector>()!.Select(obj);
        _stage.Step(200);
        ServiceInitializer.Instance<ISelector>()!.Selection!.SelectedObject = null;
        _stage.Step(30);
    }

    private static bool IsSaturn(ObjectCell row) => row.textsControl!.nameText.Text == "Saturn";

    private static Vector2 Middle() => new Vector2(Screen.Width, Screen.Height) / 2;

    private void Click(Control control)
    {
        var at = control.ScreenMiddle;
        _stage.Click(at.X, at.Y);
    }

    private void Drag(Control control, Vector2 way)
    {
        _stage.Drag(control.ScreenMiddle, control.ScreenMiddle + way, 0.3);
        _stage.Step(30);
    }
}
