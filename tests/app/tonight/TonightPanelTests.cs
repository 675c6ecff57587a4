using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Server;
using Ostrel.Orvid;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Tonight's list, used as people use it.</summary>
public sealed class TonightPanelTests
{
    [Fact]
    public void The_night_is_rated_and_sorted_as_the_tabs_say()
    {
        using var screen = new TonightScreen();
        var page = screen.Panel.stargazing.stargazingPage;
        Assert.Equal((77, true), (page.indexControl.Index, page.conditionText.IsRunning));
        Assert.Equal(80, page.indexControl.fill.DesignSize.Y);
        Assert.Equal(["15:54 – 8:04", "Waxing gibbous (100%)", "≈ 80%", "– unknown"], page.rows.Select(static row => row.value.Text));
        Assert.False(screen.Panel.stargazing.pageTabControl.IsRunning, "nobody tells the weather");

        Assert.Equal(["Full Moon", "Lunar perigee", "Jupiter", "Mars", "Saturn", "Venus", "Moon"], screen.Rows.Take(7));
        screen.Click(screen.List._sortingTab!.elements["3"]);
        Assert.Equal(["Moon", "Venus", "Jupiter"], screen.Rows.Where(static name => name is not ("Full Moon" or "Lunar perigee")).Take(3));

        // The next opening begins where this one ended.
        screen.Navigation.Back();
        screen.Settle();
        screen.Open();
        Assert.Equal(("3", SortingType.Magnitude), (screen.List._sortingTab!.Selected, SortBaseList.GetSortingType(screen.List.GetSortingTab())));
    }

    /// <summary>At noon the space station is far below the horizon, and yet its pass in the evening outshines the stars.</summary>
    [Fact]
    public void What_passes_stands_by_the_brightness_of_its_pass()
    {
        using var screen = new TonightScreen("2026-11-24 12:00");
        screen.Click(screen.List._sortingTab!.elements["3"]);
        Assert.Equal(["Full Moon", "Moon", "Venus", "ISS", "Jupiter"], screen.Rows.Take(5));
    }

    /// <summary>Before sunrise the list has what is left of the night, the card rates the same one, and each arrow leads one night on.</summary>
    [Fact]
    public void A_night_is_called_by_its_evening()
    {
        using var screen = new TonightScreen("2026-12-24 03:44");
        var (bar, rows) = (screen.Panel.settingsControl.dateBar, screen.Panel.stargazing.stargazingPage.rows);
        Assert.Equal(("December 23, 2026", false, "15:54 – 8:04"), Shown());
        Assert.DoesNotContain("Saturn", screen.Rows);
        screen.Save("tonight-before-sunrise");
        screen.Click(bar.nextButton!);
        screen.Settle();
        Assert.Equal(("December 24, 2026", true, "15:54 – 8:04"), Shown());
        Assert.Contains("Saturn", screen.Rows);
        screen.Click(bar.nextButton!);
        screen.Settle();
        Assert.Equal("December 25, 2026", Shown().Date);
        screen.Click(bar.resetDate!);
        screen.Settle();
        Assert.Equal(("December 23, 2026", false), (Shown().Date, Shown().CanGoBack));

        (string Date, bool CanGoBack, string Night) Shown() => (bar.dateTextNormal!.Text, bar.resetDate!.IsRunning, rows[0].value.Text);
    }

    /// <summary>Looked at before sunrise, it lacks what has set.</summary>
    [Fact]
    public void A_night_that_is_over_is_listed_whole()
    {
        using var screen = new TonightScreen("2026-12-24 03:44");
        var bar = screen.Panel.settingsControl.dateBar;
        Assert.DoesNotContain("Saturn", screen.Rows);
        WallClock.Utc += TimeSpan.FromHours(9);
        screen.Settle();
        screen.Click(bar.prevButton!);
        screen.Settle();

        Assert.Equal("December 23, 2026", bar.dateTextNormal!.Text);
        Assert.Contains("Saturn", screen.Rows);
    }

