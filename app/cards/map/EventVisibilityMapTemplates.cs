/*
 * Builds in code the object trees that are loaded as templates for the panel and for a row of its
 * legend. Build makes the layers first, then header and legend inside the room, and adds the panel
 * last, once there is something to wire to it. AddLegend loads the row template that BuildItem
 * makes, and both use the same path constant. Several sizes here are only starting values that the
 * room and the legend replace at layout.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

internal static class EventVisibilityMapTemplates
{
    private const string LegendItem = "Templates/Cards/MapLegendItem";

    // Points.
    private const float Gap = 8;
    private const float HeaderHeight = 64;
    /// <summary>
    /// Only a start: the room takes the smaller of 376 and its width less 16, so a room of 320
    /// gives 304.
    /// </summary>
    private const float HeaderWidth = 376;
    private const float DiscSize = 12;

    [Resource("Templates/Panels/EventVisibilityMapPanel")]
    private static void Build(SceneObject root)
    {
        var map = root.AddFilling<Control>("map");
        // A greater depth lies further back: the map at 20, the cover at 10 before it, and the
        // room before both.
        map.SceneObject.LocalPosition = new(0, 0, 20);
        var cover = root.AddFilling<Sprite>("cover", sprite =>
        {
            sprite.ShowPlain();
            sprite.ColorTag = "BackgroundColor";
        });
        cover.SceneObject.LocalPosition = new(0, 0, 10);
        // Header and legend are both children of the room, because it sets the header's width and,
        // in portrait, moves the legend down by 64 + 8 = 72.
        var room = root.AddFilling<EventVisibilityMapRoom>("room", it => it.BorderMax = new(0, PanelParts.ContentTop));
        (room.Header, room.Legend) = (AddHeader(room.SceneObject), AddLegend(room.SceneObject));
        root.Add<EventVisibilityMapPanel>(panel =>
        {
            (panel.Anchor, panel.MouseControl) = ([BOTH_SIDE, BOTH_SIDE], true);
            (panel.MapPlace, panel.Cover, panel.Header, panel.Legend) = (map, cover, room.Header, room.Legend);
            panel.MapControlTemplate = Resources.Load<Template>("Templates/Widgets/Map")!;
        });
    }

    [Resource(LegendItem)]
    private static void BuildItem(SceneObject root)
    {
        // The three lie on the same spot, so that an outline can ring a filled disc.
        Sprite AddDisc(string name, string icon) => root.AddIcon(name, icon, "", DiscSize, it => (it.Anchor, it.BlockColor) = ([MIN_SIDE, CENTER], true));
        var (solid, stroke, dashed) = (AddDisc("solid", "disc"), AddDisc("stroke", "circle"), AddDisc("dashes", "circle-dashed"));
        // The text starts at 12 + 8 = 20. The list reads these borders when it measures a row, so
        // a change here carries over to its widths and heights.
        var text = root.AddText("text", "", "TextColor", "CaptionSize", it =>
            (it.BorderMin, it.BorderMax, it.Multiline) = (new(DiscSize + Gap, 3), new(0, 3), true));
        root.Add<EventVisibilityMapLegendItem>(item =>
        {
            item.Anchor = [BOTH_SIDE, MAX_SIDE];
            (item.SpriteText, item.SolidCircle, item.StrokeCircle, item.DashedStrokeCircle) = (text, solid, stroke, dashed);
        });
    }

    private static EventVisibilityMapHeader AddHeader(SceneObject room)
    {
        // The icon ends at 16 + 32 = 48, which leaves 12 before the text.
        const float TextLeft = 60;
        var root = new SceneObject("header", room);
        root.AddFloatingSurface();
        var icon = new SceneObject("icon", root).Add<Control>(it => (it.Anchor, it.DesignSize, it.BorderMin) = ([MIN_SIDE, CENTER], new(32), new(16, 0)));
        var title = root.AddText("title", "", "TextColor", "TextSize", text =>
        {
            (text.Anchor, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(TextLeft, 0), new(16, 0));
            (text.Font, text.Multiline) = (InterfaceFonts.Bold, true);
        });
        var comment = root.AddText("comment", "", "SecondaryTextColor", "CaptionSize", text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 18), new(TextLeft, 0), new(16, 0)));
        return root.Add<EventVisibilityMapHeader>(header =>
        {
            (header.Anchor, header.DesignSize, header.BorderMin) = ([MIN_SIDE, MAX_SIDE], new(HeaderWidth, HeaderHeight), new(Gap, 0));
            (header.IconContainer, header.TitleText, header.CommentText) = (icon, title, comment);
            (header.TitleBigBorder, header.CommentSmallBorder, header.TitleSmallBorder, header.CommentBigBorder) = (12, 34, 4, 44);
        });
    }

    private static EventVisibilityMapLegend AddLegend(SceneObject room)
    {
        var root = new SceneObject("legend", room);
        root.AddFloatingSurface();
        // The height of 40 stays, while the width is worked out again from the word when the
        // legend is fitted.
        var compact = new SceneObject("compact", root).Add<Control>(it => it.DesignSize = new(112, 40));
        compact.SceneObject.AddIcon("icon", "info", "IconColor", 20, it => (it.Anchor, it.BorderMin) = ([MIN_SIDE, CENTER], new(10, 0)));
        // The legend looks this child up by the name "text"; under another name it wouldn't be
        // found and the width would stay at 112. The icon ends at 10 + 20 = 30, 8 before the word.
        compact.SceneObject.AddText("text", "%%LEGEND_MAP%%", before: text => text.BorderMin = new(38, 0));
        // Has no size yet: the legend gives it the list's size plus the list's borders, 24 across
        // and 16 down.
        var full = new SceneObject("full", root).Add<Control>();
        var list = new SceneObject("list", full.SceneObject).Add<EventVisibilityMapLegendList>(it =>
            (it.BorderMin, it.BorderMax, it.ItemTemplate) = (new(12, 8), new(12, 8), Resources.Load<Template>(LegendItem)!));
        // Added last, as it needs both views and the list. It starts at the compact size, and its
        // right border of 8 is the base for later fits.
        return root.Add<EventVisibilityMapLegend>(legend =>
        {
            (legend.Anchor, legend.DesignSize, legend.BorderMax, legend.MouseControl) = ([MAX_SIDE, MAX_SIDE], compact.DesignSize, new(Gap, 0), true);
            (legend.CompactView, legend.FullView, legend.List) = (compact, full, list);
        });
    }
}
