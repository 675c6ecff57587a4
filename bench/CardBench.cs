using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>The card of an object: how soon it stands after a click, and what it costs while it lies open and follows the present.</summary>
internal static class CardBench
{
    private const double OpeningLimitMs = 60, PictureLimitMs = 16.7, FrameLimit = 3e5;
    private const int ScrolledFrames = 120;

    public static void Run()
    {
        using var stage = new Stage();
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation = new(51.48, 0, 50);
        stage.Step(30);
        var (navigation, objects) = (ServiceInitializer.Instance<NavigationManager>()!, ServiceInitializer.Instance<IObjects>()!);
        (string Name, SkyObject Object)[] subjects =
        [
            ("Moon", objects.Moon!), ("Perseids", objects.SkyObject(SkyObjectType.MeteorShower, 7)!),
            ("Orion", objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(it => it.Name == "Ori")),
        ];
        foreach (var (name, subject) in subjects)
        {
            var (best, scrolled) = (double.MaxValue, new double[ScrolledFrames]);
            scrolled.AsSpan().Fill(double.MaxValue);
            for (var round = 0; round < 5; round++)
            {
                var start = Stopwatch.GetTimestamp();
                navigation.Open(new ObjectInfoCardState(subject, NavigationSource.Sky));
                stage.Step();
                best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                Settle();
                Scroll(stage, scrolled);
                navigation.Back();
                Settle();
            }

            Console.WriteLine($"  {name,-50} {best,7:0.0} ms  (limit {OpeningLimitMs} ms)");
            Console.WriteLine($"  {name + ", scrolled to its end and back",-50} {scrolled.Max(),7:0.0} ms in the slowest frame  (limit {PictureLimitMs} ms)");
        }

        foreach (var tab in new[] { "0", "1", "2" })
        {
            navigation.Open(new ObjectInfoCardState(objects.Moon!, NavigationSource.Sky) { TabName = tab });
            Settle();
            var card = (ObjectInfoCard)navigation.TopPanel!;
            Measure.Calls($"The open card, tab {tab}", FrameLimit, 100, count =>
            {
                for (var i = 0; i < count; i++)
                {
                    card.TimeProvider.Synchronize();
                    card.Layout(card.Parent);
                }
            });
            navigation.Back();
            Settle();
        }

        void Settle()
        {
            stage.Step();
            stage.StepUntil(() => !navigation.IsTransitInProgress, 7);
            stage.Step(5);
        }
    }

    /// <summary>Keeps the best time of each frame: others may have been at work in the rest.</summary>
    private static void Scroll(Stage stage, double[] best)
    {
        const int Notch = 6;
        stage.Point(320, 400);
        Graphics.Gl.Finish();
        for (var frame = 0; frame < best.Length; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            if (frame % Notch == 0)
                stage.Wheel(frame < best.Length / 2 ? -1 : 1);
            else
                stage.Step();
            Graphics.Gl.Finish();
            best[frame] = Math.Min(best[frame], Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
    }
}
