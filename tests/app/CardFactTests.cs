/*
 * Compares what cards and ObjectInfoProvider tell of planets, satellites, comets, stars and deep
 * sky objects with known figures and with each other. Each test calls Start with its moment first.
 * It then either opens a card and reads texts and buttons as they are shown, or makes a provider
 * for the object, asks it about a moment and disposes of it. The running program comes in through
 * the constructor, so whatever a test changes in its settings has to be put back.
 */
using System.Globalization;
using Ostrel.Interface.Media;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What a card tells of its object.</summary>
public sealed class CardFactTests(RunningProgram program) : ObjectCardTest(program)
{
    /// <summary>Of an almanac, for Greenwich. The Moon three hours later, while the sky stands still.</summary>
    [Fact]
    public void Figures_are_those_of_the_cards_own_moment()
    {
        Start("2025-01-12T20:20:00");
        Open(Planet(4), "1");
        Assert.Equal(("−1.4", "0.64 au", "1.62 au"), (Figure("VISUAL_MAGNITUDE"), Figure("DISTANCE_FROM_EARTH"), Figure("DISTANCE_FROM_SUN")));
        // The last digit of the seconds is left open: anything from 20 to 29 s passes.
        Assert.StartsWith("8h 00m 2", Figure("RA"));
        Assert.StartsWith("+24° 52'", Figure("DEC"));

        Navigation.Back();
        Settle();
        Open(Planet(31), "1");
        Assert.Equal((377_530, "98%"), (Kilometres(5, 377_530), Figure("ILLUMINATION")));
        var before = Sky.TimeProvider.Jd;
        // The card has a clock of its own. Three hours are added to it alone, and the last check
        // of this test finds the time of the sky unchanged within 1e-4 of a day, about 9 s.
        Card.TimeProvider.Jd += 3 / 24.0;
        Stage.Step(2);
        Assert.Equal((377_940, "99%"), (Kilometres(5, 377_940), Figure("ILLUMINATION")));
        Assert.Equal(before, Sky.TimeProvider.Jd, 1e-4);

        // Gives back the expected number when the card is close enough and 0 otherwise, so that a
        // tolerance fits into the comparison of pairs: with a tolerance of 5, 377,533 counts as
        // 377,530, and 377,540 becomes 0.
        int Kilometres(double tolerance, int expected) =>
            Math.Abs(double.Parse(Figure("DISTANCE_FROM_EARTH").Split(' ')[0], CultureInfo.InvariantCulture) - expected) <= tolerance ? expected : 0;
    }

    [Theory]
    [InlineData("AndromedaGalaxy", 2_500_000)]
    [InlineData("OrionNebula", 1_300)]
    [InlineData("Pleiades", 440)]
    public void Deep_sky_objects_have_their_distance(string tag, double lightYears)
    {
        Start("2025-01-12T20:20:00");
        using var provider = new ObjectInfoProvider(DeepSky(tag));
        var figures = provider.StaticFigures(Sky.SkyParamsProvider().Now);
        // Keys and Values run in parallel, so the place of the key is that of its text. A missing
        // key gives −1, and the lookup throws.
        var text = figures.Values[Array.IndexOf(figures.Keys, "DISTANCE_FROM_SUN")];
        // The light years stand behind the slash. Five percent are allowed: 418 to 462 for the
        // Pleiades.
        Assert.Equal(lightYears, double.Parse(text.Split(" / ")[1].Split(' ')[0], CultureInfo.InvariantCulture), lightYears * 0.05);
    }

    [Fact]
    public void No_double_star_is_only_a_point_of_light()
    {
        Start("2027-01-12T20:20:00");
        var ofOthers = Localization.Localize("info_Star", "info");
        // A star that does get the general text. Without it the next check would also pass if that
        // text were never used at all.
        Assert.Equal(ofOthers, Text(69701));
        // Each companion brings two numbers, and those that aren't above 0 are left out before
        // Text looks for a star.
        Assert.DoesNotContain(StarCompanion.All.SelectMany(static it => (int[])[it.StarId, it.OwnId]), id => id > 0 && Text(id) == ofOthers);

        string? Text(int id)
        {
            using var provider = new ObjectInfoProvider(Objects.SkyObject(SkyObjectType.Star, id)!);
            return provider.Description[0].Text;
        }
    }

