using System.Numerics;
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The graph and all that its providers draw.</summary>
internal static class GraphTemplates
{
    private const float Height = 280, Captions = 24, DotSize = 12, RingSize = 8, HourHeight = 18, Curve = 2.5f, LegendLine = 24;

    // Between the captions below and the hours of the marks above.
    private static readonly Vector2 _below = new(0, Captions), _above = new(0, HourHeight);

    [Resource("Templates/Rows/GraphContainer")]
    private static void GraphContainer(SceneObject root)
    {
        var providers = new SceneObject("providers", root);
        var factory = providers.Add<GraphFactory>();
        factory.Providers[GraphProviderType.Altitude] = new SceneObject("altitude", providers).Add<GraphProviderAltitude>(provider =>
        {
            SetUp(provider, 36);
            (provider.DayTemplate, provider.IsLinesFadingEqual) = (Load("Day"), true);
        });
        factory.Providers[GraphProviderType.Magnitude] = new SceneObject("magnitude", providers).Add<GraphProviderMagnitude>(provider => SetUp(provider, 44));

        // In front of each other: light and hours, lines of values, curves, the moment shown.
        var surface = new SceneObject("graph", root);
        var (hours, values, curves) = (AddLayer("hours", -5), AddLayer("values", -4), AddLayer("curves", -20));
        new SceneObject("moment", surface)
        {
            LocalPosition = new(0, 0, -10),
        }.Add<Sprite>(line =>
        {
            line.ShowPlain();
            line.Anchor = [CENTER, BOTH_SIDE];
            line.DesignSize = new(2, 0);
            line.BorderMin = _below;
            line.BorderMax = _above;
            line.ColorTag = "AccentColor";
            line.RoundPixel = true;
        });
        var graph = surface.Add<GraphControl>(it =>
        {
            (it.Anchor, it.DesignSize, it.MouseControl) = ([BOTH_SIDE, MAX_SIDE], new(0, Height), true);
            (it.HorizontalGridControl, it.VerticalGridControl, it.LineGridControl) = (hours, values, curves);
        });
        root.Add<GraphContainer>(container =>
        {
            (container.Anchor, container.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, Height));
            (container.GraphFactory, container.Graph, container.Legend) = (factory, graph, AddLegend(root));
            (container.WarningText, container.OutsideBordersText) = (AddNoticeText("racing"), AddNoticeText("outside"));
        });

        Control AddLayer(string name, float depth) =>
            new SceneObject(name, surface) { LocalPosition = new(0, 0, depth) }.Add<Control>(layer => layer.Anchor = [MIN_SIDE, MIN_SIDE]);

