using Ostrel.Interface.Gallery;

namespace Ostrel.Benches;

/// <summary>A grid of five thousand pictures, scrolled through: how long its frames take, and how many cells there are at once.</summary>
internal static class GalleryBench
{
    private const int Many = 5000, Frames = 1200;
    private const double FrameLimitMs = 16.7;

    public static void Run()
    {
        foreach (var (width, height) in new[] { (1280, 800), (500, 900) })
        {
            using var stage = new Stage(width, height);
            Scenes.Load("Gallery");
            stage.StepUntil(() => SceneObject.FindAny<GalleryDemoView>() is { Grid.RowCount: > 2 });
            var view = SceneObject.FindAny<GalleryDemoView>()!;
            var shipped = Enumerable.Range(0, view.Pictures.ImageCount).Select(view.Pictures.GetMedia).ToArray();
            view.Pictures.Init([.. Enumerable.Range(0, Many).Select(i => shipped[i % shipped.Length]!)]);
            view.Grid.Init();
            EarlyCode.Compile().Join();
            Measure.LetOthersFinish(stage);

            var cells = new List<GridPicture>();
            var (times, most) = (new List<(double Clock, double Work)>(), 0);
            for (var i = 0; i < Frames; i++)
            {
                times.Add(Measure.Frame(() =>
                {
                    view.Grid.ScrollToPos(view.Grid.TotalSpace * i / Frames, false, false);
                    stage.Step();
                }));
                Engine.CollectBetweenFrames();
                cells.Clear();
                SceneObject.FindAll(cells);
                most = Math.Max(most, cells.Count);
            }

            Measure.Tell($"{width}: the slowest of {Frames} frames", (times.Max(it => it.Clock), times.Max(it => it.Work)), FrameLimitMs);
            Measure.Tell($"{width}: the usual one",
                (times.Select(it => it.Clock).Order().ElementAt(Frames / 2), times.Select(it => it.Work).Order().ElementAt(Frames / 2)), FrameLimitMs);
            Console.WriteLine($"  {width}: {most} cells at once, for {Many} pictures");
        }
    }
}
