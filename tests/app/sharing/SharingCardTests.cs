using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Service.Media;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Cards as they are shared, in the running program.</summary>
public sealed class SharingCardTests(SharingProgram program) : IClassFixture<SharingProgram>
{
    private static ISkyObjectsInfoProvider Names => SharingProgram.Names;

    [Theory]
    [InlineData("jupiter", "0", null, "58.5°", "156°", "−2.7", "4.30 au")]
    [InlineData("mars", "1", "0", "Altitude through the day", "90°")]
    [InlineData("jupiter", "2", null, "13:09", "21:12", "60.2°", "Moon close to Jupiter")]
    [InlineData("jupiter", "3", null, "Jan 20")]
    [InlineData("jupiter", "1", "1", "Magnitude through the year")]
    [InlineData("halley", "1", "1", "Magnitude")]
    [InlineData("halley", "1", "2", "In space")]
    [InlineData("moon", "0", null, "98%", "Waxing gibbous")]
    [InlineData("sirius", "0", null, "SIRIUS", "Canis Major")]
    [InlineData("andromeda", "0", null, "2,530,000 ly")]
    [InlineData("orion", "0", null, "23")]
    [InlineData("perseids", "0", null, "100")]
    public void An_object(string name, string tab, string? figures, params string[] told) =>
        program.Check($"{name}-{tab}{figures}", new SharingObjectInfoCardState(Find(name), SharingProgram.Now, tab, figures, isViewAllPasses: tab == "3"),
            told);

    /// <summary>Full on 13 January 2025, new on the 29th: its middle stands above the glass.</summary>
    [Theory]
    [InlineData(1, 0.25f, 1)]
    [InlineData(16, 0, 0.1f)]
    public void The_Moon_has_the_phase_of_its_day(int day, float least, float most)
    {
        var (file, _) = program.Capture($"moon-{day}",
            new SharingObjectInfoCardState(Find("moon"), new(SharingProgram.Now.Jd + day, SharingProgram.Now), "0", null, false));
        using var picture = Texture.Decode(file);
        Assert.InRange(picture!.Sample(new(0.5f, 0.7f)).G, least, most);
    }

    /// <summary>The language with the widest dates, from 28 December on.</summary>
    [Fact]
    public void Days_of_another_year_fit_their_column()
    {
        try
        {
            Localization.ActiveLanguage = "pt";
            program.Check("passes-pt", new SharingObjectInfoCardState(Find("jupiter"),
                new(SharingProgram.Now.Jd + 715, SharingProgram.Now), "3", null, isViewAllPasses: true), "3 de jan. de 2027");
        }
        finally
        {
            Localization.ActiveLanguage = "en";
        }
    }

    /// <summary>Shipped elements hold until the beginning of December; later nobody is told a height that isn't true.</summary>
    [Theory]
    [InlineData("2026-11-24", "Altitude", "Altitude around this time")]
    [InlineData("2026-12-26")]
    public void The_space_station(string day, params string[] told)
    {
        var today = WallClock.Utc;
        WallClock.Utc = DateTime.Parse(day, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal);
        program.Step(1);
        try
        {
            var texts = new[] { "0", "1" }.SelectMany(tab =>
                program.Capture($"station-{day}-{tab}", new SharingObjectInfoCardState(Find("station"), SharingProgram.Now, tab, "0", false)).Texts);
            Assert.Equal(told, texts.Where(static text => text.StartsWith("Altitude", StringComparison.Ordinal)));
        }
        finally
        {
            WallClock.Utc = today;
            program.Step(1);
        }
    }

    /// <summary>The first two lines of each are those of an almanac, for Greenwich.</summary>
    [Theory]
    [InlineData("2027-08-02", CalendarEventType.TotalSolarEclipse, "0", "Partial here: Aug 2, 2027, 9:03 – 10:59", "On Earth: Aug 2, 2027, 8:30 – 13:42")]
    [InlineData("2028-07-22", CalendarEventType.TotalSolarEclipse, "0", "On Earth: Jul 22, 2028, 1:27 – 6:23", "Not visible here")]
    [InlineData("2029-12-20", CalendarEventType.TotalLunarEclipse, "0", "Here: Dec 20, 2029, 19:42 – Dec 21, 2029, 1:41")]
    [InlineData("2025-08-12", CalendarEventType.Conjunction, "1", "VENUS", "JUPITER", "−4.0")]
    public void An_event(string day, CalendarEventType type, string tab, params string[] told) => Event("", day, type, tab, null, told);

    /// <summary>Whoever gets it in another year or country still knows when.</summary>
    [Theory]
    [InlineData("2027-08-02", CalendarEventType.TotalSolarEclipse, "On Earth: Aug 2, 2027, 8:30 – 13:42 UTC+1")]
    [InlineData("2025-03-14", CalendarEventType.TotalLunarEclipse, "On Earth: Mar 14, 2025, 3:57 – 10:00 UTC+0")]
    public void A_map(string day, CalendarEventType type, string told) => Event("map-", day, type, "0", "1", told);

