using System.Diagnostics;

namespace Ostrel.Benches;

/// <summary>What the model of a galaxy adds to a frame of 1280 x 800.</summary>
internal static class DepthBench
{
    public static void Run()
    {
        using var stage = new Stage(1280, 800);
        Scenes.Load("Depth");
        stage.StepUntil(() => SceneObject.FindAny<GalaxySample>()?.Drawing?.BodyOpacity >= 1);
        var galaxies = SceneObject.FindAny<GalaxySample>()!;
        foreach (var type in (string[])["Sb", "Sc", "E1"])
        {
            galaxies.Show(galaxies.Names.ToList().IndexOf(type));
            stage.StepUntil(() => galaxies.Drawing!.BodyOpacity >= 1);
            var (drawing, points) = (galaxies.Drawing!.SceneObject, galaxies.Drawing.MeshRenderer!.Mesh!.VertexCount / 4);

            // In turns, because other work on the machine slows down both.
            var (with, without) = (double.MaxValue, double.MaxValue);
            for (var round = 0; round < 5; round++)
            {
                drawing.Active = true;
                with = Math.Min(with, Milliseconds(stage));
                drawing.Active = false;
                without = Math.Min(without, Milliseconds(stage));
            }
            drawing.Active = true;
            var turned = Milliseconds(stage, () => galaxies.Turn(new(0.01f, 0)));
            Console.WriteLine($"  {type}, {points:N0} points: {with - without:0.00} ms (limit 2), {turned - without:0.00} ms while it turns");
        }
    }

    /// <summary>The median of some frames, until the driver has finished them.</summary>
    private static double Milliseconds(Stage stage, Action? change = null)
    {
        var times = new double[60];
        for (var i = 0; i < times.Length; i++)
        {
            change?.Invoke();
            var begin = Stopwatch.GetTimestamp();
            stage.Step();
            Graphics.Gl.Finish();
            times[i] = Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[times.Length / 2];
    }
}
