using System.Diagnostics;
using System.Numerics;

namespace Ostrel.Benches;

/// <summary>Whole frames of 1280 x 800 off the screen, until the driver has finished them.</summary>
internal static class DrawingBench
{
    private const int Width = 1280, Height = 800;

    public static void Run()
    {
        // In turns, because other work on the machine slows down both.
        var (bare, scene) = (double.MaxValue, double.MaxValue);
        for (var round = 0; round < 3; round++)
        {
            using (var points = new BarePoints(Width, Height))
            {
                bare = Math.Min(bare, Milliseconds(points.Frame));
            }

            scene = Math.Min(scene, OfScene(() => Scenes.Load("Points")));
        }

        Console.WriteLine($"  120,000 points: {scene:0.00} ms, in a bare loop {bare:0.00} ms: {scene / bare:0.00} times as long (limit 1.5)");
        Console.WriteLine($"  4,000 small pictures that stand: {OfScene(() => AddPictures(moving: false)):0.00} ms (limit 6)");
        Console.WriteLine($"  4,000 small pictures that move: {OfScene(() => AddPictures(moving: true)):0.00} ms (limit 6)");
    }

    private static double OfScene(Action build)
    {
        using var stage = new Stage(Width, Height);
        build();
        stage.Step(20);
        var milliseconds = Milliseconds(() =>
        {
            stage.Step();
            Graphics.Gl.Finish();
        });
        Console.WriteLine(
            $"    of these {Engine.Meter.Milliseconds:0.00} ms until all was told to the driver, "
                + $"{Engine.Meter.DrawCalls} draw calls, {Engine.Meter.AllocatedBytes} bytes");
        return milliseconds;
    }

    /// <summary>The median of some hundred frames.</summary>
    private static double Milliseconds(Action frame)
    {
        var times = new double[200];
        for (var i = -30; i < times.Length; i++)
        {
            var begin = Stopwatch.GetTimestamp();
            frame();
            if (i >= 0)
                times[i] = Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
        }

        Array.Sort(times);
        return times[times.Length / 2];
    }

    private static void AddPictures(bool moving)
    {
        var layer = Layer.Named("Pictures");
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Layers.Add(layer);
        (camera.Orthographic, camera.HalfHeight, camera.Near, camera.Far) = (true, Height / 2f, -10, 10);
        var texture = new Texture(16, 16, PixelFormat.Rgba8);
        texture.Pixels().Fill(100);
        var chance = new Random(1);
        var parent = new SceneObject("Pictures") { Layer = layer };
        if (moving)
            parent.Add<Moving>();
        for (var i = 0; i < 4000; i++)
        {
            var place = new Vector3((chance.NextSingle() - 0.5f) * Width, (chance.NextSingle() - 0.5f) * Height, 0);
            var sprite = new SceneObject("picture", parent) { LocalPosition = place }.Add<SpriteRenderer>();
            sprite.Image = new(texture, new(0, 0, 16, 16));
        }
    }

    private sealed class Moving : Component
    {
        protected override void OnUpdate() => SceneObject.LocalPosition = new(MathF.Sin((float)Clock.Game) * 20, 0, 0);
    }
}
