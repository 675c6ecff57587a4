/*
 * Builds two templates that are loaded by their resource paths. Page puts a text list and a card
 * for a web address under one root, both inactive, and hands them to the WebPage, which later
 * turns on one or neither. Row makes a menu row of fixed height around a WebView.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>A page, and the row of a menu that holds one.</summary>
internal static class WebTemplates
{
    private const float CardWidth = 240, CardHeight = 148, RowHeight = 320;

    [Resource("Templates/Interface/WebPage")]
    private static void Page(SceneObject root)
    {
        var text = root.AddFilling<WebText>("text", list => list.MouseControl = true);
        var card = new SceneObject("address", root).Add<Control>(it => it.DesignSize = new(CardWidth, CardHeight));
        card.SceneObject.AddIcon("icon", "globe", "SecondaryTextColor", before: icon => icon.Anchor = [CENTER, MAX_SIDE]);
        // Measured from the card's upper edge, the host takes 32 to 52 and the hint 56 to 92,
        // which leaves 56 of the height of 148 for the button at the other edge.
        var host = AddLine(card, "host", 20, 32, "TextColor", "TextSize");
        (host.Font, host.MinCharacterSize) = (InterfaceFonts.Bold, 13);
        var hint = AddLine(card, "hint", 36, 56, "SecondaryTextColor", "CaptionSize");
        (hint.Multiline, hint.Text) = (true, "%%COMMON_WEB_PAGE_HINT*common%%");
        var button = Resources.Load<Template>("Templates/Interface/Button")!.Create(card.SceneObject).Get<Button>()!;
        button.Anchor = [CENTER, MIN_SIDE];
        button.SetTitle("%%COMMON_WEB_PAGE_OPEN*common%%");
        text.SceneObject.Active = card.SceneObject.Active = false;
        // Added last, since it takes the four parts made above.
        root.Add<WebPage>(page => (page.Text, page.Card, page.Host, page.OpenButton) = (text, card, host, button));
    }

    [Resource("Templates/Interface/ListItems/Menu/ListItemWebView")]
    private static void Row(SceneObject root)
    {
        root.AddFilling<WebView>("page");
        root.Add<ListItem>(row => (row.Anchor, row.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, RowHeight)));
    }

    private static SpriteText AddLine(Control card, string name, float height, float top, string color, string size) =>
        card.SceneObject.AddText(name, "", color, size, text => (text.Anchor, text.DesignSize, text.BorderMax, text.HorizontalAlignment) =
            ([BOTH_SIDE, MAX_SIDE], new(0, height), new(0, top), HorizontalAlignment.Center));
}
