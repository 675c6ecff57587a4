/*
 * Refills one table with the figures of three bodies in turn, and calls its GetHeight with the
 * room's width after each press and each resize.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The table of a body's lasting figures; the button takes the next body.</summary>
internal static class InfoFigureDataSample
{
    [Scene("InfoFigureData", "The table of a body's figures")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("InfoFigureData", Fill);

    private static void Fill(SampleRoom room)
    {
        var (sky, shown) = (new SampleSky(), 0);
        var table = TemplateParts.Create<InfoFigureDataControl>("Templates/Rows/InfoFigureDataControl", room.Middle)!;
        room.AddButton("Init", Next);
        room.Resized += () => table.GetHeight(room.MiddleWidth);
        Next();

        void Next()
        {
            // Where a body has no figures, the table keeps those of the last one; GetHeight is
            // called all the same.
            if (new ObjectInfoProvider(sky.Bodies[shown++ % 3]).StaticFigures(sky.Now) is { } figures)
                table.Init(figures);
            table.GetHeight(room.MiddleWidth);
        }
    }
}
