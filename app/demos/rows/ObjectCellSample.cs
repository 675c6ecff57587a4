/*
 * Shows three neighbouring objects out of a ring of samples: a made-up galaxy, the Sun, the Moon
 * and up to three asteroids. Fill makes the samples and the rows once. Next then only gives each
 * row another object, so the handlers stay and work with the object passed to them.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Three rows of objects; the button goes on by one object.</summary>
internal static class ObjectCellSample
{
    private const float RowHeight = 80;

    // No picture and no texts belong to it.
    private const int FreeNumber = 100_000_013;

    [Scene("ObjectCell", "Rows of objects, with the star for favourites")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("ObjectCell", Fill);

    private static void Fill(SampleRoom room)
    {
        var sky = new SampleSky();
        var galaxy = new DeepSpaceObject
        {
            Id = FreeNumber,
            Dec = 22.0167f,
            DeepSpaceType = DeepSpaceType.Galaxy,
            Name = "Sculptor Galaxy, Silver Coin",
            Magnitude = 13,
        };
        SkyObject[] samples =
        [
            galaxy, sky.Objects.Sun!, sky.Objects.SkyObject(SkyObjectType.Planet, BodyId.Moon)!,
            .. sky.Objects.SkyObjects<SolarObject>(SkyObjectType.Asteroid).Take(3),
        ];
        var cells = new ObjectCell[3];
        for (var i = 0; i < cells.Length; i++)
        {
            // The loop has one i for all its turns, so the callback must run before the loop goes
            // on; it then gives offsets of 0, 80 and 160.
            cells[i] = TemplateParts.Create<ObjectCell>("Templates/Rows/ObjectCell", room.Middle, cell =>
                (cell.Anchor, cell.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, i * RowHeight)))!;
            cells[i].TimeClicked = (one, when, _) => room.Say("OnTimeClicked: " + sky.Describe(one, when));
            cells[i].ItemSelected = one => room.Say("OnSelectObject: " + sky.TitleOf(one));
            cells[i].ViewInSkyClicked = one => room.Say("OnFrameClick: " + sky.TitleOf(one));
        }

        var first = 0;
        room.AddButton("Click", Next);
        Next();

        void Next()
        {
            // With six samples and first = 4 the rows show 4, 5 and 0. The divisor is the real
            // length, as there may be fewer asteroids.
            for (var i = 0; i < cells.Length; i++)
                cells[i].Init(samples[(first + i) % samples.Length], sky.Navigator, sky.Now, sky.Now, sky.Objects, sky.Names, null, null);
            first++;
        }
    }
}
