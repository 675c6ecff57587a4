using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

public sealed class OwnSatelliteTests
{
    private const string Elements = """
        MY LITTLE MOON
        1 99901U 26001A   26364.50000000  .00001000  00000+0  50000-4 0  9996
        2 99901  51.6000 120.0000 0005000  80.0000 280.0000 15.50000000    19
        """;

    /// <summary>They are read after the start, when the search has its items already.</summary>
    [Theory]
    [InlineData("99901", "99901")]
    [InlineData("A0001", "100001")]
    public void A_satellite_of_the_users_own_list_is_found_by_its_name_and_number(string written, string number)
    {
        using var search = new SearchStage(before: () =>
            File.WriteAllText(Path.Combine(Folders.PersistentOfUser, "satellites.tle"), WithChecksums(Elements.Replace("99901", written))));
        Assert.True(search.Stage.StepUntil(() =>
        {
            search.Provider.UpdateIndex();
            return search.Find("my little moon") is ["MY LITTLE MOON", ..];
        }));
        Assert.Equal("MY LITTLE MOON", search.Find($"norad {number}")[0]);
    }

    /// <summary>Whoever asks for one of them tonight reads of the pass that Tonight lists, and that has the whole train.</summary>
    [Fact]
    public void A_night_has_the_passes_of_all_that_fly_in_a_train()
    {
        const int Count = 12;
        var train = Enumerable.Range(0, Count).Select(static i => Elements.Replace("99901", $"{99901 + i}", StringComparison.Ordinal)
            .Replace("120.0000", "300.0000", StringComparison.Ordinal).Replace("280.0000", $"{280 + i}.0000", StringComparison.Ordinal));
        using var search = new SearchStage(before: () =>
            File.WriteAllText(Path.Combine(Folders.PersistentOfUser, "satellites.tle"), WithChecksums(string.Join('\n', train))));
        var satellites = ((NxProSatelliteLoader)search.Provider.Objects.SatellitesLoader!).BrightestCategory;
        Assert.True(search.Stage.StepUntil(() => satellites.Satellites.Count() == Count));

        var (now, tonight) = (search.Provider.SkyParamsProvider.Now, new VisibleTonightDataProvider());
        tonight.AdditionalObjects = [.. satellites.Satellites.Select(static its => (new CalendarEventObject(SkyObjectType.Satellite, its.Id), 0))];
        CalendarEvent[] passes = [];
        tonight.RequestEvents(new(TimeUtils.StartOfDay(now.Jd, now.TimeZone!), now), new(now.Location, 6, VisibleTonightTimeInterval.OneDay,
            VisibleTonightArea.AboveHorizon, default, default, [SkyObjectType.Satellite]), (_, events) => passes = events);
        Assert.True(search.Stage.StepUntil(() => passes.Length > 0));
        Assert.Equal(Count, passes.Select(static pass => pass.Objects![0].Number).Distinct().Count(static id => id > 99900));

        search.Find("norad 99901 tonight");
        var (first, asked) = (search.Provider.Objects.SkyObject(SkyObjectType.Satellite, 99901)!, search.Provider.AskedNight!);
        Assert.True(search.Stage.StepUntil(() => asked.HoursOf(first).High > 0));
        Assert.Equal(passes.Where(static pass => pass.Objects![0].Number == 99901).Min(static pass => EventHere.StoredWith(pass)!.Hours!.Value.Low),
            asked.HoursOf(first).Low, 1e-6);
    }

    // The last figure of a line is the sum of all before it; a minus counts as one.
    private static string WithChecksums(string list) => string.Join('\n', list.Split('\n').Select(static line => line is ['1' or '2', ' ', ..]
        ? line[..68] + (line[..68].Sum(static sign => char.IsAsciiDigit(sign) ? sign - '0' : sign == '-' ? 1 : 0) % 10) : line));
}
