using System.Collections;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The whole sky over the user's place as a disc, with today's rises and sets beside it. It needs nothing but the sky model.</summary>
internal static class ChartDemo
{
    public const string Layer = "Chart";

    [Scene("Chart")]
    private static IEnumerator Build(Scene scene)
    {
        SampleRoom.AddServices(InitializerGroup.Of("Ground", typeof(Dispatcher), typeof(Service.UpdateManager)));
        var camera = new SceneObject("Camera Chart").Add<Camera>();
        camera.Layers.Add(Ostrel.Layer.Named(Layer));
        camera.Background = new Color(0.03f, 0.04f, 0.08f);
        camera.SceneObject.Add<PixelView>();

        var ground = new SceneObject("Chart") { Layer = Ostrel.Layer.Named(Layer) };
        ground.Add<Belongings>();
        var (time, place) = (ground.Add<Sky.TimeProvider>(), ground.Add<LocationProvider>());
        ground.Add<SkyChart>(chart => (chart.Time, chart.Place) = (time, place));
        yield break;
    }
}
