/*
 * Shows a globe at five levels of detail and reports the longest frame of its loading, then times
 * requests for a texture that is already held. For each level LongestFrame builds a new globe, and
 * the best of twelve such visits counts.
 */
using Ostrel;
using Ostrel.Benches;

/// <summary>The longest frame while a globe gets its next picture, and what a picture costs that is there.</summary>
internal static class PictureBench
{
    private const int Visits = 12;
    private const string Moon = "Moons/Moon";

    public static void Run()
    {
        using var stage = new Stage(1920, 1080);
        var layer = Layer.Named("Globe");
        // A half height of 540 on a stage 1080 high makes one unit of the scene one pixel.
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Layers.Add(layer);
        (camera.Orthographic, camera.HalfHeight, camera.Near, camera.Far) = (true, 540, -2000, 2000);
        for (var lod = 0; lod < 5; lod++)
        {
            // Whatever else the machine does can only make a visit worse.
            var best = double.MaxValue;
            for (var visit = 0; visit < Visits; visit++)
                best = Math.Min(best, LongestFrame(stage, layer, lod));
            Console.WriteLine($"  {$"level {lod}, {256 << lod} pixels",-50} {best,7:0.0} ms  (limit 16.7 ms)");
        }

        LodResourceLoadWork<LodResource<Texture>> Load() =>
            LodResourceLoader.MainLoader.LoadTextureAsync("Moons/Main/Moon", 0, null, ResourceSourceType.StreamingAssetsAssetBundle);
        // Held throughout the measurement, so that the requests below find the texture there
        // although each gives its own back at once. It is given back last.
        var held = Load();
        stage.StepUntil(() => held.IsCompleted);
        Measure.Calls("a picture that is there", 2_000, 1000, count =>
        {
            for (var i = 0; i < count; i++)
                Load().LoadedResource!.Dispose();
        });
        held.LoadedResource!.Dispose();
    }

    /// <summary>From the request to the first frames that show it.</summary>
    private static double LongestFrame(Stage stage, Layer layer, int lod)
    {
        var globe = new SceneObject("Moon") { Layer = layer, LocalScale = new(32 << lod) };
        globe.Add<MeshRenderer>();
        var loader = globe.Add<LodResourceLoaderObject>();
        loader.MeshPath = "Planets/Default";
        loader.TexturesPath = Moon;
        loader.Shaders = ["ball"];
        loader.IsAutoLoad = true;
        loader.NeededLOD = () => lod;
        var longest = 0.0;
        // Only frames in which the loader is ready count towards the five, but the longest is
        // taken over the waiting frames too.
        for (var shown = 0; shown < 5; shown += loader.IsReady() ? 1 : 0)
        {
            stage.Step();
            longest = Math.Max(longest, Engine.Meter.Milliseconds);
            // Comes after the meter is read, so the pause isn't in the result; it leaves time to
            // other threads.
            Thread.Sleep(1);
        }

        globe.Destroy();
        // Lets the removal of the globe take effect before the next visit begins.
        stage.Step(3);
        return longest;
    }
}
