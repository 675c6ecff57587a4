using System.Diagnostics;

namespace Ostrel.Benches;

/// <summary>What every part asks of the framework in every frame: services, settings, interface scales, the way to the main thread.</summary>
internal static class FrameworkBench
{
    public static void Run()
    {
        using var stage = new Stage(draw: false);
        Dispatcher.Instance!.Ensure();
        ServiceInitializer.RegisterInstance(new Numbered());
        Measure.Calls("Instance<T> by interface", 50, 1_000_000, count =>
        {
            for (var i = 0; i < count; i++)
                Measure.Sink += ServiceInitializer.Instance<INumbered>()!.Number;
        });

        var setting = new FloatState(1, "Size", "Bench.");
        Measure.Calls("A setting", 10, 1_000_000, count =>
        {
            for (var i = 0; i < count; i++)
                Measure.Sink += setting.Value;
        });
        Measure.Calls("A changed setting", 1e6, 1000, count =>
        {
            for (var i = 0; i < count; i++)
                setting.Value = i;
        });
        // Corrected texts may stand over the shipped ones.
        _ = new Initializer.LocalizationModifierInitializer();
        _ = Localization.Localize("COMPASS_N", "main");
        Measure.Calls("A translated text", 150, 1_000_000, count =>
        {
            for (var i = 0; i < count; i++)
                Measure.Sink += Localization.Localize("COMPASS_N", "main").Length;
        });
        Measure.Calls("PixelScale", 10, 1_000_000, count =>
        {
            for (var i = 0; i < count; i++)
                Measure.Sink += Utils.PixelScale(i & 1);
        });
        Measure.Calls("An empty frame", 1e5, 10_000, count => stage.Step(count));
        var services = new SceneObject("Services");
        services.Add<Orientation>();
        services.Add<DeviceFPSQuality>();
        services.Add<Service.UpdateManager>();
        services.Add<AppAnalytics>();
        services.Add<Audio>();
        Network.InternetChecker.IsConnected = () => false;
        _ = Network.InternetChecker.Instance;
        Measure.Calls("A frame in which nothing happens", 1e5, 10_000, count => stage.Step(count));
        MeasureDispatcher(stage);
    }

    /// <summary>The main thread is busy drawing while eight others hand it their results.</summary>
    private static void MeasureDispatcher(Stage stage)
    {
        const int Callbacks = 100_000;
        var ran = 0;
        var longestWait = 0L;
        var threads = Enumerable.Range(0, 8).Select(_ => new Thread(() =>
        {
            for (var i = 0; i < Callbacks / 8; i++)
            {
                var start = Stopwatch.GetTimestamp();
                Dispatcher.Add(() => ran++);
                var took = Stopwatch.GetTimestamp() - start;
                if (took > Volatile.Read(ref longestWait))
                    Volatile.Write(ref longestWait, took);
            }
        })).ToList();
        var watch = Stopwatch.StartNew();
        threads.ForEach(thread => thread.Start());
        while (ran < Callbacks && watch.ElapsedMilliseconds < 5000)
        {
            Thread.Sleep(16);
            stage.Step();
        }
        Console.WriteLine(
            $"  {ran} callbacks from 8 threads in {watch.ElapsedMilliseconds} ms (limit 1000 ms), "
                + $"the longest call {longestWait * 1e3 / Stopwatch.Frequency:0.##} ms");
    }

    private interface INumbered
    {
        int Number { get; }
    }

    private sealed class Numbered : INumbered
    {
        public int Number => 1;
    }
}
