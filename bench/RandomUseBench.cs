using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>
/// Half an hour of somebody who clicks, scrolls, drags and types at random in the real program: how large the process is each minute, and who holds it.
/// </summary>
/// <remarks>
/// Needs a display; without one: xvfb-run -s "-screen 0 1280x800x24" ... with LP_NUM_THREADS=2, like most users' machines. From the tenth minute on
/// it may grow by 10 MB. The first lines tell more about the start than about leaks: each screen costs something when it is first seen.
/// Open screens, transitions and what waits for the collector take up to 40 MB and give them back. So it is asked twice: how large the process is
/// by the mean of any three later minutes, and how large it is at the end on the bare sky, tidied as it tidies itself when its picture stands still,
/// with the same stars in view both times, nothing chosen, and as many constellations as usual: each has a picture of its own.
/// What follows the sizes in each line is of the last instant.
/// SEED=2 and so on chooses other clicks; those of one seed are always the same, under the same sky.
/// </remarks>
internal sealed partial class RandomUseBench : IInputSource
{
    private const int Minutes = 30, FirstThatCounts = 10, MinutesTogether = 3;
    private const double SecondsOnAScreen = 40, SecondsBetweenActions = 0.75, SecondsBetweenLooks = 0.5, SecondsToTheSky = 45, SecondsUntilFreed = 2;

    private static readonly string[] _words = ["mars", "orion", "jupiter", "iss", "vega", "m31", "moon", "2027", "eclipse", "north star", "x"];
    private static readonly Key[] _keys = [Key.Return, Key.Tab, Key.Down, Key.Up, Key.Escape];
    private static readonly string[] _screens =
        ["search", "visibletonight", "calendar", "moon_calendar", "meteor_showers_calendar", "twilight_calendar", "location", "astronews", "gallery"];

    // A direction among the stars, and degrees.
    private static readonly Vector3D _compared = new(0.6, 0.48, 0.64);
    private const float FieldCompared = 60;

    private static readonly DateTime _begin = new(2026, 6, 1, 20, 0, 0, DateTimeKind.Utc);

    private readonly Random _chance;
    private readonly Stopwatch _time = Stopwatch.StartNew();
    private readonly IEnumerator<double> _life;
    private InputFrame _frame = new();
    private double _next, _nextLook;

    // Seconds without those that slow frames add: what is done depends on them, and not on how busy the machine is.
    private double _lived;
    private int _minute;

    // Of the running minute.
    private double _least = double.MaxValue, _most, _sum;
    private int _looks;

    // Of each minute.
    private readonly List<double> _means = [];

    // When it is tidied on the bare sky, and how large it was then.
    private readonly List<double> _bare = [];
    private double _tidies = double.MaxValue;
    private bool _isTidy;

    private RandomUseBench(int seed)
    {
        _chance = new(seed);
        _life = Live().GetEnumerator();
    }

    public static void Run()
    {
        var seed = int.Parse(Environment.GetEnvironmentVariable("SEED") ?? "1", CultureInfo.InvariantCulture);
        Console.WriteLine($"  Seed {seed}");
        RandomSource.Seed(seed);
        WallClock.Utc = _begin;
        var profile = Directory.CreateTempSubdirectory("tavoro-").FullName;
        Folders.UseProfile(profile);
        UsualStart.Prepare();
        Preferences.Save();

        // Random clicks find "Quit" too.
        ApplicationExtensions.AddCanQuitCheck(static () => false);
        Input.Source = new RandomUseBench(seed);
        Engine.Run(new() { Scene = "Boot", ProfileFolder = profile, StartsAlways = true });
        Directory.Delete(profile, recursive: true);
    }

    void IInputSource.Read(InputFrame frame)
    {
        _frame = frame;
        var now = _time.Elapsed.TotalSeconds;
        WallClock.Utc = _begin.AddSeconds(now);
        if (now >= _nextLook)
        {
            var size = Environment.WorkingSet / 1024.0 / 1024;
            (_nextLook, _least, _most) = (now + SecondsBetweenLooks, Math.Min(_least, size), Math.Max(_most, size));
            (_sum, _looks) = (_sum + size, _looks + 1);
        }

        if (now >= (_minute + 1) * 60)
            EndMinute(now);
        if (now >= _tidies)
            Tidy();
        if (now < _next || !_life.MoveNext())
            return;
        _next = now + _life.Current;
        _lived += _life.Current;
    }

