using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What is up in a night, as the panel asks for it. Local times.</summary>
public sealed class TonightTests : IDisposable
{
    private const double Minute = 1 / 1440.0;

    private readonly Observatory _sky = new();

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void Dump()
    {
        var lines = new List<string>();
        var w = System.Diagnostics.Stopwatch.StartNew();
        foreach (var (now, types, mag) in new (string, SkyObjectType[]?, float)[] { ("2026-12-23 12:00", null, 12), ("2026-12-23 12:00", null, 12), ("2026-12-24 02:00", null, 12), ("2026-11-25 12:00", null, 12),
            ("2026-12-23 12:00", [SkyObjectType.Planet, SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet], 6), ("2026-12-23 12:00", [SkyObjectType.Planet, SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet], 8),
            ("2026-11-24 12:00", [SkyObjectType.Satellite], 12) })
        {
            w.Restart();
            var events = Ask(now, Observatory.Greenwich, mag, types);
            lines.Add($"== {now} {types?.Length} {w.ElapsedMilliseconds} ms");
            lines.AddRange(events.Select(it => Text(it, Observatory.Greenwich)));
        }
        File.WriteAllLines("/tmp/tn/dump.txt", lines);
    }

    private CalendarEvent[] Ask(string now, Location place, float magnitude = 12, SkyObjectType[]? types = null, Vector2? direction = null)
    {
        WallClock.Utc = DateTime.Parse(now, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);
        var zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(place.TimeZone!);
        CalendarEvent[]? answer = null;
        new VisibleTonightDataProvider().RequestEvents(new(TimeUtils.StartOfToday(zone), place, zone),
            new(place, magnitude, VisibleTonightTimeInterval.OneDay, direction == null ? VisibleTonightArea.AboveHorizon : VisibleTonightArea.Direction,
                direction ?? default, new(30, 45), types?.ToHashSet()), (_, events) => answer = events);
        Assert.True(_sky.Stage.StepUntil(() => answer != null));
        return answer!;
    }

    private static string Text(CalendarEvent e, Location place)
    {
        var hours = e.VisibilityInfo()!.Value.Period;
        return $"{e.Type} {string.Join('+', e.Objects!.Select(it => $"{it.Type}{it.Number}"))} {Clock(hours.Low)} {Clock(hours.High)}";

        string Clock(double jd) => new AstroDate(jd + Minute / 2, AstronomyTimeZoneInfo.FindSystemTimeZoneById(place.TimeZone!)) is var d ? $"{d.hour}:{d.minute:00}" : "";
    }
}
