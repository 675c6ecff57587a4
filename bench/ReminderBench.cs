using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.UI.Controls.Notifications;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Reminders: what two hundred of them cost at the start and in their list, and whether the sky stays smooth while passes are worked out.</summary>
internal static class ReminderBench
{
    private const int Many = 200;
    private const double FrameLimitMs = 16.7, StartLimitMs = 10, PanelLimitMs = 60, RestLimit = 5e4;

    private static readonly (SkyObjectType, int)[] Objects =
    [
        (SkyObjectType.Satellite, 25544), (SkyObjectType.Planet, 1), (SkyObjectType.Planet, 2), (SkyObjectType.Planet, 4), (SkyObjectType.Planet, 5),
        (SkyObjectType.Planet, 6), (SkyObjectType.Planet, 7), (SkyObjectType.Planet, 8), (SkyObjectType.Planet, 31), (SkyObjectType.Planet, 91),
    ];

    public static void Run()
    {
        using var stage = new Stage { SkipsPictures = true };
        WallClock.Utc = new(2026, 11, 24, 18, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);

        // As the program does while it starts.
        EarlyCode.Compile().Join();
        stage.SkipsPictures = false;
        stage.Step(120);
        var (core, navigation) = (ServiceInitializer.Instance<ISkyCore>()!, ServiceInitializer.Instance<NavigationManager>()!);
        var (reminders, passes) = (ServiceInitializer.Instance<INotificationProvider>()!, ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>()!);

        var (place, zone) = (core.LocationProvider.CurrentLocation, core.LocationProvider.TimeZone);
        Console.WriteLine($"  Frames before: worst {Worst(stage, 120):0.0} ms");
        var answers = 0;
        foreach (var key in Objects)
            passes.AddOrUpdate(passes.CreateTemplateNotification(key, place, zone)!, _ => answers++);
        var worst = 0.0;
        while (answers < Objects.Length)
            worst = Math.Max(worst, Worst(stage, 1));
        Tell("The worst frame while ten patterns are worked out", worst, FrameLimitMs);
        passes.Clear(null);
        stage.Step(60);

        var objects = ServiceInitializer.Instance<IObjects>()!;
        reminders.RemoveAndAdd(null, [.. Enumerable.Range(1, Many).Select(day =>
            new Notification($"Moon {day}", new(core.TimeProvider.NowJd + day, place, zone), objects.Moon, NotificationType.Object_Custom))]);
        stage.Step(60);
        for (var round = 1; round <= 3; round++)
        {
            var begin = Stopwatch.GetTimestamp();
            using var loaded = new NotificationProvider();
            Tell($"{Many} reminders at the start, round {round}", Stopwatch.GetElapsedTime(begin).TotalMilliseconds, StartLimitMs);
        }

        var start = Stopwatch.GetTimestamp();
        navigation.Open(new NotificationsPanelState(NavigationSource.Menu));
        stage.Step();
        Tell($"The panel with {Many} reminders, with its first frame", Stopwatch.GetElapsedTime(start).TotalMilliseconds, PanelLimitMs);
        stage.StepUntil(() => !navigation.IsTransitInProgress);
        var list = SceneObject.FindAny<NotificationsList>()!;
        Measure.Calls("The list at rest", RestLimit, 1000, count =>
        {
            for (var i = 0; i < count; i++)
                list.Layout(list.parent);
        });
    }

    private static double Worst(Stage stage, int frames)
    {
        var worst = 0.0;
        for (var i = 0; i < frames; i++)
        {
            stage.Step();
            worst = Math.Max(worst, Engine.Meter.Milliseconds);
            Engine.CollectBetweenFrames();
        }

        return worst;
    }

    private static void Tell(string what, double milliseconds, double limit) => Console.WriteLine($"  {what,-60} {milliseconds,7:0.0} ms  (limit {limit} ms)");
}