    /// <summary>Each answer is how many seconds pass until it goes on.</summary>
    private IEnumerable<double> Live()
    {
        yield return 10;
        while (true)
        {
            // Back on the bare sky, whatever is open.
            Platform.Link = "noctovapro://show/skyview";
            yield return 2;
            for (var i = 0; i < 3; i++)
            {
                foreach (var wait in _chance.Next(2) == 0 ? Drag() : Scroll())
                    yield return wait;
            }

            var screen = _chance.Next(_screens.Length + 4);
            if (screen < _screens.Length)
                Platform.Link = $"noctovapro://show/{_screens[screen]}";
            else
            {
                // Among the main buttons, in the lower right corner.
                foreach (var wait in Click(new(Screen.Width - _chance.Next(20, 360), _chance.Next(55, 90))))
                    yield return wait;
            }

            yield return 2;
            for (var end = _lived + SecondsOnAScreen; _lived < end;)
            {
                foreach (var wait in Act())
                    yield return wait;
                yield return SecondsBetweenActions;
            }
        }
    }

    private IEnumerable<double> Act() => _chance.Next(100) switch
    {
        < 64 => Click(Anywhere()),
        < 76 => Scroll(),
        < 84 => Drag(),
        < 92 => Type(_words[_chance.Next(_words.Length)]),
        _ => Press(_keys[_chance.Next(_keys.Length)]),
    };

    private IEnumerable<double> Click(Vector2 place)
    {
        _frame.Move(place);
        _frame.Press(0);
        yield return 0.05;
        _frame.Release(0);
    }

    private IEnumerable<double> Scroll()
    {
        _frame.Move(Anywhere());
        for (var (notch, notches) = (0, _chance.Next(-5, 6)); notch < Math.Abs(notches); notch++)
        {
            _frame.Scroll(Math.Sign(notches));
            yield return 0.02;
        }
    }

    private IEnumerable<double> Drag()
    {
        var (from, to) = (Anywhere(), Anywhere());
        _frame.Move(from);
        _frame.Press(0);
        for (var way = 0f; way <= 1; way += 0.125f)
        {
            _frame.Move(Vector2.Lerp(from, to, way));
            yield return 0.016;
        }

        _frame.Release(0);
    }

    private IEnumerable<double> Type(string word)
    {
        foreach (var letter in word)
        {
            _frame.Type($"{letter}");
            yield return 0.05;
        }
    }

    private IEnumerable<double> Press(Key key)
    {
        _frame.Press(key);
        yield return 0.05;
        _frame.Release(key);
    }

    private Vector2 Anywhere() => new(_chance.Next(Screen.Width), _chance.Next(Screen.Height));

    private void EndMinute(double now)
    {
        _minute++;
        _means.Add(_sum / _looks);
        var heap = HeapSize().Match(File.ReadAllText("/proc/self/smaps")).Groups[1];
        var gc = GC.GetGCMemoryInfo(GCKind.Any);
        Console.WriteLine($"  {_minute,2}: {_least:0} to {_most:0} MB; {Megabytes(heap.ValueSpan):0} the main thread's native heap, "
            + $"{gc.TotalCommittedBytes / 1e6:0} objects' ({gc.HeapSizeBytes / 1e6:0} used, {gc.FragmentedBytes / 1e6:0} holes); "
            + $"{Leaks.Count("texture")} textures, {Leaks.Count("mesh")} meshes, {Leaks.Count("material")} materials, {RenderTarget.InUse} targets");
        (_least, _most, _sum, _looks) = (double.MaxValue, 0, 0, 0);
        if (_minute is not (FirstThatCounts or Minutes))
            return;

        // Nobody does anything until then. Links wait for open dialogs, and closed panels are kept for half a minute.
        _frame.Release(0);
        SceneObject.FindAny<AlertManager>()!.OnBackButtonPressed();
        Platform.Link = "noctovapro://show/skyview";
        ((SkyViewer)SkyCoreBase.Viewer!).SetObserverCamera(_compared, SkyViewer.ScaleByFov(FieldCompared));
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = null;
        var settings = ServiceInitializer.Instance<ISkySettings>()!;
        settings.ConstellationVisible.Borrow(settings.ConstellationVisible.Default);
        settings.ConstellationImageVisible.Borrow(settings.ConstellationImageVisible.Default);
        _tidies = now + SecondsToTheSky;
        _next = _tidies + SecondsUntilFreed + 1;
    }

