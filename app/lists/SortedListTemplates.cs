/*
 * Builds a sorted list and its row of tabs from loaded templates. AddSortedList makes the tabs
 * with AddTabs first, because the list gets them as its SortingTab and keeps space free for them.
 * Nothing is filled here: the list still needs Init and then SetState.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Lists of objects and events, ready to be filled.</summary>
public static class SortedListTemplates
{
    /// <summary>
    /// TabHeight is both the height of the tabs and, with Gap, the space above the list: 36 + 8 =
    /// 44.
    /// </summary>
    private const float Margin = 20, TabHeight = 36, Gap = 8;

    /// <summary>A list that fills its parent, below its sorting tabs, with its templates set.</summary>
    public static T AddSortedList<T>(this SceneObject parent, Action<T>? before = null) where T : SortBaseList, new()
    {
        var tabs = parent.AddTabs("sorting", tab => (tab.BorderMin, tab.BorderMax) = (new(Margin, 0), new(Margin, 0)));
        return parent.AddFilling<T>("list", list =>
        {
            (list.BorderMax, list.FloatingHeader, list.SortingTab) = (new(0, TabHeight + Gap), false, tabs);
            // A missing cell template doesn't throw here; SortBaseList then makes no rows of that
            // kind.
            list.ObjectCellTemplate = Resources.Load<Template>("Templates/Rows/ObjectCell");
            list.EventCellTemplate = Resources.Load<Template>("Templates/Rows/EventCell");
            list.SectionHeaderTemplate = Resources.Load<Template>("Templates/Rows/SectionHeader");
            // Runs last, so a caller can replace the templates and borders set above.
            before?.Invoke(list);
        });
    }

    /// <summary>A row of tabs at the upper edge, as it stands within panels.</summary>
    public static AnimatedTabControl AddTabs(this SceneObject parent, string name, Action<AnimatedTabControl>? before = null)
    {
        // Unlike the cell templates this one is required: without it the call throws.
        var made = Resources.Load<Template>("Templates/Interface/Tabs")!.Create(parent);
        made.Name = name;
        var tabs = made.Get<AnimatedTabControl>()!;
        tabs.Anchor = [BOTH_SIDE, MAX_SIDE];
        tabs.DesignSize = new(0, TabHeight);
        tabs.SeparatorsOn = false;
        tabs.ColorOn = "TextColor";
        tabs.ColorOff = "SecondaryTextColor";
        // The parts "back" and "look" are optional; a template without them just isn't coloured
        // there.
        made.Find("back")?.Get<Colored>()?.ColorTag = "CardColor";
        tabs.GetChildRecursively<Sprite9>("look")?.ColorTag = "ButtonColor";
        before?.Invoke(tabs);
        return tabs;
    }

    [Resource("Templates/Rows/InfoEventList")]
    private static void InfoEventList(SceneObject root) => root.Add<InfoEventList>(list =>
        (list.Anchor, list.EventCellTemplate) = ([BOTH_SIDE, BOTH_SIDE], Resources.Load<Template>("Templates/Rows/EventCell")));
}