    /// <summary>The night of 1 November 2026 has 25 hours on one side in New York, and sunrise is at 6:27.</summary>
    [Fact]
    public void Left_open_for_a_day_it_shows_what_it_would_if_it_were_opened_now_unless_a_night_was_chosen()
    {
        Location newYork = new(40.71, -74.01, 10, "America/New_York", Location.Type.User);
        string[] fresh;
        using (var screen = new TonightScreen("2026-11-01 20:00", place: newYork))
            fresh = screen.Hours();
        Assert.Contains("Andromeda 16:52 – 6:27", fresh);

        using var open = new TonightScreen("2026-10-31 20:00", place: newYork);
        open.Stage.Step(24 * 60, 60);
        open.Settle();
        Assert.Equal(fresh, open.Hours());
        Assert.Equal("November 1, 2026", open.Panel.settingsControl.dateBar.dateTextNormal!.Text);

        open.Click(open.Panel.settingsControl.dateBar.nextButton!);
        open.Settle();
        var chosen = open.Hours();
        open.Stage.Step(12 * 60, 60);
        open.Settle();
        Assert.Equal(chosen, open.Hours());
    }

    [Fact]
    public void A_time_leads_into_the_sky_and_the_list_stays_as_it_was()
    {
        using var screen = new TonightScreen();
        screen.List.ScrollToItem(2, 0, animated: false);
        screen.Stage.Step(3);
        var (place, moon) = (screen.List.scrollPosition, screen.Row("Moon"));
        var links = new List<HrefButton>();
        moon.textsControl!.datePhraseText.SceneObject.All(links, inactive: false);
        screen.Click(links[0]);
        screen.Settle();
        Assert.True(screen.Panel.IsMinimized);
        Assert.Equal("Moon", screen.Selected?.name);
        var at = new AstroDate(screen.Sky.TimeProvider.Jd, screen.Sky.LocationProvider.TimeZone);
        Assert.Equal((15, 54), (at.hour, at.minute));

        screen.Navigation.MaximizeTopPanel();
        screen.Settle();
        Assert.Equal(place, screen.List.scrollPosition, 0.01);
        screen.Click(screen.Row("Moon").targetButton!);
        screen.Settle();
        Assert.True(screen.Panel.IsMinimized);
    }

    /// <summary>Where both don't fit, the value stands alone: from the first look on, and also after a new window size.</summary>
    [Fact]
    public void No_fact_about_the_night_lies_over_its_name()
    {
        using var screen = new TonightScreen(width: 560, height: 480);
        var facts = new List<StargazingInfoItem>();
        screen.Panel.SceneObject.All(facts);
        foreach (var (width, isFull) in new[] { (560, false), (1280, true), (560, false) })
        {
            screen.Stage.Resize(width, 480);
            screen.Stage.Step(20);
            Assert.All(facts, fact => Assert.Equal((isFull, true), (fact.textDescription.SceneObject.Active, !isFull || fact.IsTextsFitIn)));
        }
    }

    [Fact]
    public void In_a_narrow_window_the_rows_are_in_reach()
    {
        using var screen = new TonightScreen(width: 500, height: 900);
        screen.Click(screen.Row("Jupiter"));
        screen.Settle();
        Assert.IsType<ObjectInfoCard>(screen.Navigation.TopPanel);
    }

