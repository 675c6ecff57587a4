/*
 * Measures reminders on one loaded stage: the frames while ten patterns are worked out, the
 * construction of another provider, and the panel that lists two hundred reminders. The order
 * matters, because the two hundred are added only after the patterns are cleared, and the later
 * measurements need them in place. Worst and Longer reduce many frames to one pair of clock and
 * work times, which is told beside its limit.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.NoctovaPro.UI.Controls.Notifications;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Reminders: what two hundred of them cost at the start and in their list, and whether the sky stays smooth while passes are worked out.</summary>
internal static class ReminderBench
{
    private const int Many = 200;
    /// <summary>
    /// The frame limit is one picture at 60 per second: 1000 / 60 = 16.7 ms.
    /// </summary>
    private const double FrameLimitMs = 16.7, StartLimitMs = 10, PanelLimitMs = 60, RestLimit = 5e4;

    private static readonly (SkyObjectType, int)[] _objects =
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
        // Pictures are skipped only while the program loads; the frames measured from here on
        // include them.
        stage.SkipsPictures = false;
        Measure.LetOthersFinish(stage);
        var (core, navigation) = (ServiceInitializer.Instance<ISkyCore>()!, ServiceInitializer.Instance<NavigationManager>()!);
        var (reminders, passes) = (ServiceInitializer.Instance<INotificationProvider>()!, ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>()!);

        var (place, zone) = (core.LocationProvider.CurrentLocation, core.LocationProvider.TimeZone);
        // Taken before any pattern is asked for, so that the later figure has something to be
        // compared with.
        Measure.Tell("The worst frame before", Worst(stage, 120), FrameLimitMs);
        var answers = 0;
        foreach (var key in _objects)
            passes.AddOrUpdate(passes.CreateTemplateNotification(key, place, zone)!, _ => answers++);
        var worst = (Clock: 0.0, Work: 0.0);
        // Stepped one frame at a time, so the count is looked at after each. The loop ends once
        // there are as many answers as objects.
        while (answers < _objects.Length)
            worst = Longer(worst, Worst(stage, 1));
        Measure.Tell("The worst frame while ten patterns are worked out", worst, FrameLimitMs);
        passes.Clear(null);
        Measure.LetOthersFinish(stage);

        var objects = ServiceInitializer.Instance<IObjects>()!;
        // One reminder a day, from one day after the stage's present time to two hundred days
        // after it.
        reminders.RemoveAndAdd(null, [.. Enumerable.Range(1, Many).Select(day =>
            new Notification($"Moon {day}", new(core.TimeProvider.NowJd + day, place, zone), objects.Moon, NotificationType.Object_Custom))]);
        stage.Step(60);
        for (var round = 1; round <= 3; round++)
        {
            // Kept outside the lambda so that disposing of it is not part of the measured time.
            NotificationProvider? loaded = null;
            Measure.Tell($"{Many} reminders at the start, round {round}", Measure.Frame(() => loaded = new()), StartLimitMs);
            loaded!.Dispose();
        }

        for (var round = 1; round <= 3; round++)
        {
            // Each round has to start from the main screen with no transition running, or the
            // opening would be measured together with the closing of the round before.
            navigation.BackToMainScreen();
            stage.StepUntil(() => !navigation.IsTransitInProgress);
            stage.Step(60);
            Measure.Tell($"The panel with {Many} reminders and its first frame, round {round}", Measure.Frame(() =>
            {
                navigation.Open(new NotificationsPanelState(NavigationSource.Menu));
                stage.Step();
            }), PanelLimitMs);
            stage.StepUntil(() => !navigation.IsTransitInProgress);
        }

        var list = SceneObject.FindAny<NotificationsList>()!;
        Measure.Calls("The list at rest", RestLimit, 1000, count =>
        {
            for (var i = 0; i < count; i++)
                list.Layout(list.Parent);
        });
    }

    private static (double Clock, double Work) Worst(Stage stage, int frames)
    {
        var worst = (Clock: 0.0, Work: 0.0);
        for (var i = 0; i < frames; i++)
        {
            // Only the step is measured; the collection after it stays outside the time.
            worst = Longer(worst, Measure.Frame(() => stage.Step()));
            Engine.CollectBetweenFrames();
        }

        return worst;
    }

    /// <summary>
    /// Clock and work are compared separately, so the pair may come from two frames: (5, 3) and (4,
    /// 4) give (5, 4).
    /// </summary>
    private static (double Clock, double Work) Longer((double Clock, double Work) one, (double Clock, double Work) other) =>
        (Math.Max(one.Clock, other.Clock), Math.Max(one.Work, other.Work));
}
