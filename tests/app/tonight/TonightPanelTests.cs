using System.Globalization;
using System.Text.RegularExpressions;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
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
        var page = screen.Panel.Stargazing.StargazingPage;
        Assert.Equal((77, true), (page.IndexControl.Index, page.ConditionText.IsRunning));
        Assert.Equal(80, page.IndexControl.Fill.DesignSize.Y);
        Assert.Equal(["15:54 – 8:04", "Full Moon (100%)", "≈ 80%", "– unknown"], page.Rows.Select(static row => row.Value.Text));
        Assert.False(screen.Panel.Stargazing.PageTabControl.IsRunning, "nobody tells the weather");

        AssertOrder(screen, "Full Moon", "Lunar perigee", "Jupiter", "Mars", "Saturn", "Venus", "Moon");
        screen.Sort("3");
        AssertOrder(screen, "Full Moon", "Moon", "Venus", "Jupiter", "Sirius");

        // The next opening begins where this one ended.
        screen.Navigation.Back();
        screen.Settle();
        screen.Open();
        Assert.Equal(("3", SortingType.Magnitude), (screen.List.SortingTab!.Selected, SortBaseList.GetSortingType(screen.List.GetSortingTab())));
    }

    /// <summary>The list lies in front of the other column, whichever side it is on.</summary>
    [Theory]
    [InlineData(FLBPlace.Right)]
    [InlineData(FLBPlace.Left)]
    public void A_line_parts_the_two_columns(FLBPlace controls)
    {
        using var screen = new TonightScreen();
        ServiceInitializer.Instance<IUISettings>()!.FLBPlace.Value = controls;
        screen.Stage.IsBlind = false;
        screen.Settle();
        using var picture = screen.Stage.Picture();
        Assert.True(Green(0) > Green(-2) + 0.05f && Green(0) > Green(2) + 0.05f, "none is seen");

        float Green(int fromMiddle) => picture.Sample(new(0.5f + ((fromMiddle + 0.5f) / Screen.Width), 0.5f)).G;
    }

    /// <summary>At noon the space station is far below the horizon, and yet its pass in the evening outshines the stars.</summary>
    [Fact]
    public void What_passes_stands_by_the_brightness_of_its_pass()
    {
        using var screen = new TonightScreen("2026-11-24 12:00");
        screen.Sort("3");
        AssertOrder(screen, "Full Moon", "Moon", "Venus", "ISS", "Jupiter", "Sirius");
    }

    /// <summary>Its elements hold until noon of 2 December. That it is missing would be read as a night without passes.</summary>
    [Fact]
    public void Among_satellites_the_space_station_says_on_which_night_its_way_is_unknown()
    {
        using var screen = new TonightScreen("2026-11-28 12:00");
        screen.Click(screen.Panel.SettingsControl.DateBar.OpenGridDots!);
        screen.Settle();
        screen.Click(screen.Panel.SettingsControl.Settings.Satellite);
        screen.Settle();
        var note = "ISS " + Localization.Localize("ORBIT_OUT_OF_DATE");
        Assert.DoesNotContain(note, screen.Hours());
        screen.Panel.VisibleTonightController.ChangeDay(6);
        screen.Settle();
        Assert.Equal([note], screen.Hours().Where(static row => row.StartsWith("ISS", StringComparison.Ordinal)));
        Assert.True(screen.Hours().Length > 1);
        Assert.DoesNotContain(screen.Panel.VisibleTonightController.State!.Objects, static one => one.Name == "ISS");
        foreach (var order in new[] { "2", "3" })
        {
            screen.Sort(order);
            Assert.Equal("ISS", screen.Rows.Last());
        }

        // What counts is that satellites are asked for, not by which tile.
        var tonight = screen.Panel.VisibleTonightController;
        tonight.State!.DisplayedObjects = new() { Kind = new("stations", "satellite", "SATELLITES", SkyObjectType.Satellite) };
        Assert.NotNull(tonight.LostStation);

        // Where it is now is known.
        screen.Click(screen.Row("ISS").TargetButton!);
        screen.Settle();
        Assert.Equal(("ISS", true), (screen.Selected?.Name, screen.Sky.TimeProvider.Now));
    }

    /// <summary>On nights that are over too. A part of the sky shows most objects hours after they rise, a full Moon shines long before its minute.</summary>
    [Fact]
    public void By_time_rows_stand_in_the_order_of_the_times_that_they_tell()
    {
        using var screen = new TonightScreen();
        screen.Sort("2");
        InOrder();
        screen.Click(screen.Panel.SettingsControl.DateBar.PrevButton!);
        screen.Settle();
        InOrder();
        screen.Panel.VisibleTonightController.UpdateParams(new(screen.Panel.SettingsControl.Settings.Params!)
        {
            Direction = VisibleTonightArea.Direction,
            DirectionVec = new(250, 45),
            DirectionVecTolerance = new(30, 45),
        });
        screen.Settle();
        InOrder();

        void InOrder()
        {
            var rows = screen.Hours();
            var minutes = rows.Select(static row => TimeSpan.Parse(Regex.Match(row, @"\d+:\d+").Value, CultureInfo.InvariantCulture).TotalMinutes);
            var sinceNoon = minutes.Select(static at => (at + 720) % 1440).ToArray();
            Assert.True(rows.Length > 10 && sinceNoon.SequenceEqual(sinceNoon.Order()), string.Join('\n', rows));
        }
    }

    /// <summary>Before sunrise the list has what is left of the night, the card rates the same one, and each arrow leads one night on.</summary>
    [Fact]
    public void A_night_is_called_by_its_evening()
    {
        using var screen = new TonightScreen("2026-12-24 03:44");
        var (bar, rows) = (screen.Panel.SettingsControl.DateBar, screen.Panel.Stargazing.StargazingPage.Rows);
        Assert.Equal(("December 23, 2026", false, "15:54 – 8:04"), Shown());
        Assert.EndsWith("night of Dec 23 to Dec 24, down to magnitude 12.0, the best known",
            screen.Panel.SettingsControl.DateBarParams.Summary!.Text, StringComparison.Ordinal);
        Assert.DoesNotContain("Saturn", screen.Rows);
        screen.Save("tonight-before-sunrise");
        screen.Click(bar.NextButton!);
        screen.Settle();
        Assert.Equal(("December 24, 2026", true, "15:54 – 8:04"), Shown());
        Assert.Contains("Saturn", screen.Rows);
        screen.Click(bar.NextButton!);
        screen.Settle();
        Assert.Equal("December 25, 2026", Shown().Date);
        screen.Click(bar.ResetDate!);
        screen.Settle();
        Assert.Equal(("December 23, 2026", false), (Shown().Date, Shown().CanGoBack));

        (string Date, bool CanGoBack, string Night) Shown() => (bar.DateTextNormal!.Text, bar.ResetDate!.IsRunning, rows[0].Value.Text);
    }

    /// <summary>After midnight too the dialog begins with the night that is shown, and leads to the one that it names.</summary>
    [Fact]
    public void The_dialog_tells_the_date_of_the_night()
    {
        using var screen = new TonightScreen("2026-12-24 03:44");
        var bar = screen.Panel.SettingsControl.DateBar;
        Assert.Equal((23, "December 23, 2026", true), Choose(null));
        Assert.Equal((23, "December 24, 2026", false), Choose(24));
        Assert.Equal((24, "December 23, 2026", true), Choose(23));

        (int Offered, string Shown, bool IsNow) Choose(int? day)
        {
            screen.Click(bar.DateButton!);
            screen.Stage.Step(30);
            var picker = SceneObject.FindAny<AlertSetDateTime>()!.TimePickView.TimePicker;
            var offered = picker.Time;
            if (day is { } other)
                picker.Time = offered with { Day = other };
            screen.Stage.Step(30);
            screen.Stage.Press(Key.Return);
            screen.Settle();
            return (offered.Day, bar.DateTextNormal!.Text, screen.Panel.VisibleTonightController.IsNow);
        }
    }

    /// <summary>Looked at before sunrise, it lacks what has set.</summary>
    [Fact]
    public void A_night_that_is_over_is_listed_whole()
    {
        using var screen = new TonightScreen("2026-12-24 03:44");
        var bar = screen.Panel.SettingsControl.DateBar;
        Assert.DoesNotContain("Saturn", screen.Rows);
        WallClock.Utc += TimeSpan.FromHours(9);
        screen.Settle();
        screen.Click(bar.PrevButton!);
        screen.Settle();

        Assert.Equal("December 23, 2026", bar.DateTextNormal!.Text);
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
        Assert.Contains("Jupiter 0:05 – 6:15", fresh);

        using var open = new TonightScreen("2026-10-31 20:00", place: newYork);
        open.Stage.Step(24 * 60, 60);
        open.Settle();
        Assert.Equal(fresh, open.Hours());
        Assert.Equal("November 1, 2026", open.Panel.SettingsControl.DateBar.DateTextNormal!.Text);

        open.Click(open.Panel.SettingsControl.DateBar.NextButton!);
        open.Settle();
        var chosen = open.Hours();
        open.Stage.Step(12 * 60, 60);
        open.Settle();
        Assert.Equal(chosen, open.Hours());
    }

    /// <summary>While it is tonight there is nowhere to go back to, also for a window that gets another size meanwhile.</summary>
    [Fact]
    public void A_chosen_night_that_is_over_has_a_way_back_to_today()
    {
        using var screen = new TonightScreen();
        var bar = screen.Panel.SettingsControl.DateBar;
        screen.Click(bar.NextButton!);
        screen.Settle();
        WallClock.Utc += TimeSpan.FromDays(1);
        screen.Settle();
        screen.Stage.Resize(1200, 800);
        screen.Settle();
        Assert.False(bar.ResetDate!.IsRunning);
        WallClock.Utc += TimeSpan.FromDays(1);
        screen.Settle();
        Assert.Equal(("December 24, 2026", true), (bar.DateTextNormal!.Text, bar.ResetDate.IsRunning));
    }

    [Fact]
    public void A_time_leads_into_the_sky_and_the_list_stays_as_it_was()
    {
        using var screen = new TonightScreen();
        screen.ScrollTo("Moon");
        var (place, moon) = (screen.List.ScrollPosition, screen.Row("Moon"));
        var links = new List<HrefButton>();
        moon.TextsControl!.DatePhraseText.SceneObject.All(links, inactive: false);
        screen.Click(links[0]);
        screen.Settle();
        Assert.True(screen.Panel.IsMinimized);
        Assert.Equal("Moon", screen.Selected?.Name);
        var at = new AstroDate(screen.Sky.TimeProvider.Jd, screen.Sky.LocationProvider.TimeZone);
        Assert.Equal((15, 54), (at.Hour, at.Minute));

        screen.Navigation.MaximizeTopPanel();
        screen.Settle();
        Assert.Equal(place, screen.List.ScrollPosition, 0.01);
        screen.Click(screen.Row("Moon").TargetButton!);
        screen.Settle();
        Assert.True(screen.Panel.IsMinimized);
    }

    /// <summary>What is seen of a minimized panel is a picture.</summary>
    [Fact]
    public void Its_strip_follows_the_light_and_the_night()
    {
        using var screen = new TonightScreen("2026-12-24 03:44");
        screen.Navigation.MinimizeTopPanel();
        screen.Settle();
        var strip = screen.Navigation.AnimationController!.LeftPicture!;
        foreach (var change in (Action[])[static () => ServiceInitializer.Instance<ISkySettings>()!.NightMode.Value = true,
            static () => WallClock.Utc += TimeSpan.FromHours(9)])
        {
            screen.Stage.Step(30);
            var before = strip.OptionalTexture;
            change();
            Assert.True(screen.Stage.StepUntil(() => strip.OptionalTexture != before));
            screen.Save("tonight-strip-" + WallClock.Utc.Hour);
        }

        Assert.Equal("December 24, 2026", screen.Panel.SettingsControl.DateBar.DateTextNormal!.Text);
    }

    /// <summary>Where the smallest letters don't help, the value stands alone: from the first look on, and also after a new window size.</summary>
    [Fact]
    public void No_fact_about_the_night_lies_over_its_name()
    {
        using var screen = new TonightScreen(width: 560, height: 480);
        var facts = new List<StargazingInfoItem>();
        screen.Panel.SceneObject.All(facts);

        // In the first one there is no room for both, in the next the letters have to be smaller.
        foreach (var (width, height, hasNames) in new[] { (560, 480, false), (420, 800, true), (800, 600, true), (1280, 480, true), (560, 480, false) })
        {
            screen.Stage.Resize(width, height);
            screen.Stage.Step(20);
            Assert.All(facts, fact =>
            {
                var (name, value) = (fact.TextDescription, fact.Value);
                Assert.Equal(hasNames, name.SceneObject.Active);
                if (hasNames)
                    Assert.Equal((name.Text, value.Text, true), (name.DisplayString, value.DisplayString,
                        name.RealTextWidth + value.RealTextWidth < fact.PixelSize.X / fact.PixelScale - 8));
            });
        }
    }

    /// <summary>Side by side they would cut their texts. A low window has no room for one below the other.</summary>
    [Theory]
    [InlineData(640, 620, false)]
    [InlineData(640, 480, true)]
    [InlineData(800, 600, true)]
    public void Two_columns_need_room_for_their_texts(int width, int height, bool areTwo)
    {
        using var screen = new TonightScreen(width: width, height: height);
        Assert.Equal(areTwo, screen.List.PixelSize.X < width * 0.6f);
        if (!areTwo)
            Assert.Equal("Tonight", screen.Panel.SettingsControl.Title.DisplayString);
    }

    [Fact]
    public void In_a_narrow_window_the_rows_are_in_reach()
    {
        using var screen = new TonightScreen(width: 500, height: 900);
        screen.Click(screen.Row("Jupiter"));
        screen.Settle();
        Assert.IsType<ObjectInfoCard>(screen.Navigation.TopPanel);
    }

    /// <summary>Place and night are told also where nothing else has room.</summary>
    [Fact]
    public void Both_days_of_a_night_share_their_month()
    {
        using var screen = new TonightScreen(width: 360, height: 640, services: static () => Localization.ActiveLanguage = "de");
        Assert.Equal("Greenwich, Nacht vom 23. auf den 24. Dez.", screen.Panel.SettingsControl.DateBarParams.Summary!.Text);
    }

    /// <summary>"25 de septiembre de 2027" leaves the least room. The date gives way before the title does.</summary>
    [Theory]
    [InlineData(600, "24 de diciembre de 2026")]
    [InlineData(400, "24 dic 2026")]
    public void The_title_keeps_off_the_way_back_to_today(int width, string date)
    {
        using var screen = new TonightScreen(width: width, services: static () => Localization.ActiveLanguage = "es");
        var (bar, title) = (screen.Panel.SettingsControl.DateBar, screen.Panel.SettingsControl.Title);
        screen.Click(bar.NextButton!);
        screen.Settle();
        Assert.Equal(("Esta noche", date, true), (title.Text, bar.DateTextNormal!.Text, bar.ResetDate!.IsRunning));
        Assert.Equal(title.BaseCharacterSize, title.RealCharacterSize);
        Assert.InRange(title.RealTextWidth, 80, bar.ResetDate.ScreenMiddle.X - (bar.ResetDate.PixelSize.X / 2) - title.BorderMin.X + 0.5f);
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
                screen.Panel.VisibleTonightController.ChangeDay(i < 2 ? 1 : -1);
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
        var its = screen.Panel.VisibleTonightController;
        screen.Save($"tonight-{width}");
        screen.Click(screen.Panel.SettingsControl.DateBar.OpenGridDots!);
        screen.Stage.Step(40);
        screen.Click(screen.Panel.SettingsControl.Settings.TimeInterval);
        screen.Click(screen.Panel.SettingsControl.Settings.TimeInterval);
        screen.Settle();
        screen.Save($"tonight-{width}-sheet");
        screen.Click(screen.Panel.SettingsControl.Settings.DirectionPick);
        screen.Settle();
        screen.Save($"tonight-{width}-direction");
        screen.Click(SceneObject.FindAny<VisibleTonightDirection>()!.ButtonOk);
        screen.Settle();
        ServiceInitializer.Instance<IUISettings>()!.FLBPlace.Value = FLBPlace.Left;
        screen.Click(screen.Panel.SettingsControl.DateBar.NextButton!);
        screen.Settle();
        screen.Save($"tonight-{width}-left");
        screen.Navigation.MinimizeTopPanel();
        screen.Settle();
        screen.Save($"tonight-{width}-strip");
        Assert.Empty(screen.Stage.Failures);
    }

    /// <summary>Other events of the night may stand between them.</summary>
    private static void AssertOrder(TonightScreen screen, params string[] names) => Assert.Equal(names, screen.Rows.Where(names.Contains));
}
