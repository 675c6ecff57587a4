/*
 * Builds the title bar of a panel and the two parts that it uses. The template NavigationBar loads
 * BarButton and BarTitle by their paths and gives them to the bar as templates, not as finished
 * children. TemplateParts.AddPanel in turn makes a copy of the bar for each panel.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Panels and their title bar.</summary>
internal static class PanelTemplates
{
    /// <summary>
    /// AddPanel reads this height from the bar's DesignSize and keeps the top of "content" free by
    /// as much, so a change here moves the contents of the panels too.
    /// </summary>
    private const float BarHeight = 52;

    [Resource("Templates/Interface/NavigationBar")]
    private static void NavigationBar(SceneObject root)
    {
        root.AddLine("line");
        root.Add<NavigationBar>(bar =>
        {
            (bar.Anchor, bar.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, BarHeight));
            // These paths must match the Resource attributes of BarButton and BarTitle below.
            bar.LeftObject = Resources.Load<Template>("Templates/Interface/BarButton");
            bar.CenterObject = Resources.Load<Template>("Templates/Interface/BarTitle");
            (bar.LeftSpace, bar.RightSpace) = (8, 8);
        });
    }

    /// <summary>Goes back.</summary>
    [Resource("Templates/Interface/BarButton")]
    private static void BarButton(SceneObject root)
    {
        // Both looks show the same icon, and only the colour tells them apart.
        root.AddIcon("normal", "back");
        root.AddIcon("pressed", "back", "AccentColor");
        root.Add<Button>(button =>
            (button.Anchor, button.DesignSize, button.BorderMin, button.MouseControl) = ([MIN_SIDE, CENTER], new(40, 40), new(6, 0), true));
    }

    [Resource("Templates/Interface/BarTitle")]
    private static void BarTitle(SceneObject root) => root.Add<SpriteText>(title =>
    {
        (title.Anchor, title.Font, title.ColorTag, title.CharacterSizeTag) = ([BOTH_SIDE, BOTH_SIDE], InterfaceFonts.Bold, "TextColor", "TitleSize");
        (title.HorizontalAlignment, title.MinCharacterSize) = (HorizontalAlignment.Center, 14);
    });
}
