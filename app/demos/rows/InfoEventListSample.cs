/*
 * Fills one InfoEventList again at each press: Next asks an ObjectInfoProvider for the related
 * events of one of three bodies, and the handlers, set once, write what was clicked.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The next events of a body, as its card shows them; the button takes the next body.</summary>
internal static class InfoEventListSample
{
    private const int MostEvents = 2;

    [Scene("InfoEventList", "A body's next events, as on its card")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("InfoEventList", Fill);

    private static void Fill(SampleRoom room)
    {
        var (sky, shown) = (new SampleSky(), 0);
        var list = TemplateParts.Create<InfoEventList>("Templates/Rows/InfoEventList", room.Middle)!;
        list.TimeClicked = (it, when) => room.Say("OnTimeClicked: " + SampleSky.Describe(it, when));
        list.ItemSelected = it => room.Say("OnFrameClick: " + it.Type);
        list.ViewInSkyClicked = it => room.Say("OnSelectObject: " + it.Type);
        room.AddButton("Init", Next);
        Next();

        // The counter runs on and the remainder picks the body: 0, 1, 2, then 3 % 3 = 0. Bodies
        // must therefore hold at least three.
        void Next() => list.Init(sky.Now, new ObjectInfoProvider(sky.Bodies[shown++ % 3]).RelatedEvents(sky.Now.Jd, MostEvents), sky.Navigator, null);
    }
}