    /// <summary>Shipped elements hold until the beginning of December.</summary>
    [Fact]
    public void A_satellite_with_old_elements_has_facts_and_no_place()
    {
        Start("2027-02-01T20:00:00");
        var station = Objects.SkyObject(SkyObjectType.Satellite, 25544)!;
        using var provider = new ObjectInfoProvider(station);
        var now = Sky.SkyParamsProvider().Now;
        // The mass doesn't depend on the orbit, so it stays, while everything that needs a
        // position must be empty.
        Assert.Contains("420,000 kg", provider.StaticFigures(now).Values);
        Assert.True(provider.DynamicFigures(now).IsEmpty && !provider.IsValidAppearanceExists(now.Jd));
        Assert.Equal((0, 0, default), (provider.AllAppearances(now).Length, provider.VisibleAppearances(now).Length, provider.Visibility(now)));
        Open(station, "2");
        Assert.Equal(PassesListMessage.NoValidPasses, Card.EventsTab.Passes.PassesList.Message);
        Assert.False(Card.EventsTab.Passes.PassesReminderButton!.IsRunning);
        // With no pass to go to, the card stays at the present, within 0.01 of a day or about 14
        // minutes.
        Assert.Equal(now.Jd, Card.TimeProvider.Jd, 0.01);
    }

    /// <summary>Halley is on its way back from the far end of its orbit.</summary>
    [Fact]
    public void What_no_telescope_shows_has_no_marks_and_no_passes()
    {
        Start("2026-12-24T02:00:00");
        var halley = Objects.SkyObjects(SkyObjectType.Comet).Single(static it => it.Name == "1P/Halley");
        Open(halley, "2");
        var passes = Card.EventsTab.Passes;
        Assert.Equal((PassesListMessage.TooFaint, false), (passes.PassesList.Message, passes.ViewAllPassesButton!.IsRunning));
        Assert.Equal("Too faint for a telescope", passes.PassesList.MessageText!.Text);
        using var provider = new ObjectInfoProvider(halley);
        var now = Sky.SkyParamsProvider().Now;
        // The comet stands well above the horizon, so it is its faintness that leaves the
        // visibility empty.
        Assert.True(provider.Altitude(now) > 20);
        Assert.Equal(default, provider.Visibility(now));
    }

    /// <summary>Binoculars don't show a comet of magnitude 14, and no telescope shows Halley's on his way back.</summary>
    [Theory]
    [InlineData(4, 9, "Use binoculars")]
    [InlineData(13, 14.5, "Use a large telescope")]
    [InlineData(20, 30, null)]
    public void Tips_are_for_what_shows_a_comet(double from, double to, string? begin)
    {
        Start("2027-02-06T18:30:00");
        // The first comet strictly between both magnitudes; First throws if there is none. The
        // pattern keeps the magnitude, so it is worked out once for both comparisons.
        using var provider = new ObjectInfoProvider(Objects.SkyObjects(SkyObjectType.Comet)
            .First(it => it.GetMagnitude(Objects.Sun!, Sky.TimeProvider.Jd, Sky.Navigator) is var magnitude && magnitude > from && magnitude < to));
        // Only the beginning is compared. In the row with null there must be no hints: the
        // question mark then skips the rest of the chain, so the length of begin is never asked
        // for.
        Assert.Equal(begin, provider.Hints?[0].Text[..begin!.Length]);
    }

    /// <summary>The strip at the bottom switches the lines of constellations only.</summary>
    [Fact]
    public void An_asterism_has_tips_of_its_own()
    {
        Start("2027-02-06T18:30:00");
        string Tips(bool isAsterism)
        {
            var figures = Objects.SkyObjects<Constellation>(SkyObjectType.Constellation);
            using var provider = new ObjectInfoProvider(figures.First(it => it.IsAsterism == isAsterism));
            return provider.Hints![0].Text!;
        }

        // The constellation must mention the strip and the asterism must not. Asking both also
        // shows that the word occurs at all.
        Assert.Equal((true, false), (Tips(false).Contains("strip", StringComparison.Ordinal), Tips(true).Contains("strip", StringComparison.Ordinal)));
    }

    /// <summary>The first one goes out long before its way ends: it has an end, and no set.</summary>
    [Fact]
    public void Passes_of_a_satellite_end_with_its_light()
    {
        Start("2026-11-24T12:00:00");
        var station = (Satellite)Objects.SkyObject(SkyObjectType.Satellite, 25544)!;
        Open(station, "2");
        var list = Card.EventsTab.Passes.PassesList;
        Assert.Equal("End", list.CreateHeader(0)!.SceneObject.Find("column3")!.Get<SpriteText>()!.Text);
        // At the end of the listed pass the station is still lit, and two seconds later it is in
        // the shadow of the Earth. That pins the end to the moment when its light goes.
        Assert.Equal((false, true), (station.CheckInEarthShadow(list.FirsAppearanceSet), station.CheckInEarthShadow(list.FirsAppearanceSet + (2 / 86400.0))));
    }

