using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Server;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What comes late, from a server or not at all.</summary>
public sealed class TonightAnswersTests
{
    /// <summary>Each empty list says truly why it is so.</summary>
    [Theory]
    [InlineData("2027-06-21 12:00", 69.65, "", "There is no night here: the Sun doesn’t set.")]
    [InlineData("2026-12-23 12:00", 51.48, "satellites",
        "The known orbits of most satellites are too old for this night. Fresh ones come over the internet, or from a file of your own (see Help).")]
    [InlineData("2026-12-23 12:00", 51.48, "showers", "No meteor shower that can be seen from here reaches its peak during this time.")]
    [InlineData("2026-12-23 12:00", 51.48, "north", "Nothing bright enough stands in this direction.")]
    public void An_empty_list_says_why(string now, double latitude, string kind, string expected)
    {
        using var screen = new TonightScreen(now, place: new(latitude, 0, 50, "Europe/London", Location.Type.User));
        var sheet = screen.Panel.SettingsControl;
        screen.Click(sheet.DateBar.OpenGridDots!);
        screen.Stage.Step(30);
        if (kind == "north")
            screen.Panel.VisibleTonightController.UpdateParams(new(sheet.Settings.Params!)
            {
                Magnitude = -3,
                Direction = VisibleTonightArea.Direction,
                DirectionVec = new(0, 45),
                DirectionVecTolerance = new(20, 45),
            });
        else if (kind.Length > 0)
            screen.Click(kind == "showers" ? sheet.Settings.MeteorShower : sheet.Settings.Satellite);
        screen.Settle();
        Assert.Equal((false, false, expected), (screen.List.IsRunning, screen.Panel.TickDisk.IsRunning, screen.Panel.EmptyText.Text));
        Assert.True(screen.Panel.EmptyBlock.IsRunning);
        Assert.True(screen.List.SortingTab!.GetSelected()!.On);
        screen.Save("tonight-empty-" + kind);
    }

    /// <summary>The radiant of the η-Aquariids rises before dawn.</summary>
    [Fact]
    public void Meteors_after_midnight_are_those_of_this_night()
    {
        using var screen = new TonightScreen("2027-05-06 12:00");
        Assert.Contains("Meteor shower peak 2:51 – 4:15", screen.Hours());
    }

    /// <summary>Clouds of 20 %, a sight of 7.5 km and -3.7 degrees. Without the server what is known stays, and the rest has its hour.</summary>
    [Fact]
    public void A_server_tells_the_weather_of_the_night()
    {
        using var server = new TestServer();
        server.Foretell(new(2026, 12, 23, 0, 0, 0, DateTimeKind.Utc));
        using var screen = new TonightScreen(server: server.Address);
        var (card, units) = (screen.Panel.Stargazing, ServiceInitializer.Instance<IUnitSettings>()!);
        Assert.True(screen.Stage.StepUntil(() => card.StargazingPage.Rows[3].Value.Text == "20%"));
        var page = card.StargazingPage;
        Assert.Equal((58, false, "50%"), (page.IndexControl.Index, page.ConditionText.IsRunning, page.Rows[2].Value.Text));
        screen.Click(card.PageTabControl.Elements["1"]);
        screen.Stage.Step(30);
        Assert.Equal(("0:00 −3°", "9:00 −3°", 34), (Hour(0), Hour(33), card.WeatherPage.ItemCount(0)));
        screen.Save("tonight-weather");
        units.IsFahrenheit.Value = true;
        Assert.Equal("0:00 26°", Hour(0));

        var caption = card.PageTabControl.Elements["0"].GetChildRecursively<SpriteText>("on")!;
        foreach (var (width, expected) in new[] { (500, "Stargazing"), (260, "Sky"), (1280, "Stargazing") })
        {
            screen.Stage.Resize(width, 800);
            screen.Stage.Step(20);
            Assert.Equal(expected, caption.Text);
        }

        server.Dispose();
        for (var i = 0; i < 4; i++)
            screen.Click(screen.Panel.SettingsControl.DateBar.NextButton!);
        screen.Settle();
        Assert.Equal(("23:00 26°", "0:00 –"), (Hour(23), Hour(24)));

        string Hour(int index) => HourOf(card, index);
    }

    /// <summary>The forecast begins with the new day, and its server is gone by then.</summary>
    [Fact]
    public void At_midnight_the_open_screen_goes_over_to_the_weather_of_the_new_day()
    {
        using var server = new TestServer();
        server.Foretell(new(2026, 12, 24, 0, 0, 0, DateTimeKind.Utc));
        using var screen = new TonightScreen("2026-12-23 23:59", server: server.Address);
        var card = screen.Panel.Stargazing;
        Assert.True(screen.Stage.StepUntil(() => card.StargazingPage.Rows[2].Value.Text == "50%"));
        var clear = card.StargazingPage.IndexControl.Index;
        Assert.Equal("0:00 –", HourOf(card, 0));
        server.Dispose();
        WallClock.Utc += TimeSpan.FromMinutes(1.1);
        screen.Stage.Step(3);
        Assert.Equal("0:00 −3°", HourOf(card, 0));

        // It isn't as clear as it was taken for.
        Assert.InRange(card.StargazingPage.IndexControl.Index, 1, clear - 1);
    }