    /// <summary>"25 de septiembre de 2027" leaves the least room.</summary>
    [Theory]
    [InlineData(500, "24 de diciembre de 2026")]
    [InlineData(400, "24 dic 2026")]
    public void The_title_keeps_off_the_way_back_to_today(int width, string date)
    {
        using var screen = new TonightScreen(width: width, services: static () => Localization.activeLanguage = "es");
        var (bar, title) = (screen.Panel.settingsControl.dateBar, screen.Panel.settingsControl.title);
        screen.Click(bar.nextButton!);
        screen.Settle();
        Assert.Equal(("Esta noche", date, true), (title.Text, bar.dateTextNormal!.Text, bar.resetDate!.IsRunning));
        Assert.InRange(title.RealTextWidth, 80, bar.resetDate.ScreenMiddle.X - (bar.resetDate.size.X / 2) - title.BorderMin.X + 0.5f);
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(900, 600)]
    [InlineData(500, 700)]
    public void The_sheet_opens_by_its_handles_and_makes_way_for_the_list(int width, int height)
    {
        using var screen = new TonightScreen(width: width, height: height);
        var (sheet, stage) = (screen.Panel.settingsControl, screen.Stage);
        screen.Click(sheet.dateBar.openGridDots!);
        stage.Step(30);
        Assert.True(sheet.IsFull && sheet.settings.IsRunning && !sheet.dateBarParams.IsRunning);
        NothingOverlaps();
        screen.Drag(sheet.changeViewButton, new(0, 60));
        stage.Step(30);
        Assert.False(sheet.IsFull);
        screen.Drag(sheet.changeViewButton, new(0, -60));
        stage.Step(30);
        Assert.True(sheet.IsFull);

        // Not over the list, which a low window leaves no room for.
        screen.List.OnWheel(-1);
        stage.Step(30);
        Assert.False(sheet.IsFull);
        NothingOverlaps();
        Assert.True(screen.List.VisibleItems.Values.Count(row => row != null && row.ScreenMiddle.Y - (row.size.Y / 2) >= 0) >= 3, "three whole rows");

        // What it has pushed out of a low window comes up under it.
        screen.Click(sheet.dateBar.openGridDots!);
        stage.Step(30);
        var over = sheet.settings.magnitudeSlider.ScreenMiddle;
        stage.Point(over.X, over.Y);
        for (var i = 0; i < 10; i++)
            stage.Wheel(-1);
        stage.Step(30);
        Assert.Equal((true, 1f, 1f), (sheet.IsFull, screen.Panel.stargazing.FinalAlpha, screen.List._sortingTab!.FinalAlpha));
        NothingOverlaps();
        screen.Click(sheet.changeViewButton);
        stage.Step(30);
        Assert.False(sheet.IsFull);

        // Nor in a window of another width.
        screen.Click(sheet.dateBar.openGridDots!);
        stage.Step(30);
        Assert.True(sheet.IsFull);
        for (var i = 1; i <= 13; i++)
        {
            stage.Resize(1280 - (i * 60), 800);
            stage.Step(8);
            Assert.False(sheet.IsFull);
            NothingOverlaps();
        }

        void NothingOverlaps()
        {
            Control[] all = [sheet, screen.Panel.stargazing, screen.List._sortingTab!, screen.List, SceneObject.FindAny<FloatingButton>()!];
            var parts = Array.FindAll(all, part => part.FinalAlpha > 0);
            for (var i = 0; i < parts.Length; i++)
                for (var k = i + 1; k < parts.Length; k++)
                {
                    var (a, b) = (parts[i], parts[k]);
                    var (apart, reach) = (a.position - b.position, (a.size + b.size) / 2);
                    Assert.True(Math.Abs(apart.X) >= reach.X - 1 || Math.Abs(apart.Y) >= reach.Y - 1 || b.size.Y <= 0,
                        $"{a.SceneObject.Name} lies over {b.SceneObject.Name} at {Screen.Width} x {Screen.Height}");
                }
        }
    }

    [Fact]
    public void A_part_of_the_sky_is_picked_by_turning_it()
    {
        using var screen = new TonightScreen();
        var sheet = screen.Panel.settingsControl;
        screen.Click(sheet.dateBar.nextButton!);
        screen.Settle();
        var day = screen.Panel.GetStateParams().Params.Jd;
        screen.Click(sheet.dateBar.openGridDots!);
        screen.Stage.Step(30);
        screen.Click(sheet.settings.directionPick);
        screen.Settle();
        var picker = SceneObject.FindAny<VisibleTonightDirection>()!;
        var before = picker.degrees.Text;
        screen.Stage.Drag(new(640, 400), new(240, 400), 0.5);
        screen.Stage.Step(60);
        Assert.NotEqual(before, picker.degrees.Text);
        screen.Click(picker.buttonOk);
        screen.Settle();

        Assert.Same(screen.Panel, screen.Navigation.TopPanel);
        Assert.False(picker.IsRunning);
        Assert.Equal(day, screen.Panel.GetStateParams().Params.Jd);
        var asked = screen.Panel.visibleTonightController.State!.VisibleTonightParams!;
        Assert.Equal((VisibleTonightArea.Direction, picker.degrees.Text), (asked.Direction, $"{(int)asked.DirectionVec.X}°"));
        Assert.True(asked.DirectionVecTolerance is { X: > 10, Y: 45 });
    }

