using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The whole sky over the user's place as a disc, with today's rises and sets beside it. It needs nothing but the sky model.</summary>
internal static class ChartDemo
{
    private const string Page = "Chart";

    [Scene(Page, "The sky as a disc, with rises and sets")]
    private static IEnumerator Build(Scene scene)
    {
        StartUp.Prepare();
        return SampleRoom.Build(Page, Fill, InitializerGroup.Of("Ground", typeof(Dispatcher), typeof(Service.UpdateManager)));
    }

    private static void Fill(SampleRoom room)
    {
        var camera = room.AddPicture(Page, new Color(0.03f, 0.04f, 0.08f));
        var ground = new SceneObject(Page) { Layer = Layer.Named(Page) };
        ground.Add<Belongings>();
        var (time, place) = (ground.Add<Sky.TimeProvider>(), ground.Add<LocationProvider>());
        ground.Add<SkyChart>(chart => (chart.Time, chart.Place, chart.Camera) = (time, place, camera));
    }
}
