using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The card of an object, opened by its class. The button takes the next one: the Moon, the Sun, a cluster, Saturn.</summary>
internal static class ObjectInfoCardSample
{
    [Scene("ObjectInfoCard", "The card of an object")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("ObjectInfoCard", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        var (sky, shown) = (new SampleSky(), 0);
        room.Panels.RegisterPanel<ObjectInfoCard>("Menu/ObjectInfoCard");
        SkyObject[] objects = [sky.Objects.Moon!, sky.Objects.Sun!,
            sky.Objects.SkyObject(SkyObjectType.DeepSpace, 11)!, sky.Objects.SkyObject(SkyObjectType.Planet, BodyId.Saturn)!];
        room.AddButton("Open", Open);
        Open();

        void Open()
        {
            var card = room.Panels.GetPanel<ObjectInfoCard>(load: true)!;
            card.SetState(new ObjectInfoCardState(objects[shown++ % objects.Length], (sky.Now, true), NavigationSource.None), static () => { });
            card.Open();
        }
    }
}
