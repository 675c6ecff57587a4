/*
 * Takes a globe view through its twelve pairs of body and mode and compares two reports from
 * Leaks. Run waits for the scene, makes two full cycles to fill what is kept, then takes the first
 * report, changes on and takes the second. It prints totals by kind, then each report line that
 * has become more frequent.
 */
namespace Ostrel.Benches;

/// <summary>What a hundred changes of body and mode leave behind.</summary>
internal static class GlobeChangesBench
{
    private const int Rounds = 100, Bodies = 3, Modes = 4;

    private static readonly string[] _kinds = ["mesh", "material", "texture"];

    public static void Run()
    {
        using var stage = new Stage(640, 400) { SkipsPictures = true };
        var load = Scenes.Load("Globes");
        stage.StepUntil(() => load.IsDone, 30);
        stage.Step(2);
        var view = SceneObject.FindAny<GlobesView>()!;

        // Twice through all of them: what is kept for the next time is there then.
        Change(2 * Bodies * Modes);
        var before = Leaks.Report();
        // Integer division keeps to whole cycles: 100 / 12 gives 8, so 96 changes, and both
        // reports are taken at the same last pair.
        Change(Rounds / (Bodies * Modes) * Bodies * Modes);
        var after = Leaks.Report();
        Console.WriteLine($"  {Words(before)}; after {Rounds / (Bodies * Modes) * Bodies * Modes} more changes {Words(after)}");
        foreach (var line in after.GroupBy(static line => line))
            if (line.Count() - before.Count(one => one == line.Key) is > 0 and var more)
                Console.WriteLine($"    {more} more: {line.Key}");

        void Change(int count)
        {
            // The body changes each time and the mode every third: i = 7 is body 1 in mode 2.
            for (var i = 0; i < count; i++)
            {
                view.ShowBody(i % Bodies);
                stage.StepUntil(() => !view.IsFlying);
                view.ShowMode(i / Bodies % Modes);
                stage.Step(60, 0.1);
            }
        }
    }

    private static string Words(IReadOnlyList<string> held) =>
        string.Join(", ", _kinds.Select(kind => $"{held.Count(line => line.Contains(kind, StringComparison.OrdinalIgnoreCase))} {kind}"));
}
