using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class PassesTests
{
    private const int SpaceStation = 25544, Polaris = 11767, Canopus = 30438, Fomalhaut = 113368;

    private static readonly DateTime _noon = new(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc);

    private static IObjects Objects => ServiceInitializer.Instance<IObjects>()!;

    [Fact]
    public void The_station_comes_over_London()
    {
        using var lists = new ListStage(utc: _noon);
        lists.Pages.Show(3);
        lists.Stage.Step(3);
        (string, string, string, double)[] expected =
            [("13:34", "13:39", "13:44", 17.4), ("15:10", "15:15", "15:21", 59.8), ("16:46", "16:52", "16:57", 85.1),
                ("18:23", "18:29", "18:34", 55.0), ("20:00", "20:05", "20:10", 15.6)];
        var today = Rows(lists).Where(row => row.DateText.Text == "Today").ToList();
        Assert.Equal(expected.Length, today.Count);
        foreach (var (row, (begin, highest, end, altitude)) in today.Zip(expected))
        {
            Assert.Equal([Minutes(begin), Minutes(highest), Minutes(end)],
                new[] { row.BeginText, row.MaxText, row.EndText }.Select(text => Minutes(Plain(text))), (a, b) => Math.Abs(a - b) <= 1);
            Assert.Equal(altitude, double.Parse(row.AltitudeText.Text.TrimEnd('°'), CultureInfo.InvariantCulture), 0.1001);
        }

        lists.Pages.ShowPasses(Station, lists.Now, visibleOnly: true);
        lists.Stage.Step(3);
        Assert.Equal(["16:46", "18:23"], Rows(lists).Where(row => row.DateText.Text == "Today").Select(row => Plain(row.BeginText)));
    }

    /// <summary>Below our feet, far away and with its dark side to us, it is fainter than any telescope shows, for a minute.</summary>
    [Fact]
    public void A_satellite_has_its_passes_in_every_minute()
    {
        using var lists = new ListStage(utc: _noon);
        var hubble = Objects.SkyObject(SkyObjectType.Satellite, 20580)!;
        double Magnitude(int minute) => hubble.GetMagnitude(Objects.Sun!, lists.Now.Jd + (minute / 1440.0), ServiceInitializer.Require<ISkyCore>().Navigator);
        var faintest = Enumerable.Range(0, 1440).MaxBy(Magnitude);
        Assert.True(Magnitude(faintest) > 15);
        lists.Pages.ShowPasses(hubble, new(lists.Now.Jd + (faintest / 1440.0), lists.Now), visibleOnly: true);
        Assert.NotEqual(PassesListMessage.TooFaint, lists.Pages.Passes.Message);
    }

    /// <summary>Over Sydney the station is highest in the Earth's shadow, and comes out of it on its way down. By PyEphem's shadow, to some seconds.</summary>
    [Fact]
    public void Visible_passes_are_told_as_long_as_it_shines()
    {
        using var lists = new ListStage(utc: new(2026, 11, 24, 6, 40, 0, DateTimeKind.Utc));
        ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocation = new(-33.87, 151.21, 0, "Australia/Sydney", Location.Type.User);
        lists.Stage.Step(3);
        lists.Pages.Show(3);
        foreach (var (isVisible, begin, highest, altitude) in new[] { (true, "2:11", "2:11", 13.4), (false, "2:03", "2:08", 33.5) })
        {
            lists.Pages.ShowPasses(Station, lists.Now, isVisible);
            lists.Stage.Step(3);
            var row = Rows(lists).First(static row => Plain(row.EndText) == "2:14");
            Assert.Equal((begin, highest), (Plain(row.BeginText), Plain(row.MaxText)));
            Assert.Equal(altitude, double.Parse(row.AltitudeText.Text.TrimEnd('°'), CultureInfo.InvariantCulture), 1.0);
        }
    }

    [Fact]
    public void At_midnight_tomorrow_becomes_today()
    {
        using var lists = new ListStage(utc: _noon.AddHours(11.9));
        lists.Pages.Show(3);
        lists.Stage.Step(3);
        Assert.Equal("Tomorrow", Rows(lists).First().DateText.Text);
        WallClock.Utc = _noon.AddHours(12.1);

        // Also for who just looks on, or has chosen a moment of his own.
        lists.Stage.Step(3);
        Assert.Equal("Today", Rows(lists).First().DateText.Text);
        lists.Pages.ShowPasses(Station, lists.Now, visibleOnly: false);
        lists.Stage.Step(3);
        Assert.Equal("Today", Rows(lists).First().DateText.Text);
    }

    /// <summary>In half of a window of 800 points. Portuguese writes "1º de jan. de 2027".</summary>
    [Theory]
    [InlineData("de")]
    [InlineData("pt")]
    [InlineData("ja")]
    public void A_day_of_another_year_is_whole_and_keeps_away_from_the_times(string language)
    {
        using var lists = new ListStage(400, utc: new(2026, 12, 30, 14, 0, 0, DateTimeKind.Utc));
        Localization.ActiveLanguage = Font.Language = language;
        lists.Pages.Show(3);
        lists.Pages.ShowPasses(Objects.Moon!, lists.Now, visibleOnly: false);
        lists.Stage.Step(5);
        var day = Rows(lists).Select(static row => row.DateText).First(static day => day.Text.Contains("2027", StringComparison.Ordinal));
        var times = Rows(lists).First().BeginText;
        Assert.Equal((Letters(day.Text), times.RealCharacterSize), (Letters(day.DisplayString), day.RealCharacterSize));
        Assert.True(day.RealTextWidth + 6 < (times.PixelPosition.X - day.PixelPosition.X) + ((day.PixelSize.X - times.PixelSize.X) / 2));

        static string Letters(string text) => string.Concat(text.Where(static letter => !char.IsWhiteSpace(letter)));
    }

    [Fact]
    public void Times_by_a_clock_of_12_hours_are_whole_too()
    {
        SystemCulture.Use(new CultureInfo("en-US"));
        using var lists = new ListStage(400, utc: _noon);
        lists.Pages.Show(3);
        lists.Pages.ShowPasses(Objects.Moon!, lists.Now, visibleOnly: false);
        lists.Stage.Step(5);
        Assert.Contains(Rows(lists), static row => row.EndText.Text.Contains("AM⁺¹", StringComparison.Ordinal));
        Assert.All(Rows(lists).SelectMany(static row => new[] { row.BeginText, row.MaxText, row.EndText }),
            static time => Assert.DoesNotContain("...", time.DisplayString, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(Polaris, PassesListMessage.AlwaysAboveHorizon, "30 days")]
    [InlineData(Canopus, PassesListMessage.AlwaysBelowHorizon, "never rises")]
    [InlineData(Fomalhaut, PassesListMessage.AlwaysBelowHorizon, "10° within the next 30 days")]
    public void A_sentence_says_why_there_are_none(int star, PassesListMessage expected, string words)
    {
        // At 18:30 Fomalhaut is up, 9 degrees at most.
        using var lists = new ListStage(utc: _noon.AddHours(6.5));
        lists.Pages.ShowPasses(Objects.SkyObject(SkyObjectType.Star, star)!, lists.Now, visibleOnly: false);
        Assert.Equal(expected, lists.Pages.Passes.Message);
        Assert.Contains(words, lists.Pages.Passes.MessageText!.Text, StringComparison.Ordinal);
        Assert.Equal(0, lists.Pages.Passes.ItemCount(0));
    }

    [Fact]
    public void A_satellite_without_a_valid_orbit_says_so()
    {
        using var lists = new ListStage(utc: _noon);
        lists.Pages.ShowPasses(Station, new(lists.Now.Jd + 200, lists.Now), visibleOnly: false);
        Assert.Equal(PassesListMessage.NoValidPasses, lists.Pages.Passes.Message);

        // Nor can the last minutes before its end speak for ten days.
        lists.Pages.ShowPasses(Station, new(((SolarObject)Station).MaxInterval(lists.Now.Jd) - 0.002, lists.Now), visibleOnly: false);
        Assert.Equal(PassesListMessage.NoValidPasses, lists.Pages.Passes.Message);
    }

    /// <summary>In Tromsø it stays up from 22 to 26 December 2026, and was highest before midnight.</summary>
    [Fact]
    public void A_Moon_that_sets_only_days_later_is_listed_today()
    {
        using var lists = new ListStage(utc: new(2026, 12, 24, 11, 0, 0, DateTimeKind.Utc));
        var tromso = new Location(69.65, 18.96, 0, "Europe/Oslo", Location.Type.User);
        ServiceInitializer.Require<ISkyCore>().LocationProvider.CurrentLocation = tromso;
        lists.Pages.Show(3);
        lists.Stage.Step(3);
        lists.Pages.ShowPasses(Objects.Moon!, lists.Now, visibleOnly: false);
        lists.Stage.Step(3);
        var row = Rows(lists).First();
        Assert.Equal(("Today", true, "23:34⁻¹", "12:40⁺²"), (row.DateText.Text, row.BeginText.Text.Length == 0, Plain(row.MaxText), Plain(row.EndText)));
    }

    /// <summary>Also on the night in which clocks are put forward.</summary>
    [Theory]
    [InlineData("2026-03-28", "2026-03-28", "")]
    [InlineData("2026-03-30", "2026-03-29", "⁺¹")]
    [InlineData("2026-03-28", "2026-03-29", "⁻¹")]
    [InlineData("2026-03-27", "2026-03-29", "")]
    public void Times_of_another_day_are_marked(string time, string row, string mark)
    {
        var berlin = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
        Assert.Equal(mark, BasePassesList.GetSuperscript(Date(time), Date(row)));

        AstroDate Date(string text) => DateTime.Parse(text, CultureInfo.InvariantCulture) is var day ? new(day.Year, day.Month, day.Day, berlin) : default;
    }

    private static SkyObject Station => Objects.SkyObject(SkyObjectType.Satellite, SpaceStation)!;

    private static IEnumerable<PassesInfoItem> Rows(ListStage lists) =>
        lists.Pages.Passes.VisibleItems.OrderBy(row => row.Key).Select(row => row.Value).OfType<PassesInfoItem>();

    private static string Plain(SpriteText text) => text.Text.Split('>')[1].Split('<')[0];

    private static int Minutes(string time) => time.Split(':') is [var hours, var minutes]
        ? (int.Parse(hours, CultureInfo.InvariantCulture) * 60) + int.Parse(minutes, CultureInfo.InvariantCulture)
        : -1;
}
