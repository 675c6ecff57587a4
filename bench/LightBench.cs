using System.Globalization;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Of hundreds of views, those where the light is in the wrong order: a Sun darker than its sky, stars by day, a set planet that shines.</summary>
/// <remarks>
/// VIEWS=60 looks at fewer, FROM=300 at the next ones, and TELL=1 tells what is wrong in each. With PICTURES=folder, each of these is there to be looked at.
/// </remarks>
internal static class LightBench
{
    private static readonly (int Width, int Height)[] _windows = [(1280, 800), (800, 1000), (1920, 1080)];

    public static void Run()
    {
        var (views, from, wrong) = (Number("VIEWS", 300), Number("FROM", 0), 0);
        var counts = LightFaults.Kinds.ToDictionary(static kind => kind, static _ => 0);
        NoctovaPro.PathManagerTune.Init();
        using var sky = new RunningSky(2461041.5, draw: true);
        var settings = sky.Settings;
        foreach (var lines in new[] { settings.ConstellationGraphVisible, settings.ConstellationImageVisible, settings.Ecliptic, settings.ZenithNadir })
            lines.Value = false;
        settings.ObjectCaptions.Value = settings.CardinalPoints.Value = false;
        var reader = new LightFaults(sky);
        for (var number = from; number < from + views; number++)
        {
            var (width, height) = _windows[number / 5 % _windows.Length];
            if (SkyScreen.Width != width)
                sky.Stage.Resize(width, height);
            var view = new LightViews(sky, number);
            var faults = reader.Find(view).ToArray();
            if (faults.Length == 0)
                continue;
            wrong++;
            foreach (var kind in faults.Select(static fault => fault.Kind).Distinct())
                counts[kind]++;
            sky.Save($"light-{number}");
            if (Environment.GetEnvironmentVariable("TELL") != null)
                Console.WriteLine($"  {number}: {string.Join("; ", faults.Select(static it => $"{it.Kind}: {it.What}"))} ({view})");
        }
        foreach (var (kind, count) in counts)
            Console.WriteLine($"  {kind,-28} {count,4}");
        Console.WriteLine($"  {wrong} of {views} views have a fault (limit 0)");
    }

    private static int Number(string variable, int usual) =>
        int.TryParse(Environment.GetEnvironmentVariable(variable), CultureInfo.InvariantCulture, out var number) ? number : usual;
}