    [Fact]
    public void A_convertible_is_held_towards_it_with_the_live_picture_behind_the_sky()
    {
        HeldConvertible device = null!;
        var camera = new FakeCameraFeed { DidUpdateThisFrame = true };
        using var screen = new TonightScreen(services: () =>
        {
            (device, CameraFeedFactory.StandIn) = (new HeldConvertible(), camera);
            Platform.Sensors.Look();
        });
        using var held = device;
        screen.Click(screen.Panel.settingsControl.dateBar.openGridDots!);
        screen.Stage.Step(30);
        screen.Click(screen.Panel.settingsControl.settings.directionPick);
        screen.Settle();
        var picker = SceneObject.FindAny<VisibleTonightDirection>()!;
        Assert.True(camera.IsPlaying);

        // A busy machine misses some of the turn. The compass makes up for it, little by little.
        for (var i = 0; i < 40 && Turned() is < 119 or > 123; i++)
            device.Hold(screen.Stage, 120, 30, 30);
        screen.Save("direction-held");
        Assert.InRange(Turned(), 119, 123);

        screen.Click(picker.buttonOk);
        screen.Settle();
        Assert.False(camera.IsPlaying);
        Assert.Equal(121, screen.Panel.visibleTonightController.State!.VisibleTonightParams!.DirectionVec.X, 3f);

        int Turned() => int.Parse(picker.degrees.Text.TrimEnd('°'), CultureInfo.InvariantCulture);
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(500, 900)]
    public void Fingers_open_the_sheet_pull_the_list_and_choose_a_row(int width, int height)
    {
        using var screen = new TonightScreen(width: width, height: height);
        var (sheet, stage, list) = (screen.Panel.settingsControl, screen.Stage, screen.List);
        stage.Tap(sheet.dateBar.openGridDots!.ScreenMiddle);
        stage.Step(30);
        Assert.True(sheet.IsFull);
        stage.Tap(sheet.dateBar.openGridDots!.ScreenMiddle);
        stage.Step(30);
        stage.Pull(list.ScreenMiddle, list.ScreenMiddle + new Vector2(0, 150), 12, 0);
        screen.Settle();
        Assert.True(list.scrollPosition > 100, $"{list.scrollPosition}");
        list.ScrollToItem(0, 0, animated: false);
        stage.Step(3);
        stage.Tap(screen.Row("Jupiter").targetButton!.ScreenMiddle);
        screen.Settle();
        Assert.Equal((true, "Jupiter"), (screen.Panel.IsMinimized, screen.Selected?.name));
    }

    /// <summary>Each empty list says truly why it is so.</summary>
    [Theory]
    [InlineData("2027-06-21 12:00", 69.65, "", "There is no night here: the Sun doesn’t set.")]
    [InlineData("2026-12-23 12:00", 51.48, "satellites",
        "The known orbits of most satellites are too old for this night. Fresh ones come with a network connection.")]
    [InlineData("2026-12-23 12:00", 51.48, "showers", "No meteor shower reaches its peak during this time.")]
    [InlineData("2026-12-23 12:00", 51.48, "north", "Nothing bright enough stands in this direction.")]
    public void An_empty_list_says_why(string now, double latitude, string kind, string expected)
    {
        using var screen = new TonightScreen(now, place: new(latitude, 0, 50, "Europe/London", Location.Type.User));
        var sheet = screen.Panel.settingsControl;
        screen.Click(sheet.dateBar.openGridDots!);
        screen.Stage.Step(30);
        if (kind == "north")
            screen.Panel.visibleTonightController.UpdateParams(new(sheet.settings.Params!)
            {
                Magnitude = -3,
                Direction = VisibleTonightArea.Direction,
                DirectionVec = new(0, 45),
                DirectionVecTolerance = new(20, 45),
            });
        else if (kind.Length > 0)
            screen.Click(kind == "showers" ? sheet.settings.meteorShower : sheet.settings.satellite);
        screen.Settle();
        Assert.Equal((false, false, expected), (screen.List.IsRunning, screen.Panel.tickDisk.IsRunning, screen.Panel.emptyText.Text));
        Assert.True(screen.Panel._emptyBlock.IsRunning);
        Assert.True(screen.List._sortingTab!.GetSelected()!.On);
        screen.Save("tonight-empty-" + kind);
    }

