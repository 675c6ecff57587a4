using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.Orvid;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>A device that is turned in the hand, and a webcam's picture behind the sky.</summary>
internal static class DeviceBench
{
    private const double CompassLimit = 5e4, FrameLimit = 16.7;
    private const int Frames = 600, Rounds = 100;

    public static void Run()
    {
        Turn();
        using var stage = new Stage();
        WallClock.Utc = new DateTime(2026, 12, 23, 21, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        stage.Step(120);
        using var texture = new Texture(1280, 720, PixelFormat.Rgba8);
        var feed = new FakeCameraFeed { Texture = texture };
        CameraFeedFactory.StandIn = feed;
        Watch(stage, feed);
        OpenOften(stage, feed);
    }

    private static void Turn()
    {
        using var stage = new Stage(draw: false);
        using var device = new HeldConvertible();
        Platform.Sensors.Look();
        stage.StepUntil(() => Platform.Sensors.IsPresent);
        var compass = new ARGyroCompass();
        compass.Start();
        var azimuth = 0.0;
        for (var i = 0; i < 60; i++)
            Step();
        Measure.Calls("Gyro compass and filters, a frame", CompassLimit, 1, _ =>
        {
            compass.Update(0, 51.5, 0, true, false, 40);
            Measure.Sink += compass.OutputRotation.W;
        });

        void Step()
        {
            device.Hold(stage, azimuth++, 30);
            compass.Update(0, 51.5, 0, true, false, 40);
        }
    }

    /// <summary>Thirty pictures a second, which come as a camera's do, and the same sky without them.</summary>
    private static void Watch(Stage stage, FakeCameraFeed feed)
    {
        var arrived = new byte[1280 * 720 * 4];
        new Random(1).NextBytes(arrived);
        foreach (var isOpen in new[] { false, true })
        {
            ServiceInitializer.Instance<RealityPlane>()!.Opened = isOpen;
            Play(60);
            GC.Collect();
            var (bytes, work) = (GC.GetAllocatedBytesForCurrentThread(), Measure.Work());
            var slowest = Play(Frames);
            (work, bytes) = (Measure.Work() - work, GC.GetAllocatedBytesForCurrentThread() - bytes);
            Console.WriteLine($"  {(isOpen ? "With a live picture" : "The sky alone")}: slowest frame {slowest:0.0} ms (limit {FrameLimit} ms), "
                + $"{work / Frames:0.0} ms of processor time, {bytes / (double)Frames:0.#} bytes");
        }

        ServiceInitializer.Instance<RealityPlane>()!.Opened = false;

        double Play(int frames)
        {
            var worst = 0.0;
            for (var i = 0; i < frames; i++)
            {
                var start = Stopwatch.GetTimestamp();
                feed.DidUpdateThisFrame = i % 2 == 0;
                if (feed.IsPlaying && feed.DidUpdateThisFrame)
                {
                    arrived.CopyTo(feed.Texture!.Pixels());
                    feed.Texture.Upload();
                }

                stage.Step();
                Graphics.Gl.Finish();
                worst = Math.Max(worst, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }

            return worst;
        }
    }

    private static void OpenOften(Stage stage, FakeCameraFeed feed)
    {
        var shell = SceneObject.FindAny<InterfaceScript>()!;
        stage.SkipsPictures = true;
        feed.DidUpdateThisFrame = true;
        Round();
        var before = Count();
        for (var i = 0; i < Rounds; i++)
            Round();
        var after = Count();
        foreach (var (name, count) in after)
            if (name is "threads" or "open files" or "texture" || count > before.GetValueOrDefault(name))
                Console.WriteLine($"  {name}: {before.GetValueOrDefault(name)} after the first opening, {count} after {Rounds} more");

        void Round()
        {
            foreach (var open in (ReadOnlySpan<bool>)[true, false])
            {
                var isDone = false;
                shell.SetRealityOpened(open, animated: true, () => isDone = true);
                stage.StepUntil(() => isDone);
                stage.Step(5);
            }
        }

        static Dictionary<string, int> Count()
        {
            GC.Collect();
            using var process = Process.GetCurrentProcess();
            return new(Belongings.Count()) { ["threads"] = process.Threads.Count, ["open files"] = Directory.GetFiles("/proc/self/fd").Length };
        }
    }
}
