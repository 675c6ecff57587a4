using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The frame that the cards of objects and events share: surfaces, header, tabs and time machine, in one column or in two.</summary>
/// <remarks>The card itself takes the touches that nothing in it takes: what lies beside its parts would take theirs.</remarks>
internal sealed class CardFrame
{
    private const float TabsHeight = 36, MachineHeight = 112, Gap = 20, Bottom = 12;

    // Up to the end of a row of tabs of second rank.
    private const float ControlsHeight = 388;

    private readonly Control _top;

    public CardFrame(SceneObject root, string timeMachine)
    {
        var ground = new SceneObject("ground", root);
        var contents = ground.AddFilling<Sprite>("contents", Fill);
        var controls = ground.AddShape("controls", "round-16", "PanelColor", shape => shape.Anchor = [BOTH_SIDE, MAX_SIDE]);
        var edge = ground.AddFilling<Sprite>("edge", line =>
        {
            Fill(line);
            (line.Anchor, line.DesignSize, line.ColorTag, line.RoundPixel) = ([MIN_SIDE, BOTH_SIDE], new(1, 0), "SeparatorColor", true);
        });
        ground.Add<CardGround>(its =>
        {
            its.Anchor = [BOTH_SIDE, BOTH_SIDE];
            its.Contents = contents;
            its.Controls = controls;
            its.Edge = edge;
            its.ControlsHeight = ControlsHeight;
        });
        Zone = root.AddFilling<SafeZoneControl>("zone", zone => zone.Automatic = true);
        Layout = new SceneObject("layout", Zone.SceneObject);

        _top = AddRow("top", PanelParts.ContentTop);
        var headerRow = AddRow("header", 0);
        Header = Resources.Load<Template>("Templates/Cards/Header")!.Create(headerRow.SceneObject).Get<InfoCardHeader>()!;
        headerRow.DesignSize = new(0, Header.DesignSize.Y);
        HeaderRow = headerRow;
        TabsRow = AddRow("tabs", TabsHeight + Gap);
        Tabs = TabsRow.SceneObject.AddTabs("tabs", tabs => (tabs.BorderMin, tabs.BorderMax) = (new(Gap, 0), new(Gap, 0)));
        TimeMachineRow = AddRow("machine", MachineHeight + Bottom);
        TimeMachine = ObjectInfoCardTemplate.AddMachine(TimeMachineRow.SceneObject, timeMachine);

        static void Fill(Sprite sprite)
        {
            sprite.ShowPlain();
            sprite.ColorTag = "PanelColor";
        }
    }

    public SafeZoneControl Zone { get; }

    /// <summary>Parent of all that stands in the columns.</summary>
    public SceneObject Layout { get; }
    public Control HeaderRow { get; }
    public InfoCardHeader Header { get; }
    public Control TabsRow { get; }
    public AnimatedTabControl Tabs { get; }
    public Control TimeMachineRow { get; }
    public TimeMachine TimeMachine { get; }

    public CardRow AddRow(string name, float height) =>
        new SceneObject(name, Layout).Add<CardRow>(row => (row.Anchor, row.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, height)));

    /// <summary>Makes the columns; last, when all parts are there.</summary>
    /// <param name="besides">Controls that stand below the time machine when there are two columns, and nowhere else.</param>
    /// <param name="lists">The contents.</param>
    /// <param name="activation">Run for each control that has come into another column.</param>
    public DynamicLayoutControl Complete(List<Control> besides, Control lists, Action<Control> activation) => Layout.Add<DynamicLayoutControl>(layout =>
    {
        (layout.Anchor, layout.SafeZone) = ([BOTH_SIDE, BOTH_SIDE], Zone);
        layout.VerticalControls = [_top, HeaderRow, TabsRow, TimeMachineRow, lists];
        layout.NavigationHorizontalControls = [_top, HeaderRow, TabsRow, TimeMachineRow, .. besides];
        layout.ContentHorizontalControls = [lists];
        layout.CustomActivation = [activation];
    });
}
