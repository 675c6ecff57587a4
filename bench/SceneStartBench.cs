/*
 * Plays two roles, told apart by an environment variable. Without it, Run starts the same
 * executable once per scene and times it from before the process starts until a certain line
 * arrives on its output. With it, the process is such a child: Show runs the engine with that one
 * scene, and Watch prints the line and quits. The text of that line is therefore the contract
 * between both sides.
 */
using System.Diagnostics;

namespace Ostrel.Benches;

/// <summary>The developers' scenes started alone, each as a program of its own, with a profile that has been used before.</summary>
internal static class SceneStartBench
{
    private const string SceneVariable = "TAVORO_BENCH_SCENE", ProfileVariable = "TAVORO_BENCH_PROFILE", Stands = "It stands.";
    private const double PlainLimitMs = 1000, SkyLimitMs = 2000;

    /// <summary>All scenes, or only those that are named behind the bench.</summary>
    public static void Run()
    {
        if (Environment.GetEnvironmentVariable(SceneVariable) is { } wanted)
        {
            Show(wanted, Environment.GetEnvironmentVariable(ProfileVariable)!);
            return;
        }

        var profile = Directory.CreateTempSubdirectory("tavoro-").FullName;
        // This result is thrown away: the start leaves a used profile behind for the measured
        // ones, which share the folder.
        Start("ObjectCell", profile);
        var late = 0;
        var named = SceneList.Names.Intersect(Environment.GetCommandLineArgs()).ToList();
        foreach (var name in named.Count > 0 ? named : SceneList.Names)
        {
            var (ms, hasServices) = Start(name, profile);
            // The child reports whether it has the sky's services, and those scenes get 2000 ms
            // instead of 1000.
            var limit = hasServices ? SkyLimitMs : PlainLimitMs;
            late += ms > limit ? 1 : 0;
            Console.WriteLine($"  {name,-30} {ms,5:0} ms  (limit {limit} ms)");
        }

        Console.WriteLine($"  {late} beyond their limit");
        Directory.Delete(profile, recursive: true);
    }

    private static (double Ms, bool HasServices) Start(string scene, string profile)
    {
        // The argument is this class's name, by which the child's main program chooses this bench
        // again.
        var start = new ProcessStartInfo(Environment.ProcessPath!, [nameof(SceneStartBench)]) { RedirectStandardOutput = true, RedirectStandardError = true };
        (start.Environment[SceneVariable], start.Environment[ProfileVariable], start.Environment["SDL_VIDEODRIVER"]) = (scene, profile, "offscreen");
        var begin = Stopwatch.GetTimestamp();
        using var process = Process.Start(start)!;
        // Errors are read and dropped. If nobody emptied the redirected pipe, a child that writes
        // much could block on it.
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginErrorReadLine();
        while (process.StandardOutput.ReadLine() is { } line)
        {
            // Other output of the child is passed over; if it ends without the awaited line, the
            // exception below follows.
            if (!line.StartsWith(Stands, StringComparison.Ordinal))
                continue;
            var ms = Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
            // The time is already taken. The rest is read before waiting, so that the child can't
            // hang on a full pipe.
            process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            return (ms, line.EndsWith(bool.TrueString, StringComparison.Ordinal));
        }

        throw new InvalidOperationException($"{scene} never stood");
    }

    /// <summary>The program itself, which ends as soon as the scene can be seen.</summary>
    private static void Show(string scene, string profile)
    {
        // Subscribed before the engine runs, so that the loading of the scene isn't missed.
        Scenes.SceneLoaded += loaded =>
        {
            if (loaded.Name == scene)
                new SceneObject("Watch").Add<Watch>();
        };
        Engine.Run(new() { Scene = scene, ProfileFolder = profile, StartsAlways = true });
    }

    private sealed class Watch : Component
    {
        private int _pictures;

        protected override void OnUpdate()
        {
            // While a room is unfilled the counter isn't touched, because || stops at the first
            // true. The first update after that only raises it from 0 to 1, and the next one
            // reports, so a frame lies between.
            if (SceneObject.FindAny<SampleRoom>() is { IsFilled: false } || _pictures++ == 0)
                return;
            Console.WriteLine($"{Stands} With the sky's services: {ServiceInitializer.Instance<Sky.IObjects>() != null}");
            Engine.Quit();
        }
    }
}