    private void Event(string name, string day, CalendarEventType type, string tab, string? picture, params string[] told)
    {
        var jd = TimeUtils.GetNowJD() + (DateTime.Parse(day, CultureInfo.InvariantCulture) - WallClock.Utc.Date).TotalDays;
        var e = ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvents(jd - 1, 3, false).First(it => it.Type == type);
        program.Check($"{name}{type}-{day}", new SharingEventInfoCardState(e, new(e.StartDate, SharingProgram.Now), tab, picture, null), told);
    }

    /// <summary>An odd size puts the middle of the window between two pixels.</summary>
    [Fact]
    public void A_card_is_the_same_whatever_the_window()
    {
        var wide = Take();
        program.Resize(501, 903);
        program.Step(10);
        var narrow = Take();
        program.Resize(1280, 800);
        Assert.True(wide.AsSpan().SequenceEqual(narrow));

        byte[] Take() => program.Capture("window",
            new SharingObjectInfoCardState(Find("jupiter"), new(SharingProgram.Now.Jd, SharingProgram.Now), "0", null, false)).Picture;
    }

    /// <summary>After two seconds the card's own background serves.</summary>
    [Fact]
    public void A_picture_that_never_comes_holds_nothing_up()
    {
        var pictures = ServiceInitializer.Instance<IMediaDataProvider>()!;
        ServiceInitializer.UnregisterInstance(pictures);
        var nobody = new Nobody();
        ServiceInitializer.RegisterInstance<IMediaDataProvider>(nobody);
        try
        {
            program.Check("no-picture", new SharingObjectInfoCardState(Find("jupiter"), SharingProgram.Now, "0", null, false), "JUPITER", "58.5°");
            Assert.True(nobody.IsAsked);
        }
        finally
        {
            ServiceInitializer.UnregisterInstance<IMediaDataProvider>(nobody);
            ServiceInitializer.RegisterInstance(pictures);
        }
    }

    /// <summary>Behind a glass of 348 lies the same part of the picture as behind the card.</summary>
    [Fact]
    public void The_glass_shows_what_lies_behind_it()
    {
        var (scale, window) = SharingGlass.Window(new(1280, 720), new(960, 348));
        Assert.Equal((1.778f, 1f), (MathF.Round(scale.X, 3), scale.Y));
        Assert.Equal(new Vector4(0.420f, 0.629f, 0.938f, 0.340f),
            new Vector4(Rounded(window.X), Rounded(window.Y), Rounded(window.Width), Rounded(window.Height)));

        static float Rounded(float value) => MathF.Round(value, 3, MidpointRounding.AwayFromZero);
    }

    [Theory]
    [InlineData("α Centauri", "α CENTAURI")]
    [InlineData("Großer Hund", "GROSSER HUND")]
    public void Titles_are_in_capitals_but_for_the_letters_of_stars(string title, string shown) =>
        Assert.Equal(shown, BaseSharing.ToUpperStringWithGreekCharacters(title));

    private SkyObject Find(string name)
    {
        return name switch
        {
            "mars" => program.Planet(4),
            "jupiter" => program.Planet(5),
            "moon" => program.Planet(31),
            "halley" => Of(SkyObjectType.Comet, static it => it.Name == "1P/Halley"),
            "sirius" => Of(SkyObjectType.Star, static it => Names.GetTitle(it) == "Sirius"),
            "andromeda" => Of(SkyObjectType.DeepSpace, static it => Names.GetMainTag(it) == "AndromedaGalaxy"),
            "station" => SharingProgram.Objects.SkyObject(SkyObjectType.Satellite, 25544)!,
            "orion" => Of(SkyObjectType.Constellation, static it => Names.GetTitle(it) == "Orion"),
            _ => Of(SkyObjectType.MeteorShower, static it => Names.GetTitle(it) == "Perseids"),
        };

        static SkyObject Of(SkyObjectType type, Func<SkyObject, bool> test) => SharingProgram.Objects.SkyObjects(type).First(test);
    }

    /// <summary>Takes every question and answers none.</summary>
    private sealed class Nobody : IMediaDataProvider
    {
        public bool IsAsked { get; private set; }
        public int ExpiredDaysLimit => 0;
        public string DataFolderPath => "";
        public int SimultaneousLoadsCount => 1;
        public void ClearOldData() { }
        public void LoadTexture(MediaFile media, string sourceUrl, LoadingArgs loadingArgs) => IsAsked = true;
        public void LoadTexture(MediaFile media, string sourceUrl, bool local, LoadingArgs loadingArgs) => IsAsked = true;
        public void Unload(Texture? texture) { }
        public bool CanFastLoad(MediaFile media, string sourceUrl) => false;
    }
}
