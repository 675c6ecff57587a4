using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Screens that open, shrink to a strip, grow and close over the sky: every frame, and what a hundred rounds leave behind.</summary>
internal static class TransitionBench
{
    private const double FrameLimitMs = 16.7, PictureLimitMs = 35;
    private const int Times = 6, Rounds = 100;

    public static void Run()
    {
        using var stage = new Stage();
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        EarlyCode.Compile().Join();
        var (navigation, moon) = (ServiceInitializer.Instance<NavigationManager>()!, ServiceInitializer.Instance<IObjects>()!.Moon!);
        ServiceInitializer.Instance<ISkyCore>()!.TimeProvider.Jd = BenchSky.Evening;
        stage.Step(60);
        (string What, Action Start)[] round =
        [
            ("open from the sky", () => navigation.Open(new MainMenuState(NavigationSource.Button, 0))),
            ("minimize", () => navigation.MinimizeTopPanel()), ("maximize", () => navigation.MaximizeTopPanel()),
            ("open over a panel", () => navigation.Open(new ObjectInfoCardState(moon, NavigationSource.Sky))),
            ("back to a panel", () => navigation.Back()), ("close to the sky", () => navigation.Back()),
        ];

        // The first time compiles, and makes what stays for the next ones.
        Play(stage, navigation, round);
        Play(stage, navigation, round);
        Measure(stage, navigation, round);
        stage.SkipsPictures = true;
        var before = Belongings();
        for (var i = 0; i < Rounds; i++)
            Play(stage, navigation, round);
        Console.WriteLine($"  After the first rounds:   {before}\n  After {Rounds} rounds more:  {Belongings()}");
    }

    private static void Play(Stage stage, NavigationManager navigation, (string, Action Start)[] round)
    {
        foreach (var (_, start) in round)
        {
            start();
            do
                stage.Step(10);
            while (navigation.IsTransitInProgress);
        }
    }

    /// <summary>Each frame at its best of several times: that of the pictures, and those that follow.</summary>
    private static void Measure(Stage stage, NavigationManager navigation, (string What, Action Start)[] round)
    {
        var best = Array.ConvertAll(round, static _ => new List<double>());
        for (var time = 0; time < Times; time++)
            for (var i = 0; i < round.Length; i++)
            {
                stage.Step(10);
                Graphics.Gl.Finish();
                round[i].Start();
                for (var frame = 0; navigation.IsTransitInProgress; frame++)
                {
                    var begin = Stopwatch.GetTimestamp();
                    stage.Step();
                    Graphics.Gl.Finish();
                    var took = Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
                    if (frame == best[i].Count)
                        best[i].Add(took);
                    best[i][frame] = Math.Min(best[i][frame], took);
                }
            }

        for (var i = 0; i < round.Length; i++)
        {
            // The request, and the frame at whose end the pictures are taken.
            var (pictures, frames) = (best[i].Take(2).Max(), best[i].Skip(2).Order().ToList());
            Console.WriteLine($"  {round[i].What,-20} pictures {pictures,5:0.0} ms (limit {PictureLimitMs}), then {frames[frames.Count / 2],4:0.0} ms a frame, "
                + $"slowest {frames[^1]:0.0} and {frames[^2]:0.0} (limit {FrameLimitMs})");
        }
    }

    private static string Belongings()
    {
        var all = new List<Component>();
        SceneObject.FindAll(all);
        return $"{all.Count} components, {Leaks.Count("material")} materials, {Leaks.Count("mesh")} meshes, {RenderTarget.InUse} targets";
    }
}
