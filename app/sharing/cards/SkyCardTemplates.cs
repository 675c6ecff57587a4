using Ostrel.Sky;
using static Ostrel.AnchorRule;
using static Ostrel.NoctovaPro.CardTemplates;

namespace Ostrel.NoctovaPro;

/// <summary>The cards over the sky itself, or over our own picture of it.</summary>
internal static class SkyCardTemplates
{
    [Resource("Templates/Sharing/SharingSkyCurve")]
    private static void SkyCurve(SceneObject root) => root.AddCard<SharingSkyCurve>("object", card =>
    {
        // The texts stand at the top, where the preview's buttons don't.
        (card.glassControl.Anchor, card.useSafeZonesInPreview) = ([BOTH_SIDE, BOTH_SIDE], true);
        card.glass.SceneObject.Active = card.glass.shade.SceneObject.Active = false;
        card.plate = card.glassControl.SceneObject.AddShape("plate", "round-16", "PanelColor", it => (it.Anchor, it.alpha) = ([CENTER, MAX_SIDE], 0.9f));
        card.plate.SceneObject.Index = 0;
    });

    [Resource("Templates/Sharing/SharingVisibleTonight")]
    private static void Tonight(SceneObject root) => root.AddCard<SharingVisibleTonight>("tonight", card =>
    {
        var content = card.content.SceneObject;
        (card.maxObjectCount, card.shortMaxObjectCount, card.maxEventCount) = (10, 6, 4);
        card.figures = content.AddFilling<Control>("figures");
        (card.objectsControl, card.eventsControl, card.emptyText) = (AddRows(content, "objects"), AddRows(content, "events"), AddEmptyText(content));
    });

    [Resource("Templates/Sharing/SharingCalendar")]
    private static void Calendar(SceneObject root) => root.AddCard<SharingCalendar>("calendar", card =>
    {
        (card.maxEventCount, card.cellsThreshold) = (10, 6);
        (card.eventsControl, card.emptyText) = (AddRows(card.content.SceneObject, "events"), AddEmptyText(card.content.SceneObject));
    });

    [Resource("Templates/Sharing/Row")]
    private static void Row(SceneObject root) => root.Add<SharingRow>(row =>
    {
        const float Icon = 48, Texts = Icon + 16;
        (row.Anchor, row.DesignSize) = ([RATIO, MAX_SIDE], new(1, RowHeight));
        row.icon = new SceneObject("icon", root).Add<CompositeIcon>(icon => (icon.Anchor, icon.DesignSize, icon.componentTemplate) =
            ([MIN_SIDE, CENTER], new(Icon), Resources.Load<Template>("Templates/Rows/IconPart")));
        row.nameText = AddLine(root, "name", TextSize, LineHeight, before: text => Place(text, 2));
        row.detailText = AddLine(root, "detail", CaptionSize, 36, "SecondaryTextColor", text => Place(text, 2 + LineHeight));

        static void Place(SpriteText text, float top) =>
            (text.horizontalAlignment, text.BorderMin, text.BorderMax) = (HorizontalAlignment.Left, new(Texts, 0), new(0, top));
    });

    private static SharingRows AddRows(SceneObject parent, string name)
    {
        var rows = new SceneObject(name, parent).Add<SharingRows>(it => (it.Anchor, it.header) = ([BOTH_SIDE, MAX_SIDE], InfoCardTemplates.AddListHeader(it)));
        rows.SceneObject.Active = false;
        return rows;
    }

    private static SpriteText AddEmptyText(SceneObject parent)
    {
        var text = InfoCardTemplates.AddMessage(parent, 0);
        text.horizontalAlignment = HorizontalAlignment.Center;
        return text;
    }
}