    /// <summary>From London Polaris never sets, Canopus never rises, and Fomalhaut never climbs high enough. The Moon rises daily.</summary>
    [Fact]
    public void Nobody_is_promised_passes_that_never_come()
    {
        Start("2026-12-24T02:00:00");
        // The bell for reminders runs only where passes are to be expected, so its state is the
        // answer.
        bool IsOffered(SkyObjectType type, int id)
        {
            Open(Objects.SkyObject(type, id)!, "2");
            return Card.EventsTab.Passes.PassesReminderButton!.IsRunning;
        }

        // The first three are the stars named above, in that order. The fourth star and the Moon,
        // planet 31, show that the bell is offered where passes do come.
        Assert.Equal([false, false, false, true, true], new[] { 11767, 30438, 113368, 32349 }.Select(star => IsOffered(SkyObjectType.Star, star))
            .Append(IsOffered(SkyObjectType.Planet, 31)));
    }

    /// <summary>Not up to a minute later: the row would tell a set that is over as one to come.</summary>
    [Fact]
    public void A_pass_leaves_the_card_when_the_Sun_has_set()
    {
        Start("2027-08-01T12:00:00");
        Open(Objects.Sun!, "2");
        var passes = Card.EventsTab.Passes.PassesList;
        var set = passes.FirsAppearanceSet;
        // One frame that leaps to 10 s before the set. Days become seconds by the factor 86400.
        Stage.Step(1, ((set - TimeUtils.GetNowJD()) * 86400) - 10);
        Stage.Step(2);
        Assert.Equal(set, passes.FirsAppearanceSet);
        // From 10 s before the set to about 5 s after it, so the row must give way within seconds.
        Stage.Step(1, 15);
        Stage.Step(2);
        // The next set comes a day later, give or take about 14 minutes, as sunsets shift a little
        // from day to day.
        Assert.Equal(set + 1, passes.FirsAppearanceSet, 0.01);
    }

    /// <summary>At Christmas 2026 Jupiter doesn't set on Svalbard: the bell stands where the way to the passes would.</summary>
    [Fact]
    public void Below_no_passes_the_bell_leaves_no_gap()
    {
        Start("2026-12-24T02:00:00");
        Sky.LocationProvider.CurrentLocation = new(78.2, 15.6, 0);
        Open(Planet(5), "2");
        var passes = Card.EventsTab.Passes;
        Assert.Equal((PassesListMessage.AlwaysAboveHorizon, false, true),
            (passes.PassesList.Message, passes.ViewAllPassesButton!.IsRunning, passes.PassesReminderButton!.IsRunning));
        // The middle of the bell stands 20 pixels right of the left edge of the list: with the
        // list centred at 400 and 400 wide, that is 220.
        Assert.Equal(passes.PassesList.ScreenMiddle.X - (passes.PassesList.PixelSize.X / 2), passes.PassesReminderButton.ScreenMiddle.X - 20, 1.0);
    }

    /// <summary>The almanac has two ends. After the summer of 1999 Mars isn't next at opposition in 2025, and in 2050 it is as near as ever. Of the Moon the
    /// eclipses are known then.</summary>
    [Fact]
    public void Beyond_the_almanac_nobody_says_what_comes_next()
    {
        Start("2026-12-24T02:00:00");
        var mars = Objects.SkyObjects(SkyObjectType.Planet).Single(static it => it.Name == "Mars");
        foreach (var (year, isKnown) in new[] { (1999, false), (2027, true), (2050, false) })
        {
            var then = new SkyParams(TimeUtils.StartOfDay(year, 8, 20, Sky.LocationProvider.TimeZone), Sky.SkyParamsProvider().Now);
            Navigation.Open(new ObjectInfoCardState(mars, (then, false), NavigationSource.Sky) { TabName = "2" });
            Settle();
            var events = SceneObject.FindAny<InfoEventListContainer>()!;
            // Either the message or the way to all events is shown, never both.
            Assert.Equal((!isKnown, isKnown), (events.EventMessageText!.SceneObject.Active, events.ViewAllEventsButton!.SceneObject.Active));
            // The text is checked only up to the century of the last year, so that year itself may
            // change.
            if (!isKnown)
                Assert.StartsWith("Eclipses are known from 1900 to 2100, all other events from 2025 to 20", events.EventMessageText.Text,
                    StringComparison.Ordinal);
        }

        using var moon = new ObjectInfoProvider(Objects.Moon!);
        // Only one event is asked for, the first from that day on. It lies beyond the end of the
        // other events but within the years of the eclipses.
        Assert.Equal("TotalLunarEclipse-31-2050-10-30", moon.RelatedEvents(TimeUtils.StartOfDay(2050, 8, 20, Sky.LocationProvider.TimeZone), 1)[0].Id);
    }