    private void Tidy()
    {
        if (!_isTidy)
        {
            Engine.GiveBackMemory();

            // The driver keeps what the last frames were drawn with.
            (_isTidy, _tidies) = (true, _tidies + SecondsUntilFreed);
            return;
        }

        (_isTidy, _tidies) = (false, double.MaxValue);
        _bare.Add(Environment.WorkingSet / 1024.0 / 1024);
        if (ServiceInitializer.Instance<NavigationManager>()!.TopPanel is { } open)
            Console.WriteLine($"      The sky isn't bare: {open.GetType().Name} is open.");
        Console.WriteLine($"      On the bare sky: {MemoryByKind()}");
        var settings = ServiceInitializer.Instance<ISkySettings>()!;
        settings.ConstellationVisible.GiveBack();
        settings.ConstellationImageVisible.GiveBack();
        if (_minute < Minutes)
            return;
        var means = Enumerable.Range(FirstThatCounts, Minutes - FirstThatCounts + 1)
            .Select(end => _means.GetRange(end - MinutesTogether, MinutesTogether).Average()).ToList();
        Console.WriteLine($"  Since minute {FirstThatCounts}: {means[^1] - means[0]:+0;-0;0} MB at the end, at most {means.Max() - means[0]:+0;-0;0} MB "
            + $"in between; {_bare[1] - _bare[0]:+0;-0;0} MB on the bare sky ({_bare[0]:0} to {_bare[1]:0})");
        Engine.Quit();
    }

    /// <summary>Which kinds of memory the process holds: its own files, code made while it runs, objects, native blocks.</summary>
    private static string MemoryByKind()
    {
        var kinds = new Dictionary<string, double>();
        var kind = "";
        foreach (var line in File.ReadLines("/proc/self/smaps"))
        {
            if (Area().Match(line) is { Success: true } area)
            {
                var name = area.Groups[3].Value;
                var bytes = Convert.ToInt64(area.Groups[2].Value, 16) - Convert.ToInt64(area.Groups[1].Value, 16);
                kind = name switch
                {
                    "[heap]" => "main native heap",
                    _ when name.Contains("doublemapper", StringComparison.Ordinal) => "code",
                    _ when name.Length > 0 => "files",
                    // The C library's further heaps begin at multiples of their greatest size.
                    _ when Convert.ToInt64(area.Groups[1].Value, 16) % 0x4000000 == 0 && bytes <= 0x4000000 => "further native heaps",
                    _ => "objects and large native blocks",
                };
            }
            else if (line.StartsWith("Rss:", StringComparison.Ordinal))
                kinds[kind] = kinds.GetValueOrDefault(kind) + Megabytes(line.AsSpan(4, line.Length - 7).Trim());
        }

        var objects = GC.GetGCMemoryInfo(GCKind.Any).TotalCommittedBytes / 1024.0 / 1024;
        return string.Join(", ", kinds.OrderBy(static one => one.Key, StringComparer.Ordinal).Select(static one => $"{one.Value:0} {one.Key}"))
            + $"; {objects:0} objects";
    }

    private static double Megabytes(ReadOnlySpan<char> kilobytes) => long.Parse(kilobytes, CultureInfo.InvariantCulture) / 1024.0;

    [GeneratedRegex(@"\[heap\]\n(?:.*\n)*?Rss:\s+(\d+)")]
    private static partial Regex HeapSize();

    [GeneratedRegex(@"^([0-9a-f]+)-([0-9a-f]+) \S+ \S+ \S+ \S+\s*(.*)$")]
    private static partial Regex Area();
}
