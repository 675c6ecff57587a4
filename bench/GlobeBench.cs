using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>What names and an opened body cost in a frame, and what a hundred changes of body and mode leave behind.</summary>
internal static class GlobeBench
{
    private const int Plain = 0, Names = 1, Inside = 2, Moon = 0, Mars = 1, Frames = 240, Rounds = 100;

    private static readonly string[] _kinds = ["mesh", "material", "texture"];

    public static void Run()
    {
        using var stage = new Stage();
        var load = Scenes.Load("Globes");
        stage.StepUntil(() => load.IsDone, 30);
        stage.Step(2);
        var view = SceneObject.FindAny<GlobesView>()!;
        Settle();
        view.ShowMode(Plain);
        Settle();
        var plain = Frame("the plain Moon", static _ => { });

        view.ShowMode(Names);
        var longest = 0.0;
        for (var i = 0; i < 120; i++)
        {
            stage.Step();
            longest = Math.Max(longest, Engine.Meter.Milliseconds);
        }
        Console.WriteLine($"  {"longest frame while names first appear",-50} {longest,7:0.00} ms  (limit 16.7 ms)");
        var named = Frame("the Moon with names", static _ => { });
        Console.WriteLine($"  {"names in a steady frame",-50} {named - plain,7:0.00} ms  (limit 0.3 ms)");

        // The same zoom without and with names.
        view.ShowMode(Plain);
        Settle();
        var zoomed = Frame("zooming without names", Zoom);
        view.ShowMode(Names);
        Settle();
        Frame("", Zoom);
        Console.WriteLine($"  {"names while one zooms",-50} {Frame("zooming with names", Zoom) - zoomed,7:0.00} ms  (limit 1 ms)");

        view.ShowMode(Plain);
        view.ShowBody(Mars);
        Settle();
        var closed = Frame("Mars", static _ => { });
        view.ShowMode(Inside);
        Settle();
        Console.WriteLine($"  {"an opened globe more than a closed one",-50} {Frame("Mars, opened", static _ => { }) - closed,7:0.00} ms  (limit 1 ms)");

        stage.SkipsPictures = true;
        Round(4);
        var before = Held();
        for (var i = 0; i < Rounds / 4; i++)
            Round(4);
        Console.WriteLine($"  Held after the first changes: {before}; after {Rounds} more: {Held()}");

        void Zoom(int frame) => view.Pixels = 1024 * MathF.Pow(4, (1 - MathF.Cos(frame * MathF.Tau / Frames)) / 2);

        void Settle()
        {
            stage.StepUntil(() => !view.IsFlying);
            stage.Step(300);
        }

        void Round(int count)
        {
            for (var i = 0; i < count; i++)
            {
                view.ShowBody(i % 3);
                stage.StepUntil(() => !view.IsFlying);
                view.ShowMode((i + 1) % 4);
                stage.Step(300);
            }
        }

        // The median: what else the machine does makes single frames longer.
        double Frame(string what, Action<int> change)
        {
            var times = new double[Frames];
            var bytes = long.MaxValue;
            for (var i = 0; i < Frames; i++)
            {
                change(i);
                stage.Step();
                times[i] = Engine.Meter.Milliseconds;
                bytes = Math.Min(bytes, Engine.Meter.AllocatedBytes);
            }
            Array.Sort(times);
            if (what.Length > 0)
                Console.WriteLine($"  {what,-50} {times[Frames / 2],7:0.00} ms, {bytes} bytes");
            return times[Frames / 2];
        }
    }

    private static string Held()
    {
        GC.Collect();
        var report = Leaks.Report();
        return string.Join(", ", _kinds.Select(kind => $"{report.Count(line => line.Contains(kind, StringComparison.OrdinalIgnoreCase))} {kind}"));
    }
}