    /// <summary>Another copy of the object goes through the month there.</summary>
    [Fact]
    public void What_is_worked_out_beside_the_frames_is_what_the_sky_shows()
    {
        Start("2026-11-24T02:00:00");
        var now = Sky.SkyParamsProvider().Now;
        foreach (var its in new[] { Planet(5), Planet(31), DeepSky("OrionNebula"), Objects.SkyObject(SkyObjectType.Satellite, 25544)! })
        {
            using var beside = new ObjectInfoProvider(its);
            var work = beside.Prepare(now, 10);
            // Frames go on while the work runs, as they would for a user, instead of waiting for
            // it in one block.
            Stage.StepUntil(() => work.IsCompleted, 60);
            // This one gets no Prepare and works everything out when asked, which gives the
            // measure for the other.
            using var plain = new ObjectInfoProvider(its);
            Assert.Equal(Times(plain.AllAppearances(now)), Times(beside.AllAppearances(now)));
            Assert.Equal(Times(plain.VisibleAppearances(now)), Times(beside.VisibleAppearances(now)));
            // Two empty lists would be equal too, so there must be passes to compare.
            Assert.NotEmpty(beside.AllAppearances(now));
            // The same array both times: the result is kept and not worked out again.
            Assert.Same(beside.AllAppearances(now), beside.AllAppearances(now));
        }

        // Tenths of a minute.
        static IEnumerable<(double, double, double)> Times(Appearance[] passes) =>
            passes.Select(static pass => (Math.Round(pass.Rise, 4), Math.Round(pass.Max, 4), Math.Round(pass.Set, 4)));
    }

    /// <summary>Whoever counts in miles reads the same rows and finds miles in them, also where there is nothing to convert: light years are the same for
    /// all.</summary>
    [Fact]
    public void No_figure_is_lost_in_miles()
    {
        Start("2026-12-24T02:00:00");
        var (now, isImperial) = (Sky.SkyParamsProvider().Now, ServiceInitializer.Instance<IUnitSettings>()!.IsImperial);
        string[] Rows(SkyObject its, bool inMiles)
        {
            // Set before the provider is made, so that all its figures are written in the unit
            // asked for.
            isImperial.Value = inMiles;
            using var provider = new ObjectInfoProvider(its);
            // The name goes first, so that a failed comparison tells which object it was.
            return [its.Name ?? "", .. provider.StaticFigures(now).Keys, .. provider.DynamicFigures(now).Keys];
        }

        string[] Values(SkyObject its)
        {
            isImperial.Value = true;
            using var provider = new ObjectInfoProvider(its);
            return [.. provider.StaticFigures(now).Values, .. provider.DynamicFigures(now).Values];
        }

        var kinds = Enum.GetValues<SkyObjectType>().SelectMany(static type => Objects.SkyObjects(type).Take(40)).ToList();
        // Up to 40 of each type are taken. This guards against checks that pass because hardly
        // anything was loaded.
        Assert.True(kinds.Count > 200);
        try
        {
            Assert.All(kinds, its => Assert.Equal(Rows(its, inMiles: false), Rows(its, inMiles: true)));
            // A text may name both units; only one that has "km" without any "mi" is wrong.
            Assert.DoesNotContain(kinds.SelectMany(Values),
                static value => value.Contains("km", StringComparison.Ordinal) && !value.Contains("mi", StringComparison.Ordinal));
        }
        finally
        {
            // The setting belongs to the running program, so it must go back even after a failed
            // check, or later tests would read miles.
            isImperial.Value = false;
        }
    }

    /// <summary>As it stands on the card.</summary>
    private string Figure(string key)
    {
        // Only direct children of the first figure that carry an InfoFigureItem count as rows.
        var rows = Card.FiguresTab.FiguresController.GetFigure(0)!.Figure.SceneObject.Children.Select(child => child.Get<InfoFigureItem>())
            .OfType<InfoFigureItem>();
        // Rows are known by their translated caption, so the key goes through the same tag and
        // table as on the card. Single throws if the row is missing or there twice.
        var row = rows.Single(its => its.KeyText.Text == Localization.Localize(InfoFigureData.KeyTag(key), "infotags"));
        // A row holds two texts, and the one that isn't the caption is the value.
        return row.SceneObject.Children.Select(child => child.Get<SpriteText>()).OfType<SpriteText>().Single(text => text != row.KeyText).Text;
    }
}
