using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Fills the scene "Lists" once the sky stands, and shares the window between its two columns.</summary>
internal sealed class ListsDemoPages : Component
{
    private const float WidestRow = 640, NarrowWindow = 900;

    public DemoList List { get; private set; } = null!;
    public InfoEventList Events { get; private set; } = null!;
    public InfoFigureDataControl Figures { get; private set; } = null!;
    public InfoFigureDataControl Columns { get; private set; } = null!;
    public TagList Tags { get; private set; } = null!;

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
        AddTables();
    }

    private void AddTables()
    {
        var room = SceneObject.Find("page")!.AddFilling<Control>("tables", it => (it.BorderMin, it.BorderMax) = (new(20, 0), new(20, 0)));
        Figures = Add<InfoFigureDataControl>("InfoFigureDataControl", 0);
        var one = new InfoFigureData([]);
        one.SetRows([("ALTITUDE", "35.9°"), ("AZIMUTH", "72° ENE"), ("VISUAL_MAGNITUDE", "−1.4"), ("SATELLITES", "Phobos\nDeimos"),
            ("DISCOVERY", "Known since the earliest times to all who watched the sky, in every part of the world")]);
        Figures.Init(one);
        Columns = Add<InfoFigureDataControl>("InfoFigureDataControl", 280);
        string[] keys = ["VISUAL_MAGNITUDE", "DISTANCE", "APPARENT_SIZE"];
        Columns.Init([new(keys, ["−1.4", "0.64 au", "14.6″"], "Mars"), new(["VISUAL_MAGNITUDE", "APPARENT_SIZE"], ["−2.6", "46.0″"], "Jupiter")]);
        Tags = Add<TagList>("TagList", 460);
        Tags.maxHeight = 240;
        Tags.Init([.. Enumerable.Range(1, 30).Select(i => i % 4 == 0 ? $"A longer tag {i}" : $"Tag {i}")], MoreTagPrecence.Auto);

        T Add<T>(string template, float top) where T : Control
        {
            var control = Resources.Load<Template>("Templates/Rows/" + template)!.Create(room.SceneObject).Get<T>()!;
            control.BorderMax = control.BorderMax with { Y = top };
            return control;
        }
    }

    /// <summary>The events or the tables.</summary>
    public void ShowTables(bool areTables)
    {
        Events.SetActive(!areTables);
        Figures.parent!.SetActive(areTables);
    }

    protected override void OnUpdate()
    {
        var width = Screen.Width / Utils.PixelScale(1);
        var isWide = width > NarrowWindow;
        Place("objects", isWide ? width / 2 : width, true);
        Place("page", width / 2, isWide);
        Figures?.GetHeight(Figures.parent!.size.X / Figures.PixelScale);
        Columns?.GetHeight(Columns.parent!.size.X / Columns.PixelScale);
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
