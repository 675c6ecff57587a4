/*
 * Times the making of shared cards, then looks for what they leave behind. Run sets up one stage
 * with a fixed clock, waits until both scenes and the viewer are there, and builds a table of
 * factories, so that each round gets a fresh state. Capture drives one card from the request to
 * its callback and gives back the whole time and the slowest frame. The limit of a card is printed
 * beside its time, not enforced.
 */
using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Cards that are shared: how long one takes to make, by how much it holds up a frame, and what it leaves behind.</summary>
internal static class ShareBench
{
    private const double FrameLimitMs = 60;
    private const int Rounds = 6;

    public static void Run()
    {
        using var stage = new Stage();
        WallClock.Utc = new(2025, 1, 12, 20, 20, 0, DateTimeKind.Utc);
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        EarlyCode.Compile().Join();
        Measure.LetOthersFinish(stage);
        var (objects, now) = (ServiceInitializer.Instance<IObjects>()!, ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now);
        var (jupiter, halley) = (objects.SkyObject(SkyObjectType.Planet, 5)!, objects.SkyObjects(SkyObjectType.Comet).First(it => it.Name == "1P/Halley"));
        (string Name, double LimitMs, Func<IPanelState> Make)[] cards =
        [
            ("An object", 500, () => new SharingObjectInfoCardState(jupiter, now, "0", null, false)),
            ("Its altitude", 500, () => new SharingObjectInfoCardState(jupiter, now, "1", "0", false)),
            ("Its passes and events", 500, () => new SharingObjectInfoCardState(jupiter, now, "2", null, false)),
            ("Tonight", 500, () => new SharingVisibleTonightState(null, [jupiter, halley], now, null)),
            ("The events of a day", 500, () => new SharingCalendarState(now, "0")),
            ("Its Moon", 500, () => new SharingCalendarState(now, "1")),
            ("Its light", 500, () => new SharingCalendarState(now, "3")),

            // Names and orbits come in within a second.
            ("A comet among the planets", 2500, () => new SharingObjectInfoCardState(halley, now, "1", "2", false)),
        ];
        foreach (var (name, limit, make) in cards)
        {
            var (whole, slowest) = (double.MaxValue, (Clock: double.MaxValue, Work: double.MaxValue));
            for (var round = 0; round < Rounds; round++)
            {
                // make() runs before Capture starts its clock, so building the state isn't
                // counted. The best of the rounds is kept, and clock and work take their minimum
                // apart: the two may come from different rounds.
                var (total, frame) = Capture(stage, make());
                (whole, slowest) = (Math.Min(whole, total), (Math.Min(slowest.Clock, frame.Clock), Math.Min(slowest.Work, frame.Work)));
            }

            Console.WriteLine($"  {name,-60} {whole,7:0} ms  (limit {limit} ms)");
            Measure.Tell("  its slowest frame", slowest, FrameLimitMs);
        }

        var before = Count();
        // The remainder goes round the table of eight cards: 50 = 6 × 8 + 2, so the first two are
        // made seven times and the others six.
        for (var round = 0; round < 50; round++)
            Capture(stage, cards[round % cards.Length].Make());
        // A kind missing from the first count is taken as 0 there, so new kinds show up too; those
        // that stayed equal or shrank are passed over.
        foreach (var (kind, count) in Count())
            if (count > before.GetValueOrDefault(kind))
                Console.WriteLine($"  After fifty cards more: {kind}, {count} instead of {before.GetValueOrDefault(kind)}");

        Dictionary<string, int> Count()
        {
            // Frames pass before either count, so that what is let go some frames late isn't taken
            // for left behind.
            stage.Step(120);
            return Belongings.Count();
        }
    }

    private static (double Whole, (double Clock, double Work) SlowestFrame) Capture(Stage stage, IPanelState state)
    {
        var (isDone, slowest, start) = (false, (Clock: 0.0, Work: 0.0), Stopwatch.GetTimestamp());
        ServiceInitializer.Instance<ICaptureScreenshotManager>()!.Capture(state, (_, _, _, _, _, _) => isDone = true);
        // The callback alone ends this loop. If it comes within the call above, no frame is
        // stepped and the slowest stays 0.
        while (!isDone)
        {
            var frame = Measure.Frame(() => stage.Step());
            slowest = (Math.Max(slowest.Clock, frame.Clock), Math.Max(slowest.Work, frame.Work));
        }

        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, slowest);
    }
}
