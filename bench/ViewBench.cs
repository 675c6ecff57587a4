using Ostrel.NoctovaPro;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>
/// Of a thousand changes of clock, place, choice, paths and curves, those after which the view doesn't stand where the hand has left it: none, and the
/// horizon is level in every frame.
/// </summary>
/// <remarks>CHANGES=5000 makes more of them, SEED=2 others.</remarks>
internal static class ViewBench
{
    public static void Run()
    {
        var (changes, seed) = (Number("CHANGES", 1000), Number("SEED", 1));
        PathManagerTune.Init();
        using var sky = new RunningSky(BenchSky.Evening);
        var (view, wrong) = (new ViewFaults(sky, seed), 0);
        foreach (var fault in view.After(changes))
        {
            Console.WriteLine("  " + fault);
            wrong++;
        }
        Console.WriteLine($"  {wrong} of {changes} changes have moved the view (limit 0), the horizon leant by {view.Lean:0.000} degrees at most (limit 0.01)");
    }

    private static int Number(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out var number) ? number : usual;
}
