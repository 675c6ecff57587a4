using System.Diagnostics;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Benches;

/// <summary>The shipped calendar, and the hours in which its events are seen from a new place.</summary>
internal static class EventBench
{
    public static void Run()
    {
        using var stage = new Stage(draw: false);
        Dispatcher.Instance!.Ensure();
        ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
        SkyCoreBase.GetSimulateLightSpeed = static () => true;
        var clock = Stopwatch.StartNew();
        var events = new CalendarDataProvider(null).GetEvents();
        Console.WriteLine($"  {events.Count} events read for the first time: {clock.Elapsed.TotalMilliseconds:0} ms  (limit 50 ms)");

        clock.Restart();
        Measure.Sink += new CalendarDataProvider(null).GetEvents().Count;
        Console.WriteLine($"  read again: {clock.Elapsed.TotalMilliseconds:0} ms");

        var year = TimeUtils.StartOfYear(TimeUtils.GetNowJD(), AstronomyTimeZoneInfo.Utc);
        foreach (var (name, place) in new[] { ("Greenwich", new Location()),
            ("Spitsbergen", new Location(78.2, 15.6, 0)), ("Quito", new Location(-0.2, -78.5, 2850)) })
        {
            var cache = new SkyObjectCache();
            var calculator = new Calculator(cache);
            calculator.SetLocation(place, AstronomyTimeZoneInfo.Utc, new PlanetNavigator((SolarObject)cache.Get(CalendarEventObject.Earth)!, place));
            var hours = new EventSight(calculator);
            // The first question brings in the theories of the planets.
            Measure.Sink += events.Take(50).Sum(e => hours.Of(e).Hours?.Low ?? 0);
            var times = new List<(double Milliseconds, CalendarEvent Event)>();
            foreach (var e in events.Where(e => e.EndDate >= year && e.StartDate < year + 365))
            {
                clock.Restart();
                Measure.Sink += hours.Of(e).Hours?.Low ?? 0;
                times.Add((clock.Elapsed.TotalMilliseconds, e));
            }
            var (slowest, slow) = times.MaxBy(static it => it.Milliseconds);
            Console.WriteLine(
                $"  {name}, {times.Count} events of a year: {times.Sum(static it => it.Milliseconds):0} ms  (limit 2000 ms); "
                    + $"the slowest, {slow.Id}: {slowest:0.0} ms  (limit 25 ms)");
        }
    }
}
