/*
 * Measures the places of planets and moons in three ways: the first lookup with all that it loads,
 * direct calls of two theories, and whole frames through the caches. Run takes the memory in use
 * before anything is built and again at the end, so the difference has in it what the measurements
 * between have left in the caches. PlacesAt stands for one frame, and SolarSystem builds the list
 * it goes through.
 */
using System.Diagnostics;
using Ostrel.Astronomy;
using Ostrel.Astronomy.Planets.Theories;
using static Ostrel.AstroConstants;

namespace Ostrel.Benches;

/// <summary>Where the bodies of the solar system are: once from the theories, and frame after frame through the caches.</summary>
internal static class OrbitBench
{
    private const double Today = 2461400.5;

    public static void Run()
    {
        long before = GC.GetTotalMemory(forceFullCollection: true);
        long start = Stopwatch.GetTimestamp();
        // Building the list and asking each body once are timed together, so whatever is read only
        // on the first request is in the number too.
        List<OrbitCache> bodies = SolarSystem();
        Measure.Sink += PlacesAt(bodies, Today);
        Console.WriteLine($"  All tables read and every body found once: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms (limit 150 ms)");

        // SolarSystem adds the Earth first and the Moon second; another order there would change
        // what is measured here.
        OrbitCache moon = bodies[1];
        Measure.Calls("A cached place in the interval of the last call", 50, 1_000_000, count =>
        {
            for (var i = 0; i < count; i++)
            {
                // A million steps of 1e-9 days come to 0.001 days, or 86 seconds. A double near
                // 2.46 million still tells such steps apart.
                Measure.Sink += moon.GetPositionFromCache(Today + (i * 1e-9)).X;
            }
        });

        var place = new double[3];
        Measure.Calls("The Moon from the theory", 3e5, 200, count =>
        {
            for (var i = 0; i < count; i++)
            {
                LunarElp82Orbit.GetElp82bSphericalCoor(0.25 + (i * 1e-5), place);
                Measure.Sink += place[0];
            }
        });

        var saturn = VSOP87Orbits.CreateVSOP87Orbit("vsop87-saturn")!;
        Measure.Calls("Saturn from the theory", 1e5, 200, count =>
        {
            for (var i = 0; i < count; i++)
            {
                Measure.Sink += saturn.PositionAtTime(Today + i).X;
            }
        });

        // Both delegates below capture this variable and only move it forward, so a later run goes
        // on where the last one ended and doesn't ask again for times that are already cached.
        var clock = Today;
        Measure.Calls($"A frame with {bodies.Count} bodies, in real time", 2e4, 10_000, count =>
        {
            for (var i = 0; i < count; i++)
            {
                clock += 1.0 / 60 / SecondsPerDay;
                Measure.Sink += PlacesAt(bodies, clock);
            }
        });
        Measure.Calls($"A frame with {bodies.Count} bodies, a day later each", 2e6, 200, count =>
        {
            for (var i = 0; i < count; i++)
            {
                Measure.Sink += PlacesAt(bodies, ++clock);
            }
        });

        var megabytes = (GC.GetTotalMemory(forceFullCollection: true) - before) / 1e6;
        Console.WriteLine($"  Memory of tables and caches: {megabytes:0.0} MB (limit 10 MB)");
        // Keeps the list reachable past the collection above, which could otherwise free the
        // caches before they are counted.
        GC.KeepAlive(bodies);
    }

    private static double PlacesAt(List<OrbitCache> bodies, double jd)
    {
        double sum = 0;
        foreach (OrbitCache body in bodies)
        {
            sum += body.GetRealPositionFromCache(jd).X;
        }

        return sum;
    }

    /// <summary>The shared models behind caches as the sky has them, parents first.</summary>
    private static List<OrbitCache> SolarSystem()
    {
        var caches = new List<OrbitCache>();
        OrbitCache earth = Add(null, PrimaryPlanets.Earth);
        Add(earth, PrimaryPlanets.Moon);
        Add(null, PrimaryPlanets.Sun, PrimaryPlanets.Mercury, PrimaryPlanets.Venus, PrimaryPlanets.Pluto);
        // The inner call runs first, so the planet is in the list before its moons, and the cache
        // it returns becomes their parent.
        Add(Add(null, PrimaryPlanets.Mars), MarsMoons.Phobos, MarsMoons.Deimos);
        Add(Add(null, PrimaryPlanets.Jupiter), JupiterMoons.Callisto, JupiterMoons.Ganymede, JupiterMoons.Europa, JupiterMoons.Io);
        Add(Add(null, PrimaryPlanets.Saturn), SaturnMoons.Hyperion, SaturnMoons.Iapetus, SaturnMoons.Titan, SaturnMoons.Rhea, SaturnMoons.Dione,
            SaturnMoons.Tethys, SaturnMoons.Enceladus, SaturnMoons.Mimas);
        Add(Add(null, PrimaryPlanets.Uranus), UranusMoons.Oberon, UranusMoons.Titania, UranusMoons.Umbriel, UranusMoons.Ariel, UranusMoons.Miranda);
        Add(Add(null, PrimaryPlanets.Neptune), NeptuneMoons.Triton, NeptuneMoons.Larissa, NeptuneMoons.Proteus, NeptuneMoons.Nereid);
        Add(null, PlutoSystem.Pluto, PlutoSystem.Charon);
        return caches;

        // Returns the cache added last, which is the parent only if a single model was given. A
        // child gets its parent's lookup as a delegate, so it asks the parent's cache for the
        // place and not the theory.
        OrbitCache Add(OrbitCache? parent, params IBodyMath[] models)
        {
            foreach (IBodyMath model in models)
            {
                caches.Add(new OrbitCache("", model, parent is null ? null : parent.GetRealPositionFromCache, false, 0.1));
            }

            return caches[^1];
        }
    }
}
