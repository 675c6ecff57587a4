/*
 * Builds the scene objects for a search screen in code, each template under the path in its
 * Resource attribute. View puts the screen together from a tab bar, two pages made by AddPage and
 * a sorting bar, then hands them to a SearchView on the root. AddPage loads the row, header,
 * details and icon templates by those same paths, so a path changed in one place must be changed
 * in the other.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>What a provider's rows are made of, and a plain screen of them.</summary>
internal static class SearchViewTemplates
{
    private const string Folder = "Templates/Interface/";
    /// <summary>
    /// BarHeight is the edit bar's height, the list's border and the sorting bar's offset at once,
    /// so the three stay in line when it changes.
    /// </summary>
    private const float Margin = 20, BarHeight = 56, TabHeight = 40;

    [Resource(Folder + "PanelShadow")]
    private static void PanelShadow(SceneObject root)
    {
        root.LocalPosition = new(0, 0, 5);
        // Negative borders let the shadow reach 16 beyond its parent on each side, where a
        // positive one, such as Margin, draws a part in.
        root.AddShape("shadow", "shadow", "ShadowColor", shadow => (shadow.BorderMin, shadow.BorderMax) = (new(-16), new(-16)));
        root.Add<Control>(it => it.Anchor = [BOTH_SIDE, BOTH_SIDE]);
    }

    [Resource(Folder + "Header")]
    private static void Header(SceneObject root)
    {
        root.AddText("title", "", "SecondaryTextColor", "SectionSize",
            text => (text.BorderMin, text.BorderMax, text.Font) = (new(Margin, 0), new(Margin, 0), InterfaceFonts.Bold));
        root.Add<Control>(header => (header.Anchor, header.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, 20)));
    }

    [Resource(Folder + "ListItems/ListItemSimple")]
    private static void Row(SceneObject root)
    {
        root.AddFilling<Control>("normal");
        root.AddFilling<Sprite>("pressed", look =>
        {
            look.ShowPlain();
            look.ColorTag = "ButtonPressedColor";
        });
        var cell = root.AddFilling<Control>("cell");
        // Added after the cell, which it needs as its container. The texts lie in the cell and
        // start empty, while the separator hangs on the root, outside the cell.
        root.Add<ListItem>(row =>
        {
            (row.Anchor, row.DesignSize, row.MouseControl, row.CellContainer) = ([BOTH_SIDE, MAX_SIDE], new(0, 48), true, cell);
            row.TitleText = cell.SceneObject.AddText("title", "");
            row.CommentText = cell.SceneObject.AddText("comment", "", "SecondaryTextColor", "CaptionSize");
            row.SeparatorBottom = root.AddLine("bottom");
            (row.DefaultBorder, row.LeftControlSpace, row.RightControlSpace) = (Margin, 12, 12);
        });
    }

    [Resource(Folder + "ListItems/ListItemDetails")]
    private static void Details(SceneObject root)
    {
        // ToArray makes both marks at once; left lazy, they would only come into being while
        // ListItemDetails is being set up. Of the two only "selectable" takes the mouse.
        var marks = new[] { "group", "selectable" }.Select(name =>
        {
            var mark = new SceneObject(name, root);
            mark.AddIcon("normal", "chevron-right", "SecondaryTextColor");
            mark.AddIcon("pressed", "chevron-right", "AccentPressedColor");
            return (Control)mark.Add<Button>(button => (button.Anchor, button.DesignSize, button.MouseControl) =
                ([MAX_SIDE, CENTER], new(40), name == "selectable"));
        }).ToArray();
        // The place in the array counts: 0 is no control, 1 the group mark, 2 the selectable one.
        root.Add<ListItemDetails>(details => (details.Anchor, details.DetailsControls) = ([MAX_SIDE, CENTER], [null, .. marks]));
    }

    [Resource(Folder + "Search/Icon")]
    private static void Icon(SceneObject root) => root.Add<Sprite>(icon =>
        (icon.Anchor, icon.DesignSize, icon.ColorTag) = ([MIN_SIDE, CENTER], new(32), "PictureColor"));

    [Resource(Folder + "Search/SearchView")]
    private static void View(SceneObject root)
    {
        // The width of 320 matters although the bar is stretched, as SearchView divides it among
        // the check boxes.
        var tabs = new SceneObject("TabBar", root).Add<TabControl>(bar => (bar.Anchor, bar.DesignSize) = ([BOTH_SIDE, MIN_SIDE], new(320, TabHeight)));
        var (current, next) = (AddPage(root, "Current", tabs), AddPage(root, "Next", tabs));
        // Lies right under the edit bar, from 56 to 96 off that edge. SortView shows no buttons
        // unless all three templates are there, so one template serves for each place.
        var sort = new SceneObject("Sorting", root).Add<SortView>(bar =>
        {
            (bar.Anchor, bar.DesignSize, bar.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(320, TabHeight), new(0, BarHeight));
            bar.SortButtonLeftTemplate = bar.SortButtonCenterTemplate = bar.SortButtonRightTemplate = Resources.Load<Template>(Folder + "CheckBox");
        });
        // Comes last, as it refers to everything made above. No clipping panels, field or safe
        // zone are set, so PlaceList counts them as 0: the list's inset is 40 with the orders
        // shown and 0 without, and the check boxes become children of the bar itself.
        root.Add<SearchView>(view =>
        {
            view.Anchor = [BOTH_SIDE, BOTH_SIDE];
            view.CurrentView = current;
            view.NextTab = next;
            view.TabBar = tabs;
            view.SortView = sort;
            view.SearchList = current.List;
        });
    }

    /// <summary>
    /// Makes one of the two interchangeable pages. Both get the same tab bar, but each has its own
    /// title, field and list, so that one can slide out while the other comes in.
    /// </summary>
    private static SearchTabView AddPage(SceneObject root, string name, Control tabs)
    {
        var home = new SceneObject(name, root);
        // The template has to exist: a null here throws at once, as it does for the text field.
        var navigation = Resources.Load<Template>(Folder + "TitleBar")!.Create(home);
        navigation.Name = "NavigationBar";
        var edit = new SceneObject("EditBar", home).Add<Control>(bar => (bar.Anchor, bar.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, BarHeight)));
        var field = Resources.Load<Template>(Folder + "TextField")!.Create(edit.SceneObject);
        field.Name = "EditField";
        var text = field.Get<EditText>()!;
        (text.Anchor, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, CENTER], new(Margin, 0), new(Margin, 0));
        // The border of 56 keeps the rows clear of the edit bar.
        var list = home.AddFilling<SearchList>("List", it =>
        {
            (it.BorderMax, it.FloatingHeader) = (new(0, BarHeight), false);
            (it.ItemTemplate, it.HeaderTemplate, it.GroupTemplate, it.IconTemplate) = (Resources.Load<Template>(Folder + "ListItems/ListItemSimple"),
                Resources.Load<Template>(Folder + "Header"), Resources.Load<Template>(Folder + "ListItems/ListItemDetails"),
                Resources.Load<Template>(Folder + "Search/Icon"));
        });
        return home.Add<SearchTabView>(view =>
        {
            view.Anchor = [BOTH_SIDE, BOTH_SIDE];
            view.EditBar = edit;
            view.EditText = text;
            view.NavigationBar = navigation.Get<Control>();
            view.SearchList = list;
            view.TabBar = tabs;
        });
    }
}
