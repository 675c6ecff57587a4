using System.Globalization;
using Ostrel.Content;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

public sealed class AlmanacTests
{
    private const double Minute = 1.0 / 1440;

    [Theory]
    [InlineData("2026-03-20 14:46", CalendarEventType.Equinox)]
    [InlineData("2026-12-21 20:50", CalendarEventType.Solstice)]
    [InlineData("2026-01-03 17:15", CalendarEventType.Perihelion)]
    [InlineData("2026-01-10 08:42", CalendarEventType.Opposition)]
    [InlineData("2026-10-24 03:44", CalendarEventType.InferiorSolarConjunction)]
    [InlineData("2026-12-24 08:30", CalendarEventType.MoonAtPerigee)]
    public void Published_moments_are_met(string utc, CalendarEventType type)
    {
        var almanac = new Almanac(Tdb("2026-01-01"), Tdb("2027-01-01"));
        var events = almanac.Seasons().Concat(almanac.EarthApsides()).Concat(almanac.OuterPlanets())
            .Concat(almanac.InnerPlanets()).Concat(almanac.MoonApsides());
        Assert.Contains(events, one => one.Type == type && Math.Abs(one.StartDate - Utc(utc)) < 5 * Minute);
    }

    /// <summary>Within a day of them the distance changes by two millionths.</summary>
    [Theory]
    [InlineData("2025-01-04 13:28", "2025-07-03 19:55")]
    [InlineData("2026-01-03 17:16", "2026-07-06 17:31")]
    [InlineData("2027-01-03 02:33", "2027-07-05 05:06")]
    [InlineData("2028-01-05 12:28", "2028-07-03 22:18")]
    public void The_Earth_is_nearest_and_farthest_at_the_published_minute(string nearest, string farthest) =>
        Assert.All(new Almanac(Tdb(nearest) - 10, Tdb(farthest) + 10).EarthApsides().OrderBy(static one => one.StartDate).Zip([nearest, farthest]),
            static pair => Assert.Equal(Utc(pair.Second), pair.First.StartDate, 2 * Minute));

    [Theory]
    [InlineData(1990)]
    [InlineData(2000)]
    [InlineData(2010)]
    public void The_phases_of_a_year_are_those_of_the_observatory(int year)
    {
        var published = ReferenceData.ReadLines("jpl/moon-phases.tsv").Select(line => line.Split('\t'))
            .Where(row => row[^1].StartsWith(year.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal)).ToList();
        var phases = new Almanac(Tdb($"{year}-01-01"), Tdb($"{year + 1}-01-01")).Phases()
            .Where(one => one.Type >= CalendarEventType.NewMoon).OrderBy(one => one.StartDate).ToList();
        Assert.Equal(published.Select(row => row[0]), phases.Select(one => one.Type switch
        {
            CalendarEventType.NewMoon => "new moon",
            CalendarEventType.FullMoon => "full moon",
            CalendarEventType.FirstQuarterMoon => "first quarter",
            _ => "last quarter",
        }));
        Assert.All(published.Zip(phases), pair => Assert.Equal(Utc(pair.First[1]), pair.Second.StartDate, 1.1 * Minute));
    }

    [Fact]
    public void Every_eclipse_of_thirty_years_is_found_in_its_minute()
    {
        var (from, to, sky) = (Tdb("1990-01-01"), Tdb("2021-01-01"), new Geocentre());
        var phases = new Almanac(from, to).Phases().Select(one => (one.Type, Tdb: AstroDate.JDtoTDB(one.StartDate))).ToList();

        var sun = phases.Where(phase => phase.Type == CalendarEventType.NewMoon).Select(phase => Eclipses.OfSun(sky, phase.Tdb)).OfType<Eclipses.Eclipse>();
        Compare("eclipses/solar-1990-2020.tsv", 2, "SolarEclipse", sun.Select(one => (one.Type, one.Greatest)));

        // Whether the faintest are eclipses at all is a matter of how much the air is thought to widen the shadow.
        var moon = phases.Where(phase => phase.Type == CalendarEventType.FullMoon).Select(phase => Eclipses.OfMoon(sky, phase.Tdb)).OfType<Eclipses.Eclipse>();
        Compare("eclipses/lunar-1990-2020.tsv", 1, "LunarEclipse",
            moon.Where(one => one.Type != CalendarEventType.PenumbralLunarEclipse).Select(one => (one.Type, AstroDate.TDBtoUTC(one.Greatest).Jd)));
    }

