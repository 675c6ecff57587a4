using System.Diagnostics;

namespace Ostrel.Benches;

/// <summary>The developers' scenes opened from their list: how long one looks at "Loading" after the click.</summary>
internal static class SceneListBench
{
    private const double FrameMs = 1000 / 60.0, LimitMs = 500;

    /// <summary>All scenes, or only those that are named behind the bench.</summary>
    public static void Run()
    {
        using var stage = new Stage();
        Scenes.Load("Scenes");
        stage.Step(10);
        var list = SceneObject.FindAny<SceneList>()!;
        var names = SceneList.Names.Intersect(Environment.GetCommandLineArgs()).ToList();
        if (names.Count == 0)
            names.AddRange(SceneList.Names);

        // As the program does while one still reads the list.
        EarlyCode.Compile().Join();
        stage.Step(120);

        // The first scene that wants all services finds nothing compiled.
        var first = Open("ObjectCell");
        Console.WriteLine($"  {"The first one of all",-30} {first,5:0} ms");
        var times = names.Select(name => (Name: name, Ms: Open(name), Again: Open(name))).OrderByDescending(it => it.Ms).ToList();
        foreach (var (name, ms, again) in times.Take(12))
            Console.WriteLine($"  {name,-30} {ms,5:0} ms, {again,5:0} ms when it is opened again  (limit {LimitMs} ms)");
        Console.WriteLine($"  {times.Count(it => it.Ms <= LimitMs)} of {names.Count} within the limit, median {times[names.Count / 2].Ms:0} ms");

        double Open(string name)
        {
            var button = list.Button(name).Get<Control>()!;
            var ms = 0.0;
            Frame(() => stage.Click(button.ScreenMiddle.X, button.ScreenMiddle.Y));
            while (list.Open == null)
                Frame(() => stage.Step());

            // The picture in which it stands.
            Frame(() => stage.Step());
            while (list.Open != null)
                stage.Press(Key.Escape);
            stage.Step(5);
            return ms;

            // On a screen no frame is shorter than this.
            void Frame(Action frame)
            {
                var begin = Stopwatch.GetTimestamp();
                frame();
                Graphics.Gl.Finish();
                ms += Math.Max(FrameMs, Stopwatch.GetElapsedTime(begin).TotalMilliseconds);
            }
        }
    }
}
