using System.Diagnostics;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>What names and an opened body cost in a frame.</summary>
internal static class GlobeBench
{
    private const int Plain = 0, Names = 1, Inside = 2, Mars = 1, Rounds = 8, Frames = 20, Repeats = 20;

    public static void Run()
    {
        using var stage = new Stage();
        var load = Scenes.Load("Globes");
        stage.StepUntil(() => load.IsDone, 30);
        stage.Step(2);
        var view = SceneObject.FindAny<GlobesView>()!;
        view.ShowMode(Plain);
        Settle();
        Measure.LetOthersFinish(stage);
        var plain = Steady();

        // The frame of the click makes the layer.
        var longest = Measure.Frame(() =>
        {
            view.ShowMode(Names);
            stage.Step();
        }).Clock;
        for (var i = 0; i < 3 * Frames; i++)
            longest = Math.Max(longest, Measure.Frame(() => stage.Step()).Clock);
        Tell("longest frame while names first appear", longest, 16.7);
        Console.WriteLine($"  {"the plain Moon alone",-50} {plain,7:0.00} ms");
        Settle();

        // A frame of the Moon takes so long that its changes would hide them.
        var surface = SceneObject.FindAny<AtlasSurface>()!;
        Tell("names in a steady frame", Choosing() + Drawing(), 0.3);
        Console.WriteLine($"  {"bytes allocated there",-50} {Bytes(),7}");
        Tell("names while one zooms", Difference(shown => surface.SceneObject.Active = shown, frame =>
            view.Pixels = 1024 * MathF.Pow(4, (1 - MathF.Cos(frame * MathF.Tau / Frames)) / 2)), 1);

        view.ShowMode(Plain);
        view.ShowBody(Mars);
        var (closed, open) = (double.MaxValue, double.MaxValue);
        for (var round = 0; round < Rounds / 2; round++)
        {
            view.ShowMode(Plain);
            Settle();
            closed = Math.Min(closed, Steady());
            view.ShowMode(Inside);
            Settle();
            open = Math.Min(open, Steady());
        }
        Tell("an opened globe more than a closed one", open - closed, 1);

        void Settle()
        {
            stage.SkipsPictures = true;
            stage.StepUntil(() => !view.IsFlying);
            stage.Step(300);
            stage.SkipsPictures = false;
            stage.Step(3);
        }

        double Choosing()
        {
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < Repeats; i++)
                surface.UpdateTransformation();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds / Repeats;
        }

        // The first ones have to wake the driver's threads.
        double Drawing()
        {
            var (eye, renderer) = (Engine.Meter.Cameras.First(it => it.Camera.Layers.Contains(surface.SceneObject.Layer)).Camera, surface.MeshRenderer!);
            var (few, many) = (double.MaxValue, double.MaxValue);
            for (var round = 0; round < Rounds; round++)
            {
                few = Math.Min(few, Draw(Repeats));
                many = Math.Min(many, Draw(2 * Repeats));
            }
            return (many - few) / Repeats;

            double Draw(int count) => Measure.Frame(() =>
            {
                for (var i = 0; i < count; i++)
                    Gpu.Draw(renderer.Mesh!, renderer.SceneObject.LocalToWorld, renderer.Material!, 0, eye);
            }).Clock;
        }

        // In turns, because other work on the machine slows down both.
        double Difference(Action<bool> show, Action<int> change)
        {
            var (with, without) = (double.MaxValue, double.MaxValue);
            for (var round = 0; round < Rounds; round++)
            {
                show(true);
                with = Math.Min(with, Median(change));
                show(false);
                without = Math.Min(without, Median(change));
            }
            show(true);
            return with - without;
        }

        double Steady() => Enumerable.Range(0, 3).Min(_ => Median(static _ => { }));

        double Median(Action<int> change)
        {
            var times = new double[Frames];
            stage.Step(2);
            for (var i = 0; i < Frames; i++)
            {
                change(i);
                times[i] = Measure.Frame(() => stage.Step()).Clock;
            }
            Array.Sort(times);
            return times[Frames / 2];
        }

        long Bytes()
        {
            var least = long.MaxValue;
            for (var i = 0; i < Frames; i++)
            {
                stage.Step();
                least = Math.Min(least, Engine.Meter.AllocatedBytes);
            }
            return least;
        }

        static void Tell(string what, double milliseconds, double limit) => Console.WriteLine($"  {what,-50} {milliseconds,7:0.00} ms  (limit {limit} ms)");
    }
}
