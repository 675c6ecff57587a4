/*
 * Builds 50 groups of 99 items, which with the groups makes 5,000 objects, and steps them without
 * drawing. In each group 40 items get a component with an update, 2,000 in all, and the others one
 * without. The engine's meter supplies time and allocated bytes after each step.
 */
using Ostrel;

/// <summary>5,000 scene objects of which 2,000 have an update: what a frame costs besides drawing.</summary>
internal static class SceneBench
{
    private const int Frames = 600;

    public static void Run()
    {
        using var stage = new Stage(draw: false);
        for (var i = 0; i < 50; i++)
        {
            var group = new SceneObject("group");
            for (var j = 0; j < 99; j++)
            {
                var item = new SceneObject("item", group);
                if (j < 40)
                    item.Add<Turning>();
                else
                    item.Add<Resting>();
            }
        }

        // As many frames again run unmeasured first, so that one-time costs stay out of the
        // figures.
        stage.Step(Frames);
        var times = new double[Frames];
        var bytes = 0L;
        for (var i = 0; i < Frames; i++)
        {
            stage.Step();
            times[i] = Engine.Meter.Milliseconds;
            bytes += Engine.Meter.AllocatedBytes;
        }

        // Ascending order puts the median at index 300 and the worst frame last.
        Array.Sort(times);
        Console.WriteLine($"  median {times[Frames / 2]:0.000} ms, worst {times[^1]:0.000} ms, {bytes} bytes in {Frames} frames");
    }

    private sealed class Turning : Component
    {
        private float _angle;

        protected override void OnUpdate() => _angle += Clock.Delta;
    }

    private sealed class Resting : Component;
}