    /// <summary>Clouds of 20 %, a sight of 7.5 km and -3.7 degrees. Without the server what is known stays, and the rest has its hour.</summary>
    [Fact]
    public void A_server_tells_the_weather_of_the_night()
    {
        using var server = new TestServer();
        server.Foretell(new(2026, 12, 23, 0, 0, 0, DateTimeKind.Utc));
        using var screen = new TonightScreen(server: server.Address);
        var (card, units) = (screen.Panel.stargazing, ServiceInitializer.Instance<IUnitSettings>()!);
        Assert.True(screen.Stage.StepUntil(() => card.stargazingPage.rows[3].value.Text == "20%"));
        var page = card.stargazingPage;
        Assert.Equal((58, false, "50%"), (page.indexControl.Index, page.conditionText.IsRunning, page.rows[2].value.Text));
        screen.Click(card.pageTabControl.elements["1"]);
        screen.Stage.Step(30);
        Assert.Equal(("0:00 −3°", "9:00 −3°", 34), (Hour(0), Hour(33), card.weatherPage.ItemCount(0)));
        screen.Save("tonight-weather");
        units.IsFahrenheit.Value = true;
        Assert.Equal("0:00 26°", Hour(0));

        var caption = card.pageTabControl.elements["0"].GetChildRecursively<SpriteText>("on")!;
        foreach (var (width, expected) in new[] { (500, "Stargazing"), (260, "Sky"), (1280, "Stargazing") })
        {
            screen.Stage.Resize(width, 800);
            screen.Stage.Step(20);
            Assert.Equal(expected, caption.Text);
        }

        server.Dispose();
        for (var i = 0; i < 4; i++)
            screen.Click(screen.Panel.settingsControl.dateBar.nextButton!);
        screen.Settle();
        Assert.Equal(("23:00 26°", "0:00 –"), (Hour(23), Hour(24)));

        string Hour(int index)
        {
            var item = (WeatherConditionItem)card.weatherPage.CreateItem(0, index)!;
            var text = $"{item.timeText.Text} {(item.dash.SceneObject.Active ? "–" : item.temperatureText.Text)}";
            item.SceneObject.Destroy();
            return text;
        }
    }

    [Fact]
    public void The_light_of_towns_follows_the_place()
    {
        using var screen = new TonightScreen();
        var settings = ServiceInitializer.Instance<ISkySettings>()!;
        Assert.Equal(0.83, settings.LightPollution.Value, 0.01);
        screen.Sky.LocationProvider.CurrentLocation = new(-24.63, -70.40, 2600, "America/Santiago", Location.Type.User);
        Assert.Equal(0, settings.LightPollution.Value, 0.01);
    }

    [Fact]
    public void Changes_during_a_request_make_one_more()
    {
        var answers = new SlowAnswers();
        using var screen = new TonightScreen(services: answers.Register);
        var its = screen.Panel.visibleTonightController;
        answers.Hold = true;
        foreach (var magnitude in (ReadOnlySpan<float>)[5, 6, 7, 8])
            its.UpdateParams(new(its.State!.VisibleTonightParams!) { Magnitude = magnitude });
        Assert.Equal([12, 5], answers.Asked);
        Assert.Equal((true, false, false), (screen.Panel.tickDisk.IsRunning, screen.List.IsRunning, screen.Panel._emptyBlock.IsRunning));
        answers.Release();
        Assert.Equal([12, 5, 8], answers.Asked);
        its.UpdateParams(new(its.State!.VisibleTonightParams!));
        Assert.Equal([12, 5, 8], answers.Asked);
        answers.Release();
        screen.Stage.Step(2);
        Assert.Equal((false, false, true), (screen.Panel.tickDisk.IsRunning, screen.List.IsRunning, screen.Panel._emptyBlock.IsRunning));

        // The computer sleeps before the answer has come.
        its.UpdateParams(new(its.State!.VisibleTonightParams!) { Magnitude = 9 });
        WallClock.Utc = WallClock.Utc.AddDays(2);
        answers.Release();
        answers.Release();
        screen.Stage.Step(2);
        Assert.Equal(("December 25, 2026", "Waning gibbous"), (screen.Panel.settingsControl.dateBar.dateTextNormal!.Text,
            screen.Panel.stargazing.stargazingPage.rows[1].value.Text.Split(" (")[0]));
    }

