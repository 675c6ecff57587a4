using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>The card of an object: how soon it stands after a click, and what it costs while it lies open and follows the present.</summary>
internal static class CardBench
{
    private const double OpeningLimitMs = 60, PictureLimitMs = 16.7, FrameLimit = 3e5;

    public static void Run()
    {
        using var stage = new Stage();
        Scenes.Load("Boot");
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation = new(51.48, 0, 50);
        stage.Step(30);
        var (navigation, objects) = (ServiceInitializer.Instance<NavigationManager>()!, ServiceInitializer.Instance<IObjects>()!);
        (string Name, SkyObject Object)[] subjects =
        [
            ("Moon", objects.Moon!), ("Perseids", objects.SkyObject(SkyObjectType.MeteorShower, 7)!),
            ("Orion", objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(it => it.name == "Ori")),
        ];
        foreach (var (name, subject) in subjects)
        {
            var (best, slowest) = (double.MaxValue, double.MaxValue);
            for (var round = 0; round < 5; round++)
            {
                var start = Stopwatch.GetTimestamp();
                navigation.Open(new ObjectInfoCardState(subject, NavigationSource.Sky));
                stage.Step();
                best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                slowest = Math.Min(slowest, SlowestFrame(stage));
                Settle();
                navigation.Back();
                Settle();
            }

            Console.WriteLine($"  {name,-50} {best,7:0.0} ms  (limit {OpeningLimitMs} ms), then and while it scrolls {slowest:0.0} ms (limit {PictureLimitMs} ms)");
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
                    card._timeProvider.Synchronize();
                    card.Layout(card.parent);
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

    /// <summary>Of those in which the card comes in, stands and is scrolled down and up again.</summary>
    private static double SlowestFrame(Stage stage)
    {
        const int Coming = 90, Down = 150, Up = 210;
        var slowest = 0.0;
        stage.Point(320, 400);
        for (var frame = 0; frame < Up; frame++)
        {
            var start = Stopwatch.GetTimestamp();
            if (frame > Coming && frame % 6 == 0)
                stage.Wheel(frame < Down ? -1 : 1);
            else
                stage.Step();
            slowest = Math.Max(slowest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        return slowest;
    }
}
