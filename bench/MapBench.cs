/*
 * Measures a frame while an event map with an SVG overlay is dragged, and the time that the
 * overlay takes to be read. Run picks one file for each kind of event, and Picture gives each its
 * own stage. There the frame without the map is timed first and later subtracted, so that the
 * printed figure is what the map adds. The limit is only printed beside it.
 */
using System.Diagnostics;
using Ostrel.Interface.Map;

namespace Ostrel.Benches;

/// <summary>The map of an eclipse while it is dragged, and what it takes to read its zones.</summary>
internal static class MapBench
{
    private const double Limit = 8;

    public static void Run()
    {
        foreach (var id in (string[])["TotalSolarEclipse", "TotalLunarEclipse", "Occultation"])
        {
            // The largest file of a kind stands for it. Without a match MaxBy gives null, and
            // File.ReadAllText throws.
            var file = Directory.EnumerateFiles(Path.Combine(Folders.BuiltContent, "event-maps"), id + "*.svg").MaxBy(static it => new FileInfo(it).Length)!;
            Picture(Path.GetFileNameWithoutExtension(file), File.ReadAllText(file));
        }
    }

    private static void Picture(string name, string svg)
    {
        using var stage = new Stage();
        Dispatcher.Instance!.Ensure();
        Scenes.Load("Interface");
        stage.StepUntil(() => SceneObject.FindAny<BaseInterface>() != null);
        var map = Resources.Load<Template>("Templates/Widgets/Map")!.Create(SceneObject.FindAny<BaseInterface>()!.SceneObject).Get<MapControl>()!;
        map.CustomProviderURL = Network.ShippedFiles.Address + "map-tiles/v1/{z}/{x}/{y}.png";
        map.SceneObject.Active = false;
        var empty = Median(stage, _ => { });
        map.SceneObject.Active = true;
        var start = Stopwatch.GetTimestamp();
        map.SetSvgOverlay(svg, true);
        var reading = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        map.SvgOverlayAlpha = 0.6f;
        foreach (var zoom in (float[])[1, 3])
        {
            var isLoaded = false;
            map.SetLocationAndZoom(new(30, 20), zoom);
            map.WaitForLoading(_ => isLoaded = true, 20);
            stage.StepUntil(() => isLoaded, 20);
            // Twenty frames to one side and twenty back: the map strays by at most 20 * 3 = 60 and
            // is back at its start after all 200 frames.
            var moving = Median(stage, i => map.Map!.Move(new(i % 40 < 20 ? 3 : -3, 0))) - empty;
            Console.WriteLine($"  {name,-40} zoom {zoom} {moving,7:0.0} ms a frame in motion (limit {Limit}), "
                + $"{Engine.Meter.AllocatedBytes} bytes; read in {reading:0} ms");
        }
        map.SceneObject.Destroy();
    }

    private static double Median(Stage stage, Action<int> before)
    {
        var times = new List<double>();
        for (var frame = 0; frame < 200; frame++)
        {
            // This runs before the clock starts, so the move itself isn't timed, only the frame
            // that follows.
            before(frame);
            var start = Stopwatch.GetTimestamp();
            stage.Step();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        times.Sort();
        return times[100];
    }
}
