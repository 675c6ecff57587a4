using Ostrel.Content;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

public sealed class SeenFromHereTests
{
    /// <summary>Latitude and longitude, from Spitsbergen to the Antarctic.</summary>
    private static readonly (double Latitude, double Longitude)[] _cities =
    [
        (78.2, 15.6), (71.3, -156.8), (69.6, 18.9), (64.1, -21.9), (60.2, 24.9), (55.8, 37.6), (53.5, -113.5), (51.5, -0.1), (48.9, 2.4), (45.5, -73.6),
        (40.7, -74.0), (39.9, 116.4), (37.8, -122.4), (35.7, 139.7), (31.2, 121.5), (30.0, 31.2), (25.7, 32.6), (19.4, -99.1), (14.6, 121.0), (6.5, 3.4),
        (1.4, 103.8), (-1.3, 36.8), (-12.0, -77.0), (-17.7, 178.0), (-23.5, -46.6), (-33.9, 18.4), (-36.8, 174.8), (-45.9, 170.5),
        (-54.8, -68.3), (-77.8, 166.7),
    ];

    /// <summary>On a card and on its map: all eclipses and occultations of five years. Within a degree of a zone's edge they may differ.</summary>
    [Fact]
    public void Hours_and_maps_agree_everywhere()
    {
        using var observatory = new Observatory();
        var calculator = new Calculator(new SkyObjectCache());
        var earth = (SolarObject)calculator.GetSkyObject(CalendarEventObject.Earth)!;
        var events = new CalendarDataProvider(null).GetEvents(Observatory.Jd("2025-01-01"), 5 * 365.25, startDuringPeriod: true)
            .FindAll(static it => it.Type.DependsOnPlace());
        var (wrong, seen) = (new List<string>(), 0);
        foreach (var one in events)
        {
            var map = MapOf(one);
            foreach (var (latitude, longitude) in _cities)
            {
                var place = new Location(latitude, longitude, 0);
                calculator.SetLocation(place, AstronomyTimeZoneInfo.Utc, new PlanetNavigator(earth, place));
                var isSeen = new EventSight(calculator).Of(one).IsSeen;
                seen += isSeen ? 1 : 0;
                if (isSeen != map(latitude, longitude) && Around(latitude, longitude).All(it => map(it.Latitude, it.Longitude) != isSeen))
                    wrong.Add($"{one.Id} at {latitude}, {longitude}: {(isSeen ? "only the card" : "only the map")} shows it");
            }
        }
        Assert.Empty(wrong);
        Assert.InRange(seen, events.Count * 3, events.Count * 20);
    }

    private static Func<double, double, bool> MapOf(CalendarEvent one)
    {
        var (begin, end) = (AstroDate.JDtoTDB(one.StartDate), AstroDate.JDtoTDB(one.EndDate));
        var sky = new GroundSky(begin, end, one.Objects![^1].Number);
        if (one.Type.IsLunarEclipse())
            return Eclipses.InShadow(new Geocentre(), begin, end, static shadow => shadow.Noticed) is not { } noticed ? static (_, _) => false
                : (latitude, longitude) => LunarZones.Highest(sky, Mercator.X(longitude), Mercator.Y(latitude),
                    (sky.StepOf(noticed.Begin), sky.StepOf(noticed.End)), 1) > 0;
        Func<double, double, bool> isSeen = one.Type.IsSolarEclipse() ? (x, y) => SolarZones.Covered(sky, x, y) > SunDiscs.LeastNoticed
            : (x, y) => OccultationZones.Look(sky, one.Objects![^1].Number, x, y) is { IsInSeen: true } or { IsOutSeen: true };
        return (latitude, longitude) => isSeen(Mercator.X(longitude), Mercator.Y(latitude));
    }

    /// <summary>Eight places a degree away.</summary>
    private static IEnumerable<(double Latitude, double Longitude)> Around(double latitude, double longitude) => Enumerable.Range(0, 8).Select(i =>
    {
        var (east, north) = Math.SinCos(i * Math.PI / 4);
        return (latitude + north, longitude + (east / Math.Cos(double.DegreesToRadians(latitude))));
    });
}
