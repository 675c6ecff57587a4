/*
 * Shows numbered skies one after another, collects the faults that NameFaults finds in their
 * captions, and prints totals by kind. Run starts one RunningSky for each language and goes
 * through the views that belong to it. LookFirst checks a first view at rest only, while Look
 * checks a NameViews view at rest, during its motion and at rest again. Both call Clear first,
 * since the sky is shared by all views of a language. The results go into two Count objects, one
 * for each column of the table.
 */
using System.Globalization;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>
/// Of thousands of skies, those with a name that misleads, jumps, flickers, covers a light or is missing: at most one in two hundred, and none among the
/// first views of new users.
/// </summary>
/// <remarks>
/// VIEWS=600 looks at fewer, FIRST=60 at fewer first ones, FROM=600 at the next ones, and TELL=1 tells what is wrong in each.
/// With PICTURES=folder, each of these is there to be looked at.
/// </remarks>
internal static class NamesBench
{
    /// <summary>
    /// A motion takes 90 / 30 = 3 seconds of the sky's time, and a rest 10 * 0.25 = 2.5 seconds.
    /// </summary>
    private const int FramesOfMotion = 90, FramesOfRest = 10;
    private const double LongFrame = 0.25, Frame = 1 / 30.0;

    private static readonly string[] _languages = ["en", "de", "ja", "ru", "fr", "zh_CN"];
    private static readonly (int Width, int Height)[] _windows = [(1280, 800), (800, 1000), (1920, 1080)];

    public static void Run()
    {
        var (views, first, from) = (Number("VIEWS", 6000), Number("FIRST", 300), Number("FROM", 0));
        var (skies, starts) = (new Count(), new Count());
        // Keyed by width alone, so no two windows may have the same one: ToDictionary would throw.
        var controls = _windows.ToDictionary(static window => window.Width, static window => ControlRooms.Of(window.Width, window.Height));
        foreach (var language in _languages)
        {
            using var sky = new RunningSky(2461041.5, draw: true, services: () => Localization.ActiveLanguage = language);
            // The width is read at each call, so the controls follow when the window is resized.
            SceneObject.FindAny<CaptionsScript>()!.FindControls = rooms => rooms.AddRange(controls[SkyScreen.Width]);
            for (var view = from; view < from + Math.Max(views, first); view++)
            {
                // The language comes from the remainder and the window from the quotient, so 18
                // consecutive views meet every pair. View 13 has 13 % 6 = 1, "de", and 13 / 6 = 2,
                // the window of 1920 by 1080. A number thus keeps its language and window whatever
                // FROM is.
                if (_languages[view % _languages.Length] != language)
                    continue;
                var (width, height) = _windows[view / _languages.Length % _windows.Length];
                if (SkyScreen.Width != width)
                    sky.Stage.Resize(width, height);
                if (view < from + first)
                    starts.Add(LookFirst(sky, view));
                if (view < from + views)
                    skies.Add(Look(sky, view));
            }
        }
        Console.WriteLine($"  {"",-26} skies first");
        foreach (var kind in NameFaults.Kinds)
            Console.WriteLine($"  {kind,-26} {skies.Faults.GetValueOrDefault(kind),5} {starts.Faults.GetValueOrDefault(kind),5}");
        Console.WriteLine($"  {skies.Wrong} of {views} skies have a fault (limit {views / 200}), {skies.Names} names");
        Console.WriteLine($"  {starts.Wrong} of {first} first views have a fault (limit 0), {starts.Names} names");
    }

    private static (IReadOnlyCollection<(string Kind, string What)> Faults, int Names) Look(RunningSky sky, int number)
    {
        Clear(sky);
        // A set, so that a fault seen in many frames of a view counts once.
        var (view, reader, faults) = (new NameViews(sky, number), new NameFaults(sky), new HashSet<(string, string)>());
        sky.Settings.ObjectCaptions.Value = true;
        Rest(0);
        if (view.Motion != ViewMotion.None)
        {
            // Starts at 1, as share 0 has already been shown at rest, and ends at exactly 1, where
            // the second rest goes on without a jump.
            for (var i = 1; i <= FramesOfMotion; i++)
            {
                view.Show((double)i / FramesOfMotion, Frame);
                sky.Stage.Step(1, Frame);
                Note(reader.Moving());
            }
            Rest(1);
        }
        if (faults.Count > 0)
            Tell(number, faults, view);
        return (faults, reader.Names);

        void Rest(double share)
        {
            for (var i = 0; i < FramesOfRest; i++)
            {
                // Shown again before each step, with 0 seconds, so that the view holds its place
                // and a moving clock stands still.
                view.Show(share, 0);
                sky.Stage.Step(1, LongFrame);
            }
            Note(reader.AtRest());
        }

        // The picture shows the moment.
        void Note(IEnumerable<(string, string)> found)
        {
            // Saves only when the set has grown, so a fault that lasts doesn't fill the folder.
            // The new count in the name keeps the pictures of a view apart.
            var before = faults.Count;
            faults.UnionWith(found);
            if (faults.Count > before)
                sky.Save($"names-{number}-{faults.Count}");
        }
    }

    private static (IReadOnlyCollection<(string Kind, string What)> Faults, int Names) LookFirst(RunningSky sky, int number)
    {
        Clear(sky);
        var (view, reader) = (FirstNames.Show(sky, number), new NameFaults(sky));
        sky.Settings.ObjectCaptions.Value = true;
        sky.Stage.Step(FramesOfRest, LongFrame);
        var faults = reader.AtRest().ToHashSet();
        if (faults.Count == 0)
            return (faults, reader.Names);
        sky.Save($"first-{number}");
        Tell(number, faults, view);
        return (faults, reader.Names);
    }

    /// <summary>Nothing is left of the view before.</summary>
    private static void Clear(RunningSky sky)
    {
        // The captions are off while the next view is being set up; Look and LookFirst turn them
        // on again once it stands.
        sky.Settings.ObjectCaptions.Value = false;
        sky.Selected = null;
        sky.Stage.Step(3, LongFrame);
    }

    private static void Tell(int number, IEnumerable<(string Kind, string What)> faults, object view)
    {
        if (Environment.GetEnvironmentVariable("TELL") != null)
            Console.WriteLine($"  {number}: {string.Join("; ", faults.Select(static it => $"{it.What} {it.Kind}"))} ({view})");
    }

    /// <summary>
    /// A variable that is missing or isn't a whole number gives the usual value.
    /// </summary>
    private static int Number(string variable, int usual) =>
        int.TryParse(Environment.GetEnvironmentVariable(variable), CultureInfo.InvariantCulture, out var number) ? number : usual;

    private sealed class Count
    {
        public Dictionary<string, int> Faults { get; } = [];
        public int Wrong { get; private set; }
        public int Names { get; private set; }

        /// <summary>
        /// A view adds at most 1 to Wrong but every one of its faults to the kinds: two faults of
        /// one kind make 2 there, so the kinds can add up to more than Wrong.
        /// </summary>
        public void Add((IReadOnlyCollection<(string Kind, string What)> Faults, int Names) view)
        {
            (Names, Wrong) = (Names + view.Names, Wrong + (view.Faults.Count > 0 ? 1 : 0));
            foreach (var (kind, _) in view.Faults)
                Faults[kind] = Faults.GetValueOrDefault(kind) + 1;
        }
    }
}