    /// <summary>Elements of satellites may arrive while the list is made of the old ones.</summary>
    [Fact]
    public void What_arrives_during_a_request_makes_one_more()
    {
        var answers = new SlowAnswers();
        using var screen = new TonightScreen(services: answers.Register);
        var its = screen.Panel.visibleTonightController;
        answers.Hold = true;
        its.UpdateParams(new(its.State!.VisibleTonightParams!) { Magnitude = 5 });
        var loader = (NxProSatelliteLoader)ServiceInitializer.Require<IObjects>().SatellitesLoader!;
        loader.MergeCategory(new(NxProSatelliteLoader.BrightestCategoryIdentifier), loader.BrightestCategory, clean: false);
        its.UpdateParams(new(its.State!.VisibleTonightParams!));
        answers.Release();
        Assert.Equal([12, 5, 5], answers.Asked);
        answers.Release();
        Assert.Equal([12, 5, 5], answers.Asked);
    }

    [Fact]
    public void Opening_after_opening_leaves_nothing_behind()
    {
        using var screen = new TonightScreen();
        Round();
        var before = Count();
        for (var i = 0; i < 5; i++)
            Round();
        Assert.Equal(before, Count());

        void Round()
        {
            for (var i = 0; i < 4; i++)
            {
                screen.Panel.visibleTonightController.ChangeDay(i < 2 ? 1 : -1);
                screen.Settle();
            }

            screen.Navigation.Back();
            screen.Settle();
            screen.Open();
        }

        (int, int) Count()
        {
            var all = new List<Component>();
            foreach (var root in Scenes.Loaded.SelectMany(static scene => scene.Roots))
                root.All(all);
            return (all.Count, RenderTarget.InUse);
        }
    }

    [Theory]
    [InlineData(1280, 800, false)]
    [InlineData(500, 900, true)]
    public void Everything_opens_in_any_window_and_light(int width, int height, bool isNight)
    {
        using var screen = new TonightScreen(width: width, height: height);
        ServiceInitializer.Instance<ISkySettings>()!.NightMode.Value = isNight;
        var its = screen.Panel.visibleTonightController;
        screen.Save($"tonight-{width}");
        screen.Click(screen.Panel.settingsControl.dateBar.openGridDots!);
        screen.Stage.Step(40);
        screen.Click(screen.Panel.settingsControl.settings.timeInterval);
        screen.Click(screen.Panel.settingsControl.settings.timeInterval);
        screen.Settle();
        screen.Save($"tonight-{width}-sheet");
        screen.Click(screen.Panel.settingsControl.settings.directionPick);
        screen.Settle();
        screen.Save($"tonight-{width}-direction");
        screen.Click(SceneObject.FindAny<VisibleTonightDirection>()!.buttonOk);
        screen.Settle();
        ServiceInitializer.Instance<IUISettings>()!.FLBPlace.Value = FLBPlace.Left;
        screen.Click(screen.Panel.settingsControl.dateBar.nextButton!);
        screen.Settle();
        screen.Save($"tonight-{width}-left");
        screen.Navigation.MinimizeTopPanel();
        screen.Settle();
        screen.Save($"tonight-{width}-strip");
        Assert.Empty(screen.Stage.Failures);
    }

    /// <summary>Answers with nothing, when it is told to.</summary>
    private sealed class SlowAnswers : IVisibleTonightDataProvider
    {
        private Action? _answer;

        public List<float> Asked { get; } = [];
        public bool Hold { get; set; }
        public IReadOnlyList<(CalendarEventObject Object, int Priority)>? AdditionalObjects { get; set; }
        public int AdditionalObjectsLimit { get; set; }
        public bool HasFailed => false;

        public void Register()
        {
            ServiceInitializer.UnregisterInstance(ServiceInitializer.Instance<IVisibleTonightDataProvider>()!);
            ServiceInitializer.RegisterInstance<IVisibleTonightDataProvider>(this);
        }

        public void RequestEvents(SkyParams param, VisibleTonightParams tonightParams, TavoroEventsReceivedCompletionHandler? completion)
        {
            Asked.Add(tonightParams.Magnitude);
            _answer = () => completion!(param, []);
            if (!Hold)
                Release();
        }

        public void Release()
        {
            var answer = _answer;
            _answer = null;
            answer?.Invoke();
        }
    }
}
