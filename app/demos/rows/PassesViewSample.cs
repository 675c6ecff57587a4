using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The screen with the passes of a body, opened by its class. The button takes the next one: two satellites, Saturn, the Moon.</summary>
internal static class PassesViewSample
{
    [Scene("PassesView", "The screen with the passes of a body")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("PassesView", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        var (sky, shown) = (new SampleSky(), 0);
        room.Panels.RegisterPanel<PassesView>("Menu/PassesView");
        SkyObject[] satellites = [.. sky.Objects.SkyObjects<SkyObject>(SkyObjectType.Satellite)];
        SkyObject[] objects = [satellites[0], sky.Objects.SkyObject(SkyObjectType.Planet, BodyId.Saturn)!, sky.Objects.Moon!, satellites[^1]];
        room.AddButton("Open", Open);
        Open();

        // The elements of satellites don't hold for long.
        if (room.Panels.GetPanel<PassesView>(load: true)!.PassesList!.Message == PassesListMessage.NoValidPasses)
            Open();

        void Open()
        {
            var view = room.Panels.GetPanel<PassesView>(load: true)!;
            view.SetState(new PassesViewState(objects[shown++ % objects.Length], (sky.Now, true), NavigationSource.None), static () => { });
            view.Open();
        }
    }
}
