/*
 * Builds the object trees of three sharing cards and of a single list row, each in a method tied
 * by its attribute to a template path. The cards are set up inside the AddCard callback, where
 * limits and anchors are plain values on the card. Tonight and Calendar get their lists and their
 * text for an empty card from the same two helpers, so a change in those reaches both.
 */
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
        (card.GlassControl.Anchor, card.UseSafeZonesInPreview) = ([BOTH_SIDE, BOTH_SIDE], true);
        // Glass and shade are both switched off, and the plate added next is the ground for the
        // texts instead, at 0.9 alpha.
        card.Glass.SceneObject.Active = card.Glass.Shade.SceneObject.Active = false;
        card.Plate = card.GlassControl.SceneObject.AddShape("plate", "round-16", "PanelColor", it => (it.Anchor, it.Alpha) = ([CENTER, MAX_SIDE], 0.9f));
        // The plate is added last, so it is moved to index 0, ahead of what the control already
        // holds.
        card.Plate.SceneObject.Index = 0;
    });

    [Resource("Templates/Sharing/SharingVisibleTonight")]
    private static void Tonight(SceneObject root) => root.AddCard<SharingVisibleTonight>("tonight", card =>
    {
        var content = card.Content.SceneObject;
        (card.MaxObjectCount, card.ShortMaxObjectCount, card.MaxEventCount) = (10, 6, 4);
        // Figures are added first; the tuple below runs left to right, so objects, events and the
        // empty text follow in that order.
        card.Figures = content.AddFilling<Control>("figures");
        (card.ObjectsControl, card.EventsControl, card.EmptyText) = (AddRows(content, "objects"), AddRows(content, "events"), AddEmptyText(content));
    });

    [Resource("Templates/Sharing/SharingCalendar")]
    private static void Calendar(SceneObject root) => root.AddCard<SharingCalendar>("calendar", card =>
    {
        (card.MaxEventCount, card.CellsThreshold) = (10, 6);
        (card.EventsControl, card.EmptyText) = (AddRows(card.Content.SceneObject, "events"), AddEmptyText(card.Content.SceneObject));
    });

    [Resource("Templates/Sharing/Row")]
    private static void Row(SceneObject root) => root.Add<SharingRow>(row =>
    {
        // Texts begin at 48 + 16 = 64, which leaves a gap of 16 beside the icon.
        const float Icon = 48, Texts = Icon + 16;
        (row.Anchor, row.DesignSize) = ([RATIO, MAX_SIDE], new(1, RowHeight));
        row.Icon = new SceneObject("icon", root).Add<CompositeIcon>(icon => (icon.Anchor, icon.DesignSize, icon.ComponentTemplate) =
            ([MIN_SIDE, CENTER], new(Icon), Resources.Load<Template>("Templates/Rows/IconPart")));
        row.NameText = AddLine(root, "name", TextSize, LineHeight, before: text => Place(text, 2));
        // Its top is 2 + LineHeight, right under the name's line, which starts at 2.
        row.DetailText = AddLine(root, "detail", CaptionSize, 36, "SecondaryTextColor", text => Place(text, 2 + LineHeight));

        static void Place(SpriteText text, float top) =>
            (text.HorizontalAlignment, text.BorderMin, text.BorderMax) = (HorizontalAlignment.Left, new(Texts, 0), new(0, top));
    });

    private static SharingRows AddRows(SceneObject parent, string name)
    {
        var rows = new SceneObject(name, parent).Add<SharingRows>(it => (it.Anchor, it.Header) = ([BOTH_SIDE, MAX_SIDE], InfoCardTemplates.AddListHeader(it)));
        // The block starts inactive, so it stays out of sight until it is switched on.
        rows.SceneObject.Active = false;
        return rows;
    }

    private static SpriteText AddEmptyText(SceneObject parent)
    {
        var text = InfoCardTemplates.AddMessage(parent, 0);
        text.HorizontalAlignment = HorizontalAlignment.Center;
        return text;
    }
}
