using System.Numerics;
using System.Text.RegularExpressions;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Somebody clicks, scrolls, drags and types at random in the whole program: what memory it takes, and who holds it.</summary>
/// <remarks>With LP_NUM_THREADS=0, or the software renderer keeps pictures that nobody shows.</remarks>
internal static partial class RandomUseBench
{
    private const int Rounds = 30, Actions = 150;

    private static readonly string[] Words = ["mars", "orion", "jupiter", "iss", "vega", "m31", "moon", "2027", "eclipse", "north star", "x"];
    private static readonly Key[] Keys = [Key.Return, Key.Tab, Key.Down, Key.Up, Key.Escape];

    public static void Run()
    {
        using var stage = new Stage();
        WallClock.Utc = new DateTime(2026, 11, 24, 20, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        stage.StepUntil(static () => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        var chance = new Random(1);
        for (var round = 0; round <= Rounds; round++)
        {
            Tell(round);
            for (var i = 0; i < Actions; i++)
                Act();
        }

        void Act()
        {
            var (x, y) = (chance.Next(Screen.Width), chance.Next(Screen.Height));
            switch (chance.Next(100))
            {
                case < 64:
                    stage.Click(x, y);
                    break;
                case < 76:
                    stage.Point(x, y);
                    stage.Wheel(chance.Next(-5, 6));
                    break;
                case < 82:
                    stage.Drag(new(x, y), new Vector2(chance.Next(Screen.Width), chance.Next(Screen.Height)), 0.1);
                    break;
                case < 90:
                    foreach (var letter in Words[chance.Next(Words.Length)])
                        stage.Type($"{letter}");
                    break;
                default:
                    stage.Press(Keys[chance.Next(Keys.Length)]);
                    break;
            }

            // Some frames are long, so that a panel stands before the next one is asked for.
            for (var i = 0; i < 6; i++)
            {
                stage.Step(1, 0.06);
                Engine.CollectBetweenFrames();
            }
        }
    }

    private static void Tell(int round)
    {
        var status = File.ReadAllText("/proc/self/status");
        var heap = HeapSize().Match(File.ReadAllText("/proc/self/smaps")).Groups[1];
        var gc = GC.GetGCMemoryInfo(GCKind.Any);
        Console.WriteLine($"  {round,2}: {Megabytes(Resident().Match(status).Groups[1]):0} MB, of them {Megabytes(heap):0} the main thread's native heap, "
            + $"{gc.TotalCommittedBytes / 1e6:0} objects' ({gc.HeapSizeBytes / 1e6:0} used, {gc.FragmentedBytes / 1e6:0} holes); "
            + $"{Leaks.Count("texture")} textures, {Leaks.Count("mesh")} meshes, {Leaks.Count("material")} materials, {RenderTarget.InUse} targets");
    }

    private static double Megabytes(Capture kilobytes) => long.Parse(kilobytes.ValueSpan) / 1024.0;

    [GeneratedRegex(@"VmRSS:\s+(\d+)")]
    private static partial Regex Resident();

    [GeneratedRegex(@"\[heap\]\n(?:.*\n)*?Rss:\s+(\d+)")]
    private static partial Regex HeapSize();
}
