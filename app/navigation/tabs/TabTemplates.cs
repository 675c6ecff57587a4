using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The row of tabs that lead back: they hang from the upper edge.</summary>
internal static class TabTemplates
{
    private const float Height = 32;
    private const float IconSize = 20;

    [Resource("Templates/Navigation/Tabs")]
    private static void Tabs(SceneObject root)
    {
        var content = root.AddFilling<Control>("content");
        root.Add<NavigationView>(view =>
        {
            (view.Anchor, view.DesignSize, view.Content) = ([BOTH_SIDE, MAX_SIDE], new(0, Height), content);
            view.ItemTemplate = Resources.Load<Template>("Templates/Navigation/Tab")!;
        });
    }

    [Resource("Templates/Navigation/Tab")]
    private static void Tab(SceneObject root)
    {
        foreach (var (look, color) in new[] { ("normal", "ButtonColor"), ("pressed", "ButtonPressedColor") })
        {
            // Over a panel's lists the colour of the panel has to be under that of the tab.
            root.AddShape(look, "round-12", "PanelColor", HangFromEdge).SceneObject.AddShape("fill", "round-12", color, HangFromEdge);
        }

        var icon = root.AddIcon("icon", "sky", size: IconSize);
        icon.SceneObject.LocalPosition = new(0, 0, -1);
        root.Add<NavigationItem>(item =>
            (item.Anchor, item.DesignSize, item.Icon, item.MouseControl) = ([MIN_SIDE, BOTH_SIDE], new(NavigationItem.FullWidth, Height), icon, true));
    }

    // Only the lower corners are round.
    private static void HangFromEdge(Sprite9 shape)
    {
        shape.UvHeight /= 2;
        shape.UvTop += shape.UvHeight;
        shape.BorderTop = 0;
    }
}
