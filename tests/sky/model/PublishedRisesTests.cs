/*
 * Checks computed rises, sets, phases and ages of the Moon against published times. All times are
 * Julian days, so tolerances are fractions of a day built from Minute. Each test walks its table
 * once and also demands a least number of rows, so that a table cut short can't pass.
 */
using System.Globalization;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Years of the Naval Observatory's almanac: the Moon from 61 degrees south, the Sun from the tropics and centuries ago.</summary>
public sealed class PublishedRisesTests : IDisposable
{
    /// <summary>
    /// In days: 20 * Minute is about 0.0139.
    /// </summary>
    private const double Minute = 1 / 1440.0;

    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("Moon", 31)]
    [InlineData("Sun", 0)]
    public void The_almanacs_times_come_out_within_two_minutes(string name, int id)
    {
        var rows = ReferenceData.ReadLines("jpl/rise-and-set.tsv").Select(line => line.Split('\t')).Where(row => row[0] == name).ToList();
        var objects = new Objects();
        objects.Initialize();
        // The table has longitude before latitude, the constructor wants latitude first. The first
        // row's place serves for all, so the rows of one body must share it.
        var place = new Location(double.Parse(rows[0][2], CultureInfo.InvariantCulture), double.Parse(rows[0][1], CultureInfo.InvariantCulture), 0);
        var navigator = new Navigator(new Observer(objects.Earth!, place));
        SkyCoreBase.GetNavigator = () => navigator;
        SkyCoreBase.GetSimulateLightSpeed = static () => true;
        var body = objects.SkyObject(SkyObjectType.Planet, id)!;

        var wrong = new List<string>();
        foreach (var row in rows)
        {
            var published = AstroDate.Convert(DateTime.Parse(row[3], CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal))!.Value.Jd;
            // The search spans 40 minutes around the published time. A result of 0 means no
            // crossing; it lies millions of days from any date here, so the tolerance below
            // refuses it without a case of its own.
            var found = SkyObjectCalculator.NextCrossZeroTime(body, navigator, published - (20 * Minute), published + (20 * Minute), allowOutOfRange: false);
            // Twenty minutes after a rise the body is up, after a set it is down, which tells the
            // two apart where the time alone can't.
            var isRise = body.GetCorrectedAltitude(published + (20 * Minute), navigator) > 0;
            if (Math.Abs(found - published) > 2 * Minute || isRise != (row[4] == "rise"))
                wrong.Add(string.Create(CultureInfo.InvariantCulture,
                    $"{row[3]} {row[4]}: {(found == 0 ? "none" : $"{(found - published) / Minute:0.0} minutes")}"));
        }
        Assert.True(rows.Count > 700);
        Assert.True(wrong.Count == 0, $"{wrong.Count} of {rows.Count}: {string.Join(", ", wrong.Take(12))}");
    }

    /// <summary>The Naval Observatory's phases of two centuries, to the minute: each belongs to the day that holds it, however long that is.</summary>
    [Fact]
    public void A_phase_of_the_Moon_holds_for_the_day_of_its_minute()
    {
        // Before 1972 our clocks don't follow the Earth's rotation.
        const double Tolerance = 1.7 * Minute;
        var rows = ReferenceData.ReadLines("jpl/moon-phases.tsv").Where(static line => !line.StartsWith('#'))
            .Skip(1).Select(static line => line.Split('\t')).ToList();
        var wrong = new List<string>();
        foreach (var row in rows)
        {
            var published = AstroDate.Convert(DateTime.Parse(row[1], CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal))!.Value.Jd;
            var phase = row[0] switch
            {
                "new moon" => MoonPhase.New,
                "first quarter" => MoonPhase.FirstQuarter,
                "full moon" => MoonPhase.Full,
                _ => MoonPhase.LastQuarter
            };
            // Four questions close in on the minute. A span that ends just after it and one that
            // starts just before it must have the phase; a span that ends just before it and one
            // that starts just after it must not. The last runs to 1.04 days, just under 25 hours,
            // as long as a day when clocks go back.
            if (MoonObjectCalculator.Phase(published - 1, published + Tolerance) != phase || MoonObjectCalculator.Phase(published - Tolerance) != phase
                || MoonObjectCalculator.Phase(published - 1, published - Tolerance) == phase
                || MoonObjectCalculator.Phase(published + Tolerance, published + 1.04) == phase)
                wrong.Add($"{row[0]} {row[1]}");
        }
        Assert.True(rows.Count > 1000);
        Assert.True(wrong.Count == 0, $"{wrong.Count} of {rows.Count}: {string.Join(", ", wrong.Take(10))}");
    }

    /// <summary>In days since the published new Moon before, at each quarter and between them.</summary>
    [Fact]
    public void The_age_of_the_Moon_counts_from_the_new_one()
    {
        // With NaN the comparison below is false and its negation true, so rows before the first
        // new Moon are skipped. Written as >= 30 it would let them through.
        var (newMoon, count) = (double.NaN, 0);
        foreach (var row in ReferenceData.ReadLines("jpl/moon-phases.tsv").Where(static line => !line.StartsWith('#'))
            .Skip(1).Select(static line => line.Split('\t')))
        {
            var published = AstroDate.Convert(DateTime.Parse(row[1], CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal))!.Value.Jd;
            if (row[0] == "new moon")
                newMoon = published;
            // Nine of ten years are left out.
            if (!(published - newMoon < 30))
                continue;
            // The offsets end before the next phase, about a week on, so even after a last quarter
            // the same new Moon counts. For a first quarter at 7.4 days, 3.3 more must give 10.7.
            foreach (var later in (ReadOnlySpan<double>)[0.01, 3.3, 6.5])
                Assert.Equal(published + later - newMoon, MoonObjectCalculator.Age(published + later), 2 * Minute);
            count++;
        }
        Assert.True(count > 1000);
    }
}
