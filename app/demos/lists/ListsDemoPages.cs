using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Fills the scene "Lists" once the sky stands, and shares the window between its two columns.</summary>
internal sealed class ListsDemoPages : Component
{
    private const float WidestRow = 640, NarrowWindow = 900;

    public DemoList List { get; private set; } = null!;
    public InfoEventList Events { get; private set; } = null!;

    protected override void OnStart()
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } sky || ServiceInitializer.Instance<IObjects>() is not { } objects)
            return;
        ServiceInitializer.RegisterInstance<IFavoritesProvider>(new DemoFavorites());
        ServiceInitializer.RegisterInstance(new SearchItemCache());
        var now = sky.SkyParamsProvider().Now;
        List = SceneObject.Find("objects/list")!.Get<DemoList>()!;
        List.Show(now, ListsDemo.Objects(objects), null);
        Events = Resources.Load<Template>("Templates/Rows/InfoEventList")!.Create(SceneObject.Find("page")).Get<InfoEventList>()!;
        Events.Init(now, ListsDemo.Events(now.Jd), sky.Navigator, null);
    }

    protected override void OnUpdate()
    {
        var width = Screen.Width / Utils.PixelScale(1);
        var isWide = width > NarrowWindow;
        Place("objects", isWide ? width / 2 : width, true);
        Place("page", width / 2, isWide);
    }

    private void Place(string name, float room, bool isShown)
    {
        if (SceneObject.Find(name)?.Get<Control>() is not { } column)
            return;
        column.SetActive(isShown);
        var (width, side) = (Math.Min(room, WidestRow), (room - Math.Min(room, WidestRow)) / 2);
        (column.DesignSize, column.BorderMin) = (new(width, 0), column.BorderMin with { X = side });
        column.BorderMax = column.BorderMax with { X = side };
    }
}
