/*
 * Measures the calculations behind the sky without drawing. Frames runs first, on a running sky of
 * its own that is disposed before Run opens its stage. Run then fills a registry, puts an observer
 * on its Earth, and uses both for placing bodies, renewing elements and searching for events.
 */
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>The registry, the frame of all moving bodies, and the searches for rise, set and light.</summary>
internal static class SkyModelBench
{
    public static void Run()
    {
        Frames();
        using var stage = new Stage(draw: false);
        var jd = TimeUtils.GetNowJD();
        Navigator? navigator = null;
        // The lambda reads the variable at each call, so it gives null until the navigator is made
        // below, which needs the Earth of the filled registry.
        SkyCoreBase.GetNavigator = () => navigator;
        SkyCoreBase.GetSimulateLightSpeed = () => true;
        // The result isn't needed: the call has the database in use before the clock starts, so
        // its first access isn't charged to the filling.
        _ = SkyObjectsDB.Instance.GetStar(1);
        Objects? objects = null;
        Measure.Calls("Filling the registry, files and all", 1e9, 1, _ =>
        {
            objects = new Objects();
            objects.Initialize();
        });
        var observer = new Observer(objects!.Earth!, new Location(51.48, 0, 0));
        navigator = new Navigator(observer);
        var bodies = objects.SolarObjects().ToArray();
        var frame = 0;
        Measure.Calls($"Placing {bodies.Length} bodies", 1e6, 200, count =>
        {
            for (var i = 0; i < count; i++)
            {
                // A day has 5,184,000 sixtieths of a second. The counter runs on from call to
                // call, so no moment comes twice and nothing kept for an earlier one can answer.
                var now = jd + (++frame / 5184000.0);
                foreach (var body in bodies)
                    body.UpdatePositions(now, navigator, null);
            }
        });
        // One renewal before the memory is read, so that what the first one sets up and keeps
        // isn't taken for growth.
        objects.TakeIn(null);
        var afterOne = GC.GetTotalMemory(forceFullCollection: true);
        Measure.Calls("The hourly renewal of all that moves on elements", 12e6, 9, count =>
        {
            for (var i = 0; i < count; i++)
                objects.TakeIn(null);
        });
        Console.WriteLine($"  After a hundred of them there are {(GC.GetTotalMemory(forceFullCollection: true) - afterOne) / 1024} kB more");
        var sun = (SunSolarObject)objects.Sun!;
        // Shared by both searches below, so each starts from a day that none before it started
        // from.
        var day = 0;
        Measure.Calls("Rise, transit and set of nine bodies for a day", 15e6, 20, count =>
        {
            for (var i = 0; i < count; i++)
            {
                var start = jd + ++day;
                foreach (var id in (ReadOnlySpan<int>)[0, 31, 1, 2, 4, 5, 6, 7, 8])
                    SkyObjectCalculator.GetTodayAppearance(objects.SkyObject(SkyObjectType.Planet, id)!, start, navigator, AstronomyTimeZoneInfo.Utc);
            }
        });
        Measure.Calls("Ten light phases for a month", 100e6, 5, count =>
        {
            for (var i = 0; i < count; i++)
                SunlightPhaseCalculator.AllSunlightPhasesTimeCalc(sun, jd + ++day, 30, navigator);
        });
    }

    private static void Frames()
    {
        using var sky = new RunningSky(TimeUtils.GetNowJD());
        Measure.Calls("The viewer and all bodies of the running sky", 1e6, 200, count =>
        {
            for (var i = 0; i < count; i++)
            {
                sky.Time.Jd += 1 / 5184000.0;
                sky.Core.UpdateObjectsPositions();
            }
        });
    }
}
