using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>What names and an opened body cost in a frame.</summary>
internal static class GlobeBench
{
    private const int Plain = 0, Names = 1, Inside = 2, Moon = 0, Mars = 1, Frames = 60;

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
        for (var i = 0; i < Frames; i++)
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

        void Zoom(int frame) => view.Pixels = 1024 * MathF.Pow(4, (1 - MathF.Cos(frame * MathF.Tau / Frames)) / 2);

        void Settle()
        {
            stage.SkipsPictures = true;
            stage.StepUntil(() => !view.IsFlying);
            stage.Step(300);
            stage.SkipsPictures = false;
            stage.Step(3);
        }

        // The median: what else the machine does makes single frames longer. The time of all processors doesn't depend on that.
        double Frame(string what, Action<int> change)
        {
            var times = new double[Frames];
            var (bytes, before) = (long.MaxValue, Environment.CpuUsage.TotalTime);
            for (var i = 0; i < Frames; i++)
            {
                change(i);
                stage.Step();
                times[i] = Engine.Meter.Milliseconds;
                bytes = Math.Min(bytes, Engine.Meter.AllocatedBytes);
            }
            Array.Sort(times);
            if (what.Length > 0)
                Console.WriteLine($"  {what,-50} {times[Frames / 2],7:0.00} ms, {bytes} bytes, {(Environment.CpuUsage.TotalTime - before).TotalMilliseconds / Frames:0.00} ms of all processors");
            return times[Frames / 2];
        }
    }
}
