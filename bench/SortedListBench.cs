/*
 * Measures the list at sorting, resting, making rows and scrolling, all on one stage without
 * drawing. Run first uses the objects of one constellation and sorts them within a single measured
 * call. Then it fills the same list with up to 18,000 objects, and SortLater follows a sort over
 * many frames until the list reports its end.
 */
using System.Diagnostics;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>A list of a thousand galaxies, and one of all that a search can find: how fast they sort, scroll and rest.</summary>
internal static class SortedListBench
{
    private const double OpeningLimit = 1e8, DateLimit = 2.5e8, RowLimit = 2e6, RestLimit = 2e5;
    private const int Finds = 18000;

    public static void Run()
    {
        // As the program does while it starts.
        EarlyCode.Compile().Join();
        using var stage = new Stage(draw: false);
        var load = Scenes.Load("Lists");
        stage.StepUntil(() => load.IsDone);
        stage.Step(3);
        var (list, now) = (SceneObject.FindAny<ListsDemoPages>()!.List, ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now);
        var objects = ServiceInitializer.Instance<IObjects>()!;
        List<SkyObject?> virgo =
            [.. objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(one => one.Id == 85 || one.Name is "Vir" or "Virgo").ConnectedObjects()];
        var moment = now;
        foreach (var (tab, name, limit) in new[] { ("0", "kind", OpeningLimit),
            ("1", "name", OpeningLimit), ("2", "date", DateLimit), ("3", "magnitude", OpeningLimit) })
        {
            // Back to the common moment before each order, so that the measured call brings a real
            // change.
            list.SetState(null, now, virgo, null);
            Measure.Calls($"{virgo.Count} objects by {name}", limit, 1, _ =>
            {
                // Another moment each time: what rises when isn't known yet.
                moment = new(moment.Jd + 1e-4, moment);
                list.SetState(null, moment, virgo, null);
                list.SortingClick(tab);
                stage.Step();
            });
        }

        Measure.Calls("A frame at rest", RestLimit, 200, count =>
        {
            // Called directly and without a step of the stage, so the rest of a frame isn't in the
            // number.
            for (var i = 0; i < count; i++)
                list.OnLayout();
        });
        var at = 0;
        Measure.Calls("A new row", RowLimit, 20, count =>
        {
            // The place is kept between calls and starts over after the last row. The list must
            // not be empty here, as the remainder by 0 would throw.
            for (var i = 0; i < count; i++, at = (at + 1) % list.ItemCount(0))
            {
                var row = list.CreateItem(0, at)!;
                row.Layout(list);
                // Destroyed at once, so that rows don't pile up and slow the later ones; this is
                // part of the measured cost.
                row.SceneObject.Destroy();
            }
        });
        Fling(stage, list);

        List<SkyObject?> all = [.. Enum.GetValues<SkyObjectType>().SelectMany(type => objects.SkyObjects(type)).Take(Finds)];

        // In the program the search has long since asked for all names and made all items.
        var names = ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;
        all.ForEach(one => names.GetTitle(one));
        list.SetState(null, now, all, null);
        // Clears away what filling the list has left, so that it is less likely to be collected
        // during a timed sort.
        GC.Collect();
        foreach (var (tab, name, limit) in new[] { ("1", "name", 0.2), ("2", "date", 2.0), ("3", "magnitude", 2.0) })
            SortLater(stage, list, tab, $"{all.Count} finds by {name}", limit);
    }

    private static void Fling(Stage stage, DemoList list)
    {
        const int Frames = 100;
        // The best of five passes for each of the 100 places, then the worst of these: a chance
        // delay drops out, while a place that is slow each time remains.
        var best = Enumerable.Repeat(double.MaxValue, Frames).ToArray();
        for (var i = 0; i < 5 * Frames; i++)
        {
            // Moves on by a hundredth of the whole length, outside the clock; the step after it is
            // what is timed.
            list.ScrollToPos(list.TotalSpace * (i % Frames) / Frames, false, false);
            var start = Stopwatch.GetTimestamp();
            stage.Step();
            best[i % Frames] = Math.Min(best[i % Frames], Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Console.WriteLine($"  The slowest frame in which all rows are new {best.Max():0.0} ms (limit 8 ms)");
    }

    private static void SortLater(Stage stage, DemoList list, string tab, string what, double limitSeconds)
    {
        var (isDone, worst, frames) = (false, 0.0, 0);
        // Set before the click: if the sort ended before that, the end would be missed and the
        // loop would go on for ever.
        list.ItemsSortingCompleted = () => isDone = true;
        var start = Stopwatch.GetTimestamp();
        list.SortingClick(tab);
        while (!isDone)
        {
            var frame = Stopwatch.GetTimestamp();
            stage.Step();
            frames++;
            var taken = Stopwatch.GetElapsedTime(frame);
            worst = Math.Max(worst, taken.TotalMilliseconds);
            // Keeps to about 60 frames a second as in the running program: after a step of 4 ms it
            // sleeps some 12.7 ms. The sleep counts for the total but not for the slowest frame.
            if (taken.TotalSeconds < 1 / 60.0)
                Thread.Sleep((TimeSpan.FromSeconds(1 / 60.0) - taken));
        }
        Console.WriteLine(
            $"  {what} {Stopwatch.GetElapsedTime(start).TotalSeconds:0.00} s (limit {limitSeconds} s) in {frames} frames, the slowest {worst:0.0} ms");
    }
}
