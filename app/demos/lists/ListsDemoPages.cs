/*
 * Builds the pages of the right-hand column and, on every update, gives both columns their width
 * and shows the chosen page. OnStart fills the list that the scene has already placed at
 * "objects/list", makes the tabs, and adds events, tables, passes and graphs in that order. The
 * order matters: _pages leaves out the list, so tab n stands for _pages[n - 1], and _titles has to
 * match. The tabs and Show record the choice in _page, and OnUpdate does the switching.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Fills the scene "Lists" once the sky stands, and shares the window between its two columns.</summary>
internal sealed class ListsDemoPages : Component
{
    private const float WidestRow = 640, NarrowWindow = 900, Margin = 20, TabHeight = 36;
    private const int SpaceStation = 25544;

    private static readonly string[] _titles = ["List", "Events", "Tables", "Passes", "Graphs"];

    private readonly List<Control> _pages = [];
    private AnimatedTabControl _tabs = null!;
    private int _page;

    public DemoList List { get; private set; } = null!;
    public InfoEventList Events { get; private set; } = null!;
    public InfoFigureDataControl Figures { get; private set; } = null!;
    public InfoFigureDataControl Columns { get; private set; } = null!;
    public TagList Tags { get; private set; } = null!;
    public PassesList Passes { get; private set; } = null!;
    public TimeMachine TimeMachine { get; private set; } = null!;
    public GraphContainer Altitude { get; private set; } = null!;
    public GraphContainer Magnitude { get; private set; } = null!;

    private SceneObject Page => SceneObject.Find("page")!;

    /// <summary>0 the list, which a wide window always shows; 1 events, 2 tables, 3 passes, 4 graphs.</summary>
    public void Show(int page)
    {
        // Set here as well as in the tab handler, so the page changes whether or not selecting the
        // tab calls it. OnStart must have made the tabs.
        _page = page;
        _tabs.SelectElement(_tabs.Elements.GetAt(page).Value, false);
    }

    public void ShowPasses(SkyObject obj, SkyParams from, bool visibleOnly)
    {
        Passes.Init(new ObjectInfoProvider(obj), from, visibleOnly, int.MaxValue, int.MaxValue);
    }

    protected override void OnStart()
    {
        // Without a sky or objects nothing is built: the public properties stay null, and OnUpdate
        // stops at its check for pages.
        if (ServiceInitializer.Instance<ISkyCore>() is not { } sky || ServiceInitializer.Instance<IObjects>() is not { } objects)
            return;
        // This and the cache are registered before the first list is filled, so rows that ask for
        // them while being built find them.
        ServiceInitializer.RegisterInstance<IFavoritesProvider>(new DemoFavorites());
        ServiceInitializer.RegisterInstance(new SearchItemCache());
        var now = sky.SkyParamsProvider().Now;
        List = SceneObject.Find("objects/list")!.Get<DemoList>()!;
        List.Show(now, ListsDemo.Objects(objects), null);
        _tabs = SceneObject.AddTabs("pages", tabs =>
            (tabs.Anchor, tabs.DesignSize, tabs.BorderMax) = ([MAX_SIDE, MAX_SIDE], new(400, TabHeight), new(Margin, 4)));
        _tabs.Init(_titles);
        // A tab is known by the name of its scene object, whose position in Elements is the page
        // number.
        _tabs.OnElementSelected = (_, tab) => _page = _tabs.Elements.IndexOf(tab.SceneObject.Name);

        Events = AddPage<InfoEventList>("InfoEventList");
        Events.Init(now, ListsDemo.Events(now.Jd), sky.Navigator, null);
        AddTables();
        Passes = AddPage<PassesList>("PassesList");
        (Passes.BorderMin, Passes.BorderMax) = (new(Margin, 0), new(Margin, 0));
        // If there is no such satellite, the page keeps its place among the others but is given no
        // passes.
        if (objects.SkyObject(SkyObjectType.Satellite, SpaceStation) is { } station)
            ShowPasses(station, now, visibleOnly: false);
        AddGraphs(sky.TimeProvider, objects.SkyObject(SkyObjectType.Planet, BodyId.Mars)!);
    }

    protected override void OnUpdate()
    {
        if (_pages.Count == 0)
            return;
        var width = Screen.Width / Utils.WindowScale(1);
        // At a width of 1200 both columns show with 600 each; at 800 only the chosen one shows,
        // with all 800 as its room.
        var isWide = width > NarrowWindow;
        Place("objects", isWide ? width / 2 : width, isWide || _page == 0);
        Place("page", isWide ? width / 2 : width, isWide || _page != 0);
        // Tab 0 has no page here, so Max gives it the first: beside the list, a wide window then
        // shows the events.
        for (var i = 0; i < _pages.Count; i++)
            _pages[i].SetActive(i == Math.Max(_page - 1, 0));
        // The returned height is dropped, so the call is made for its effect; the parent's width
        // is first turned from pixels into the control's own units.
        Figures.GetHeight(Figures.Parent!.PixelSize.X / Figures.PixelScale);
        Columns.GetHeight(Columns.Parent!.PixelSize.X / Columns.PixelScale);
    }

    private T AddPage<T>(string template) where T : Control
    {
        var page = Resources.Load<Template>("Templates/Rows/" + template)!.Create(Page).Get<T>()!;
        _pages.Add(page);
        return page;
    }

    private void AddTables()
    {
        var room = Page.AddFilling<Control>("tables", it => (it.BorderMin, it.BorderMax) = (new(Margin, 0), new(Margin, 0)));
        _pages.Add(room);
        Figures = Add<InfoFigureDataControl>("InfoFigureDataControl", 0);
        var one = new InfoFigureData([]);
        one.SetRows([("VISUAL_MAGNITUDE", "−1.4"), ("DISTANCE", "0.64 au"), ("SATELLITES", "Phobos\nDeimos"),
            ("SURFACE", "Dust and rock, red with rust, with a cap of ice at either pole and the largest volcanoes of all planets")]);
        Figures.Init(one);
        // The tops are fixed, here 260 and further down 440, so a table that grows doesn't push
        // the next one down.
        Columns = Add<InfoFigureDataControl>("InfoFigureDataControl", 260);
        string[] keys = ["VISUAL_MAGNITUDE", "DISTANCE", "RADIUS"];
        // Jupiter leaves out DISTANCE, so the two columns don't have the same keys.
        Columns.Init([new(keys, ["−1.4", "0.64 au", "3,390 km"], "Mars"), new(["VISUAL_MAGNITUDE", "RADIUS"], ["−2.6", "69,911 km"], "Jupiter")]);
        Tags = Add<TagList>("TagList", 440);
        Tags.MaxHeight = 240;
        Tags.Init([.. Enumerable.Range(1, 30).Select(i => i % 4 == 0 ? $"A longer tag {i}" : $"Tag {i}")], MoreTagPrecence.Auto);

        T Add<T>(string template, float top) where T : Control
        {
            var control = Resources.Load<Template>("Templates/Rows/" + template)!.Create(room.SceneObject).Get<T>()!;
            // Only the top is replaced; the rest of the border stays as the template has it.
            control.BorderMax = control.BorderMax with { Y = top };
            return control;
        }
    }

    private void AddGraphs(ITimeProvider time, SkyObject shown)
    {
        var room = Page.AddFilling<Control>("graphs", it => (it.BorderMin, it.BorderMax) = (new(Margin, 0), new(Margin, 0)));
        _pages.Add(room);
        // Made before the graphs, since each of them is handed it.
        TimeMachine = TemplateParts.Create<TimeMachine>("Templates/TimeMachine/Card", room.SceneObject)!;
        TimeMachine.TimeProvider = time;
        Altitude = Add(GraphProviderType.Altitude, 120);
        Magnitude = Add(GraphProviderType.Magnitude, 430);

        GraphContainer Add(GraphProviderType type, float top)
        {
            var graph = TemplateParts.Create<GraphContainer>("Templates/Rows/GraphContainer", room.SceneObject)!;
            (graph.BorderMax, graph.TimeMachine) = (graph.BorderMax with { Y = top }, TimeMachine);
            graph.Init(shown);
            graph.ChangeMode(type);
            graph.Height(WidestRow);
            return graph;
        }
    }

    private void Place(string name, float room, bool isShown)
    {
        if (SceneObject.Find(name)?.Get<Control>() is not { } column)
            return;
        column.SetActive(isShown);
        // Centres the column in its room: 700 gives a width of 640 with 30 at either side, 600
        // gives 600 and 0. Both borders get the side, because "objects" is anchored to the one
        // edge and "page" to the other.
        var (width, side) = (Math.Min(room, WidestRow), (room - Math.Min(room, WidestRow)) / 2);
        (column.DesignSize, column.BorderMin) = (new(width, 0), column.BorderMin with { X = side });
        column.BorderMax = column.BorderMax with { X = side };
    }
}
