/*
 * Finds what the small solar system adds to a frame by taking the median of an empty stage from
 * the median with it. Run measures the empty stage first, then adds the manager with one viewer,
 * and measures it at rest and while it is dragged. Touches and viewer are ended in the reverse
 * order.
 */
using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>What the small solar system adds to a frame while it turns, and while only the clock runs.</summary>
internal static class SpaceBench
{
    private const double Limit = 8;

    public static void Run()
    {
        using var sky = new BenchSky();
        // With the sky's own cameras off, less of the sky's work blurs the small difference that
        // is sought.
        sky.Viewer.CamerasActive = false;
        var empty = Median(sky, _ => { });
        var manager = new SceneObject("Space").Add<SpaceCaptureManager>();
        manager.TimeData = ServiceInitializer.Instance<ITimeManager>();
        var listener = new Listener();
        var encke = ServiceInitializer.Instance<IObjects>()!.SkyObjects<SolarObject>(SkyObjectType.Comet).First(static it => it.Name == "2P/Encke");
        manager.AddViewer(listener, encke);
        sky.Stage.Step(90);
        Print("At rest", Median(sky, _ => { }) - empty);
        manager.TouchBegin(new(640, 400));
        // The finger goes from 640 to 739 and jumps back each hundred frames, while the movement
        // handed over stays 1 to the right.
        Print("In motion", Median(sky, i => manager.TouchMove(new(640 + (i % 100), 400), new(1, 0))) - empty);
        manager.TouchEnd();
        manager.RemoveViewer(listener);
    }

    private static void Print(string what, double milliseconds) => Console.WriteLine($"  {what,-50} {milliseconds,7:0.0} ms a frame (limit {Limit})");

    private static double Median(BenchSky sky, Action<int> before)
    {
        var times = new List<double>();
        for (var frame = 0; frame < 300; frame++)
        {
            // Outside the clock, so the touch call itself isn't counted, just the frame that
            // follows from it.
            before(frame);
            var start = Stopwatch.GetTimestamp();
            sky.Stage.Step();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        times.Sort();
        return times[150];
    }

    private sealed class Listener : ISpaceCaptureListener
    {
        /// <summary>
        /// The picture is left unused: the listener is there because AddViewer takes one.
        /// </summary>
        public void TextureChanged(RenderTarget? texture) { }
    }
}
