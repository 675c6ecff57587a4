/*
 * Drives the month pager with pulls and clicks on a stage 640 wide and 800 high. xUnit builds a
 * new instance for each case, so the constructor sets up a fresh pager, limited to December 2025
 * through February 2026, and Dispose ends its stage. The pager's two events write lines into
 * _told, which the tests compare along with Shown, the month in the middle.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class MonthTests : IDisposable
{
    private readonly Stage _stage = new(640, 800) { IsBlind = true };
    private readonly Sky.TimeProvider _clock;
    private readonly DateTables _pager;
    private readonly List<string> _told = [];

    public MonthTests()
    {
        var root = BaseInterface.Create<BaseInterface>().SceneObject;
        _clock = new SceneObject("clock").Add<Sky.TimeProvider>();
        _clock.Init(new TimeManager(), () => AstronomyTimeZoneInfo.Utc);
        var now = new SkyParamsProvider(_clock, new Greenwich());
        _pager = TemplateParts.Create<DateTables>("Templates/Calendar/Months", root)!;
        _pager.AnimationFinish += (_, index) => _told.Add($"finish {index}");
        // The var pattern always matches and only gives the converted date a name, so the text
        // after the colon is never used.
        _pager.DateSelected += jd => _told.Add(new AstroDate(jd, AstronomyTimeZoneInfo.Utc) is var day ? $"{day.Year}-{day.Month}-{day.Day}" : "");
        _pager.Init(At(2025, 12), At(2026, 2), null, null, now);
        _pager.CreateGrid(new(640, 800));
        _pager.UpdateTables(now.Current);
        _stage.Step(3);
    }

    private string Shown => $"{_pager.Center!.Year}-{_pager.Center.Month}";

    public void Dispose() => _stage.Dispose();

    /// <summary>A sixth of the width is too little.</summary>
    [Theory]
    [InlineData(-100, "2026-1", 0)]
    [InlineData(-120, "2026-2", -1)]
    [InlineData(120, "2025-12", 1)]
    public void A_long_pull_leads_to_the_next_month(float way, string shown, int index)
    {
        // 640 / 6 is about 106.7: a pull of 100 falls back to January with index 0, one of 120
        // turns the page.
        Pull(way);
        Assert.Equal((shown, $"finish {index}"), (Shown, _told[^1]));

        // Beyond the last month there is nothing.
        if (index != 0)
            Pull(way);
        Assert.Equal(shown, Shown);
    }

    [Fact]
    public void Only_days_of_the_middle_month_answer()
    {
        // 1 January 2026 is a Thursday, and weeks begin with Monday: the second row has the 5th first.
        var left = 320 - (_pager.GetTableWidth() / 2) + 22;
        // Heights count from the lower edge, so 800 - 88 - 20 = 692 hits the second row of 44.
        _stage.Click(left, 800 - (2 * 44) - 20);
        Assert.Equal(["2026-1-5"], _told);
        // One row higher, the first column is Monday, 29 December 2025, which must add no line.
        _stage.Click(left, 800 - 44 - 20);
        Assert.Single(_told);
    }

    private static SkyParams At(int year, int month) => new(new AstroDate(year, month, 15, AstronomyTimeZoneInfo.Utc).Jd, null, AstronomyTimeZoneInfo.Utc);

    private void Pull(float way)
    {
        _stage.Pull(new(320, 500), new(320 + way, 500), 20, rest: 10);
        // Callers read Shown and the last line told right afterwards, so these steps must outlast
        // the animation.
        _stage.Step(30);
    }

    private sealed class Greenwich : ILocationProvider
    {
        public event Action<Location>? CurrentLocationChanged { add { } remove { } }

        public Location CurrentLocation { get; set; } = new();
        public bool UseDeviceLocation { get; set; }
        public AstronomyTimeZoneInfo TimeZone => AstronomyTimeZoneInfo.Utc;
        public bool LocationIsDetermined => true;
        public void Borrow(Location location) { }
        public void GiveBack() { }
        public IReadOnlyList<Location>? Locations(string? language) => null;
        public Location? NearestLocation(Location? location, double maxDistance, string? language) => null;
    }
}
