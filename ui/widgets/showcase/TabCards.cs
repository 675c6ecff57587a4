/*
 * Shows two tab controls from one template, the second in switcher mode, where the row acts as one
 * button.
 */
using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Tabs to choose from, and a row of them that is one button.</summary>
internal static class TabCards
{
    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Tabs", 96);
        Add(room, 0, ["Day", "Month", "Year", "Epoch"], "1", false);
        Add(room, 52, ["Degrees", "Decimal"], "0", true);
        yield break;
    }

    /// <summary>
    /// The tuple assigns from left to right, so the titles are in place before one is selected and
    /// the mode is set.
    /// </summary>
    private static void Add(SceneObject room, float top, string[] titles, string selected, bool isSwitcher) =>
        TemplateParts.Create<AnimatedTabControl>("Templates/Interface/Tabs", room, tabs =>
    {
        (tabs.Anchor, tabs.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, top));
        (tabs.Tags, tabs.Selected, tabs.SwitcherMode) = (titles, selected, isSwitcher);
    });
}