        SpriteText AddNoticeText(string name) => root.AddText(name, "", "SecondaryTextColor", "CaptionSize", text =>
        {
            (text.Anchor, text.DesignSize, text.BorderMax, text.HorizontalAlignment) =
                ([BOTH_SIDE, MAX_SIDE], new(0, Captions), new(0, Height - Captions), HorizontalAlignment.Center);
            text.SceneObject.LocalPosition = new(0, 0, -61);
        });
    }

    private static LegendControl AddLegend(SceneObject root)
    {
        var legend = new SceneObject("legend", root);
        var (first, second) = (AddNames("first", 0), AddNames("second", LegendLine));
        return legend.Add<LegendControl>(it =>
        {
            (it.Anchor, it.DesignSize) = ([BOTH_SIDE, MIN_SIDE], new(0, LegendLine));
            (it.FirstLine, it.SecondLine, it.LegendItemTemplate) = (first, second, Load("LegendItem"));
            (it.LinePastColorTag, it.ItemOffset) = ("GraphFutureColor", 20);
        });

        Control AddNames(string name, float top) => new SceneObject(name, legend).Add<Control>(line =>
            (line.Anchor, line.DesignSize, line.BorderMax) = ([CENTER, MAX_SIDE], new(0, LegendLine), new(0, top)));
    }

    [Resource("Templates/Graphs/LegendItem")]
    private static void LegendItem(SceneObject root) => root.Add<LegendItem>(item =>
    {
        const float Disc = 8, Text = 16;
        (item.Anchor, item.DesignSize) = ([MIN_SIDE, BOTH_SIDE], new(90, 0));
        item.Sprite = new SceneObject("disc", root).Add<Sprite>(disc =>
        {
            disc.ShowIcon("disc-20");
            (disc.Anchor, disc.DesignSize) = ([MIN_SIDE, CENTER], new(Disc));
        });
        item.Label = root.AddText("name", "", "SecondaryTextColor", "CaptionSize",
            name => (name.BorderMin, name.TruncateMode) = (new(Text, 0), TruncateMode.DoNothing));
    });

    [Resource("Templates/Graphs/Hour")]
    private static void GraphHour(SceneObject root) => root.Add<GraphGridItem>(item =>
    {
        (item.Anchor, item.Line) = ([MIN_SIDE, BOTH_SIDE], AddLine(root, "line", "GraphLineColor", line =>
            (line.Anchor, line.DesignSize, line.BorderMin, line.BorderMax) = ([CENTER, BOTH_SIDE], new(1, 0), _below, _above)));
        item.Label = AddLabel(root, text =>
            (text.Anchor, text.HorizontalAlignment, text.TruncateMode) = ([CENTER, MIN_SIDE], HorizontalAlignment.Center, TruncateMode.DoNothing));
    });

    [Resource("Templates/Graphs/Value")]
    private static void GraphValue(SceneObject root) => root.Add<GraphGridItem>(item =>
    {
        (item.Anchor, item.Line) =
            ([BOTH_SIDE, MIN_SIDE], AddLine(root, "line", "GraphLineColor", line => (line.Anchor, line.DesignSize) = ([BOTH_SIDE, CENTER], new(0, 1))));

        // Above its line, but for the highest one.
        item.Label = AddLabel(root, text =>
            (text.Anchor, text.BorderMin, text.HorizontalAlignment) = ([MIN_SIDE, CENTER], new(0, HourHeight), HorizontalAlignment.Left));
    });

    [Resource("Templates/Graphs/EventTimeItem")]
    private static void GraphMark(SceneObject root) => root.Add<EventTimeItem>(mark =>
    {
        (mark.Anchor, mark.ThinLineV) = ([MIN_SIDE, MAX_SIDE], AddLine(root, "line", "GraphLineColor", line =>
            (line.Anchor, line.DesignSize, line.BorderMin, line.BorderMax) = ([CENTER, BOTH_SIDE], new(1, 0), new(0, RingSize / 2), new(0, HourHeight))));
        new SceneObject("ring", root) { LocalPosition = new(0, 0, -1) }.Add<Sprite9>(ring =>
        {
            ring.ShowShape("frame-4");
            (ring.Anchor, ring.DesignSize, ring.BorderMin, ring.ColorTag) = ([CENTER, MIN_SIDE], new(RingSize), new(0, -RingSize / 2), "TextColor");
        });
        mark.Label = AddLabel(root, text =>
        {
            // Its link alone takes clicks: there is room for a whole date in wide signs and large letters, and the neighbour is near.
            (text.Anchor, text.RichText, text.HorizontalAlignment, text.DesignSize) =
                ([CENTER, MAX_SIDE], true, HorizontalAlignment.Center, new(240, HourHeight));
            text.SceneObject.Add<HrefAnalyzer>();
        });
    });

    [Resource("Templates/Graphs/Curve")]
    private static void GraphCurve(SceneObject root) =>
        root.Add<GraphLineMesh>(line => (line.Material, line.LineWidth, line.DotWidth) = (Resources.Load<Material>("Materials/GraphCurve"), Curve, 0));

    [Resource("Templates/Graphs/Dot")]
    private static void GraphDot(SceneObject root) => root.Add<Sprite>(dot =>
    {
        dot.ShowIcon("disc-20");
        (dot.DesignSize, dot.ColorTag) = (new(DotSize), "AccentColor");
    });

    [Resource("Templates/Graphs/Day")]
    private static void GraphDay(SceneObject root) => root.Add<GraphDayItem>(day =>
    {
        (day.Anchor, day.BorderMin, day.BorderMax) = ([MIN_SIDE, BOTH_SIDE], _below, _above);
        day.Sprite = root.AddFilling<Sprite>("light", light =>
        {
            (light.Material, light.ColorTag) = (Resources.Load<Material>("Materials/GraphDay"), "GraphDayColor");
            (light.UvWidth, light.UvHeight, light.UvSize) = (1, 1, new(1));
            light.SceneObject.LocalPosition = new(0, 0, 1);
        });
    });

    [Resource("Materials/GraphCurve")]
    private static Material CurveMaterial() => new(Shader.Find("path+HALVES")) { Queue = 3000 };

    [Resource("Materials/GraphDay")]
    private static Material DayMaterial() => new(Shader.Find("day-band"));

    private static void SetUp(GraphProviderBase provider, float labelWidth)
    {
        (provider.HorizontalItemTemplate, provider.VerticalItemTemplate, provider.EventItemTemplate) = (Load("Hour"), Load("Value"), Load("EventTimeItem"));
        (provider.LineMeshTemplate, provider.ObjectPointTemplate) = (Load("Curve"), Load("Dot"));
        (provider.FullBottomTopOffsets, provider.VerticalLabelWidth, provider.IsHidingBorderText) = (new(Captions, HourHeight), labelWidth, true);
    }

    private static Sprite AddLine(SceneObject root, string name, string color, Action<Sprite> before) => new SceneObject(name, root).Add<Sprite>(line =>
    {
        line.ShowPlain();
        (line.ColorTag, line.RoundPixel) = (color, true);
        before(line);
    });

    private static SpriteText AddLabel(SceneObject root, Action<SpriteText> before) =>
        new SceneObject("label", root) { LocalPosition = new(0, 0, -1) }.Add<SpriteText>(text =>
    {
        (text.Font, text.ColorTag, text.CharacterSizeTag, text.MinCharacterSize) = (InterfaceFonts.Regular, "SecondaryTextColor", "CaptionSize", 0);
        text.DesignSize = new(90, HourHeight);
        before(text);
    });

    private static Template Load(string name) => Resources.Load<Template>("Templates/Graphs/" + name)!;
}
