using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Satellites are listed when somebody can see them.</summary>
public sealed class TonightSatelliteTests : TonightTest
{
    /// <summary>Not by day at 15:10, nor in the Earth's shadow at 20:00. A month later its elements are too old for any time.</summary>
    [Theory]
    [InlineData("2026-11-24 12:00", "25544 16:46, 25544 18:23")]
    [InlineData("2027-01-24 12:00", "")]
    public void The_space_station_is_listed_when_it_can_be_seen(string now, string expected) =>
        Observatory.AssertTimes(expected, string.Join(", ", Ask(now, types: [SkyObjectType.Satellite])
            .Where(static it => it.Objects![0] == CalendarEventObject.Iss).Select(it => $"25544 {Clock(EventHere.StoredWith(it)!.Hours!.Value.Low)}")));

    /// <summary>To the second, or one in fifteen differs by a minute.</summary>
    [Fact]
    public void The_space_station_rises_and_sets_as_on_its_card()
    {
        var (here, from) = (Observatory.At(Observatory.Greenwich), Observatory.Jd("2026-11-22 12:00"));
        var listed = here.CalcPasses(CalendarEventObject.Iss, from, 3, 0, 0, false, 0, 1)!;
        var station = (Satellite)here.GetSkyObject(CalendarEventObject.Iss)!;
        var told = Satellite_Appearance.GetAppearances(station, (Navigator)here.Navigator!, 100, from, from + 3, 0);
        Assert.InRange(listed.Count, 15, 25);
        Assert.All(listed, pass => Assert.Contains(told,
            it => Math.Abs(it.Rise - pass.StartDate) < Minute / 60 && Math.Abs(it.Set - pass.EndDate) < Minute / 60));
    }

    /// <summary>The second pass ends in the Earth's shadow before its middle: the row's marks, and the sky to which it leads, are of a moment before.</summary>
    [Fact]
    public void The_space_station_is_lit_when_its_row_says_so()
    {
        var passes = Ask("2026-11-24 12:00", types: [SkyObjectType.Satellite]).Where(static it => it.Objects![0] == CalendarEventObject.Iss).ToList();
        var (here, place) = (Observatory.At(Observatory.Greenwich), Midnight(Observatory.Greenwich));
        var station = (Satellite)here.GetSkyObject(CalendarEventObject.Iss)!;
        Assert.Contains(passes, it => station.CheckInEarthShadow((it.StartDate + it.EndDate) / 2));
        var time = new SceneObject("Clock").Add<Ostrel.Sky.TimeProvider>();
        time.Init(new TimeManager(), () => AstronomyTimeZoneInfo.Utc);
        foreach (var pass in passes)
            foreach (var jd in new[] { pass.MagnitudeParam(place).Jd, TimeRulesHelper.GetSimpleSkyParams(time, place.Location, time.NowJd, pass).Params.Jd })
                Assert.Equal((false, true), (station.CheckInEarthShadow(jd), station.GetAltitude(jd, here.Navigator!) > 10));
    }

    /// <summary>The second pass is lit in the west only: who looks east sees nothing of it.</summary>
    [Theory]
    [InlineData(270, 2)]
    [InlineData(90, 1)]
    public void The_space_station_is_listed_where_it_is_lit(float azimuth, int count)
    {
        var passes = Ask("2026-11-24 12:00", types: [SkyObjectType.Satellite], direction: new(azimuth, 45))
            .Where(static it => it.Objects![0] == CalendarEventObject.Iss).ToList();
        var station = (Satellite)Observatory.At(Observatory.Greenwich).GetSkyObject(CalendarEventObject.Iss)!;
        Assert.Equal(count, passes.Count);
        Assert.All(passes, it => Assert.False(station.CheckInEarthShadow(it.MagnitudeParam(Midnight(Observatory.Greenwich)).Jd)));
    }

    /// <summary>Both stations outshine every star when they pass. At midnight they are beyond the Earth, and one has magnitude 12.4.</summary>
    [Fact]
    public void A_satellite_is_listed_by_its_brightness_in_its_pass() =>
        Assert.Equal([25544, 25544, 48274, 48274], Ask("2026-11-24 12:00", 1, [SkyObjectType.Satellite])
            .Where(static it => it.Objects![0].Type == SkyObjectType.Satellite).Select(static it => it.Objects![0].Number).Order());
}