    [Theory]
    [InlineData(WeatherIcon.ClearSunny, "sun", "clear-night")]
    [InlineData(WeatherIcon.PartlyCloudy, "partly-cloudy", "partly-cloudy-night")]
    [InlineData(WeatherIcon.Fog, "fog", "fog")]
    public void The_weather_has_a_Sun_by_day_and_a_Moon_by_night(WeatherIcon weather, string day, string night) =>
        Assert.Equal((day, night), (WeatherConditionItem.IconName(weather, isDay: true), WeatherConditionItem.IconName(weather, isDay: false)));

    /// <summary>What the program knows itself is listed at once.</summary>
    [Fact]
    public void A_silent_server_holds_up_no_list()
    {
        using var server = new TestServer { Fault = Fault.Silent };
        using var screen = new TonightScreen(server: server.Address);
        Assert.True(screen.List.IsRunning);
        Assert.NotEmpty(screen.Rows);
    }

    [Fact]
    public void Changes_during_a_request_make_one_more()
    {
        var answers = new SlowAnswers();
        using var screen = new TonightScreen(services: answers.Register);
        var its = screen.Panel.VisibleTonightController;
        answers.Hold = true;
        foreach (var magnitude in (ReadOnlySpan<float>)[5, 6, 7, 8])
            its.UpdateParams(new(its.State!.VisibleTonightParams!) { Magnitude = magnitude });
        Assert.Equal([12, 5], answers.Asked);
        Assert.Equal((true, false, false), (screen.Panel.TickDisk.IsRunning, screen.List.IsRunning, screen.Panel.EmptyBlock.IsRunning));
        answers.Release();
        Assert.Equal([12, 5, 8], answers.Asked);
        its.UpdateParams(new(its.State!.VisibleTonightParams!));
        Assert.Equal([12, 5, 8], answers.Asked);
        answers.Release();
        screen.Stage.Step(2);
        Assert.Equal((false, false, true), (screen.Panel.TickDisk.IsRunning, screen.List.IsRunning, screen.Panel.EmptyBlock.IsRunning));

        // The computer sleeps before the answer has come.
        its.UpdateParams(new(its.State!.VisibleTonightParams!) { Magnitude = 9 });
        WallClock.Utc = WallClock.Utc.AddDays(2);
        answers.Release();
        answers.Release();
        screen.Stage.Step(2);
        Assert.Equal(("December 25, 2026", "Waning gibbous"), (screen.Panel.SettingsControl.DateBar.DateTextNormal!.Text,
            screen.Panel.Stargazing.StargazingPage.Rows[1].Value.Text.Split(" (")[0]));
    }

    [Fact]
    public void The_faintest_magnitude_is_that_which_was_changed_last()
    {
        using var screen = new TonightScreen();
        var sky = ServiceInitializer.Require<ISkySettings>().LimitMagnitude;
        Assert.Equal(12, Reopened());
        sky.Value = 6;
        Assert.Equal(6, Reopened());
        var its = screen.Panel.VisibleTonightController;
        its.UpdateParams(new(its.State!.VisibleTonightParams!) { Magnitude = 9 });
        Assert.Equal(9, Reopened());
        sky.Value = 7;
        Assert.Equal(7, Reopened());

        // The sky's own slider is at hand while the list waits at the lower edge.
        screen.Navigation.MinimizeTopPanel();
        screen.Settle();
        sky.Value = 5;
        screen.Stage.Click(Screen.Width * 0.75f, 60);
        screen.Settle();
        Assert.Equal((false, 5f), (screen.Panel.IsMinimized, screen.Panel.VisibleTonightController.State!.VisibleTonightParams!.Magnitude));

        float Reopened()
        {
            screen.Navigation.Back();
            screen.Settle();
            screen.Open();
            return screen.Panel.VisibleTonightController.State!.VisibleTonightParams!.Magnitude;
        }
    }

    /// <summary>Elements of satellites may arrive while the list is made of the old ones.</summary>
    [Fact]
    public void What_arrives_during_a_request_makes_one_more()
    {
        var answers = new SlowAnswers();
        using var screen = new TonightScreen(services: answers.Register);
        var its = screen.Panel.VisibleTonightController;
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

    private static string HourOf(StargazingConditionControl card, int index)
    {
        var item = (WeatherConditionItem)card.WeatherPage.CreateItem(0, index)!;
        var text = $"{item.TimeText.Text} {(item.Dash.SceneObject.Active ? "–" : item.TemperatureText.Text)}";
        item.SceneObject.Destroy();
        return text;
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
        public bool IsShortened => false;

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
