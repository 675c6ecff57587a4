using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>All asterisms, one after the other, in the sky. The key C saves what the window shows.</summary>
internal static class AsterismsSample
{
    [Scene("Asterisms", "All asterisms in the sky, one after the other")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildUnderSky("Asterisms", Fill);

    private static void Fill(SampleRoom room)
    {
        // At midnight, when one would look for them.
        var time = ServiceInitializer.Require<ISkyCore>().TimeProvider;
        (time.Now, time.Jd) = (false, Math.Floor(time.NowJd - 0.5) + 1.5);
        var asterisms = room.Middle.Add<AsterismSwitch>(it =>
            (it.Selection, it.Viewer) = (SceneObject.FindAny<SelectionScript>()!, SceneObject.FindAny<SkyViewer>()!));
        room.Middle.Add<CaptureScreenTest>();
        room.AddButton("Previous", () => Go(-1));
        room.AddButton("Next", () => Go(1));

        void Go(int step) => asterisms.Index = (asterisms.Index + step + asterisms.Count) % asterisms.Count;
    }
}
