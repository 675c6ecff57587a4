using System.Globalization;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Of thousands of skies, those with a name that misleads, jumps, flickers, covers a light or is missing: at most one in two hundred.</summary>
/// <remarks>
/// VIEWS=600 looks at fewer, FROM=600 at the next ones, and TELL=1 tells what is wrong in each.
/// With PICTURES=folder, each of these is there to be looked at.
/// </remarks>
internal static class NamesBench
{
    private const int FramesOfMotion = 90, FramesOfRest = 10;
    private const double LongFrame = 0.25, Frame = 1 / 30.0;

    private static readonly string[] Languages = ["en", "de", "ja", "ru", "fr", "zh_CN"];
    private static readonly (int Width, int Height)[] Windows = [(1280, 800), (800, 1000), (1920, 1080)];

    public static void Run()
    {
        var (views, from) = (Number("VIEWS", 6000), Number("FROM", 0));
        var (counts, names, wrong) = (NameFaults.Kinds.ToDictionary(static kind => kind, static _ => 0), 0, 0);
        foreach (var language in Languages)
        {
            using var sky = new RunningSky(2461041.5, draw: true, services: () => Localization.activeLanguage = language);
            for (var view = from; view < from + views; view++)
            {
                if (Languages[view % Languages.Length] != language)
                    continue;
                var (width, height) = Windows[view / Languages.Length % Windows.Length];
                if (SkyScreen.Width != width)
                    sky.Stage.Resize(width, height);
                var (faults, shown) = Look(sky, view);
                names += shown;
                wrong += faults.Count > 0 ? 1 : 0;
                foreach (var (kind, _) in faults)
                    counts[kind]++;
            }
        }
        foreach (var kind in NameFaults.Kinds)
            Console.WriteLine($"  {kind,-26} {counts[kind],5}");
        Console.WriteLine($"  {wrong} of {views} views have a fault (limit {views / 200}), {names} names");
    }

    private static (IReadOnlyCollection<(string Kind, string What)> Faults, int Names) Look(RunningSky sky, int number)
    {
        // Nothing is left of the view before.
        sky.Settings.ObjectCaptions.Value = false;
        sky.Selected = null;
        sky.Stage.Step(3, LongFrame);
        var (view, reader, faults) = (new NameViews(sky, number), new NameFaults(sky), new HashSet<(string, string)>());
        sky.Settings.ObjectCaptions.Value = true;
        Rest(0);
        if (view.Motion != ViewMotion.None)
        {
            for (var i = 1; i <= FramesOfMotion; i++)
            {
                view.Show((double)i / FramesOfMotion, Frame);
                sky.Stage.Step(1, Frame);
                Note(reader.Moving());
            }
            Rest(1);
        }
        if (faults.Count > 0 && Environment.GetEnvironmentVariable("TELL") != null)
            Console.WriteLine($"  {number}: {string.Join("; ", faults.Select(static it => $"{it.Item2} {it.Item1}"))} ({view})");
        return (faults, reader.Names);

        void Rest(double share)
        {
            for (var i = 0; i < FramesOfRest; i++)
            {
                view.Show(share, 0);
                sky.Stage.Step(1, LongFrame);
            }
            Note(reader.AtRest());
        }

        // The picture shows the moment.
        void Note(IEnumerable<(string, string)> found)
        {
            var before = faults.Count;
            faults.UnionWith(found);
            if (faults.Count > before)
                sky.Save($"names-{number}-{faults.Count}");
        }
    }

    private static int Number(string variable, int usual) =>
        int.TryParse(Environment.GetEnvironmentVariable(variable), CultureInfo.InvariantCulture, out var number) ? number : usual;
}