    /// <summary>Published for the evenly running time of the theories, which nobody has to guess.</summary>
    /// <remarks>In April 2043 only the rim of the core shadow meets the Earth.</remarks>
    [Theory]
    [InlineData("1900-05-28 14:53:56", CalendarEventType.TotalSolarEclipse)]
    [InlineData("1919-05-29 13:08:55", CalendarEventType.TotalSolarEclipse)]
    [InlineData("1986-10-03 19:06:15", CalendarEventType.HybridSolarEclipse)]
    [InlineData("2043-04-09 18:57:49", CalendarEventType.TotalSolarEclipse)]
    [InlineData("2081-09-03 09:07:31", CalendarEventType.TotalSolarEclipse)]
    public void Eclipses_far_away_are_as_published(string greatest, CalendarEventType type)
    {
        var tdb = Utc(greatest);
        var found = Assert.Single(new Almanac(tdb - 1, tdb + 1).AllEclipses());
        Assert.Equal(type, found.Type);
        Assert.Equal(tdb, Eclipses.OfSun(new Geocentre(), tdb)!.Value.Greatest, Minute / 2);
    }

    /// <summary>In July 2027 the Moon only grazes the half shadow, by a thousandth of its width.</summary>
    [Theory]
    [InlineData("2027-07-18", null)]
    [InlineData("2027-08-17", CalendarEventType.PenumbralLunarEclipse)]
    public void Only_what_can_be_seen_darker_is_an_eclipse(string day, CalendarEventType? type) =>
        Assert.Equal(type, new Almanac(Tdb(day), Tdb(day) + 1).AllEclipses().SingleOrDefault()?.Type);

    /// <summary>Degrees between the two as the centre of the Earth sees them.</summary>
    [Theory]
    [InlineData("2027-03-19 09:25", CalendarEventType.MoonCloseToPlanet, 31, 5, 0.87)]
    [InlineData("2028-11-10 00:53", CalendarEventType.Conjunction, 2, 5, 0.6)]
    // They come near and turn back, without ever sharing a longitude.
    [InlineData("2027-03-31 05:23", CalendarEventType.CloseApproach, 4, 5, 4.3)]
    public void The_Moon_and_the_planets_meet(string utc, CalendarEventType type, int first, int second, double degrees)
    {
        var (from, sky) = (Tdb(utc), new Geocentre());
        var meetings = new Meetings(from - 15, from + 15);
        var found = Assert.Single(meetings.OfMoon().Concat(meetings.OfPlanets()),
            one => one.Type == type && one.Objects![0].Number == first && one.Objects[1].Number == second);
        Assert.Equal(Utc(utc), found.StartDate, 2 * Minute);
        Assert.Equal(degrees, double.RadiansToDegrees(Vector3D.Angle(sky.Of(first, from), sky.Of(second, from))), 0.05);
    }

    /// <summary>The shadow of Mars in the night to 14 January 2025 ran over Africa and North America.</summary>
    [Fact]
    public void The_Moon_hides_planets_that_can_be_seen()
    {
        var mars = Assert.Single(new Meetings(Tdb("2025-01-10"), Tdb("2025-01-20")).OfMoon(), one => one.Type == CalendarEventType.Occultation);
        Assert.Equal("2025-01-14", Date((mars.StartDate + mars.EndDate) / 2));
        Assert.InRange((mars.EndDate - mars.StartDate) * 24, 3.5, 4.5);
    }

    [Theory]
    [InlineData("2027-01-22", CalendarEventType.Supermoon)]
    [InlineData("2027-07-18", CalendarEventType.Micromoon)]
    [InlineData("2027-04-20", CalendarEventType.FullMoon)]
    public void Near_and_far_full_Moons_have_a_name(string day, CalendarEventType type) =>
        Assert.Equal(type, new Almanac(Tdb(day), Tdb(day) + 1).Phases()
            .Where(static one => one.Type is >= CalendarEventType.Supermoon and <= CalendarEventType.FullMoon).MinBy(static one => one.Type)!.Type);

    private static void Compare(string table, int kindColumn, string kind, IEnumerable<(CalendarEventType Type, double Time)> found)
    {
        var published = ReferenceData.ReadLines(table).Where(line => char.IsDigit(line[0]))
            .Select(line => line.Split('\t')).Where(row => row[kindColumn] != "penumbral").ToList();
        var eclipses = found.ToList();
        Assert.Equal(published.Select(row => $"{row[0][..10]} {row[kindColumn]}{kind}"),
            eclipses.Select(one => $"{Date(one.Time)} {one.Type}"), StringComparer.OrdinalIgnoreCase);
        Assert.All(published.Zip(eclipses), pair => Assert.Equal(Utc(pair.First[0]), pair.Second.Time, Minute));
    }

    private static string Date(double jd) => new AstroDate(jd, AstronomyTimeZoneInfo.Utc) is var date ? $"{date.Year}-{date.Month:00}-{date.Day:00}" : "";
    private static double Utc(string time) =>
        AstroDate.Convert(DateTime.Parse(time, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal))!.Value.Jd;
    private static double Tdb(string time) => AstroDate.JDtoTDB(Utc(time));
}
