/*
 * Builds the templates that menu rows, section headers, title bars and their accessories are made
 * from, each under the path in its Resource attribute. Most rows go through AddMenuRow, which
 * creates the common parts, sets shared defaults and then lets the caller change them. AddReading
 * and AddChoices are variants of it for long texts and for nested lists. Some templates load
 * others by path while they are built, so renaming a path means changing its users too.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Rows of menus and what stands in them.</summary>
public static class MenuTemplates
{
    /// <summary>
    /// The common inset of rows, section headers and the title bar's right end; the sums for the
    /// language value and the rating row build on it as well.
    /// </summary>
    public const float Side = 20;
    /// <summary>
    /// The height a row begins with; the rating and empty rows set their own.
    /// </summary>
    private const float RowHeight = 54;
    /// <summary>
    /// Must stay equal to MenuBuilder.InterfaceTemplates plus a slash, or the builder won't find
    /// these templates.
    /// </summary>
    private const string Folder = "Templates/Interface/";
    private const string Rows = Folder + "ListItems/Menu/";

    /// <summary>Builds a row; its texts, accessories and lines stand where those of all menus do.</summary>
    /// <param name="before">Comes last, with all parts set.</param>
    public static T AddMenuRow<T>(this SceneObject root, Action<T>? before = null) where T : ListItem, new()
    {
        root.AddFilling<Control>("normal");
        root.AddFilling<Sprite>("pressed", look =>
        {
            look.ShowPlain();
            look.ColorTag = "ButtonPressedColor";
        });
        // Holds title and comment; the description has a container of its own beside it, anchored
        // to the bottom.
        var cell = root.AddFilling<Control>("cell");
        var description = new SceneObject("description", root).Add<Control>(control => control.Anchor = [BOTH_SIDE, MIN_SIDE]);
        // Added after the containers, because the row takes references to them.
        return root.Add<T>(row =>
        {
            (row.Anchor, row.DesignSize, row.MouseControl) = ([BOTH_SIDE, MAX_SIDE], new(0, RowHeight), true);
            (row.CellContainer, row.DescriptionContainer) = (cell, description);
            row.TitleText = cell.SceneObject.AddText("Text", "", before: text => text.MinCharacterSize = 13);
            row.CommentText = cell.SceneObject.AddText("Comment", "", "SecondaryTextColor", "CaptionSize");
            row.DescriptionText = description.SceneObject.AddText("Description", "", "SecondaryTextColor", "CaptionSize");
            (row.SeparatorTop, row.SeparatorBottom) = (root.AddLine("top", MAX_SIDE), root.AddLine("bottom"));
            // Texts and lines start switched off, since a fresh row has no comment or description
            // and its separators aren't decided yet; MenuRow switches the lines by their state.
            row.SeparatorTop.SceneObject.Active = row.SeparatorBottom.SceneObject.Active =
                row.CommentText.SceneObject.Active = row.DescriptionText.SceneObject.Active = false;
            (row.DefaultBorder, row.LeftControlSpace, row.RightControlSpace) = (Side, 16, 12);
            (row.FloatingItemHeight, row.MinCellHeight) = (true, true);
            (row.SpaceBeforeTitle, row.SpaceAfterTitle, row.SpaceAfterComment, row.SpaceAfterDescription) = (8, 1, 8, 10);
            // Runs after the defaults, so what the caller sets wins: the FAQ row turns the space
            // after the title from 1 into 4.
            before?.Invoke(row);
        });
    }

    [Resource(Rows + "ListItemSimple")]
    private static void Simple(SceneObject root) => root.AddMenuRow<MenuRow>();

    /// <summary>
    /// The same row as ListItemSimple under its own path: a change in AddMenuRow reaches both, a
    /// change here only this one.
    /// </summary>
    [Resource(Rows + "ListItemLocation")]
    private static void Location(SceneObject root) => root.AddMenuRow<MenuRow>();

    [Resource(Rows + "ListItemApp")]
    private static void App(SceneObject root) => root.AddMenuRow<MenuRow>();

    [Resource(Rows + "ListItemReminder")]
    private static void Reminder(SceneObject root) => root.AddMenuRow<MenuRow>();

    /// <summary>
    /// The value ends 56 from the right edge: Side 20, then 24, as wide as ChildButton, then 12,
    /// the same as RightControlSpace. Changing one of these means changing this sum.
    /// </summary>
    [Resource(Rows + "ListItemLanguage")]
    private static void Language(SceneObject root) => root.AddMenuRow<MenuRow>(row => row.CellContainer!.SceneObject.AddText("Value", "", "SecondaryTextColor",
        before: text => (text.HorizontalAlignment, text.BorderMax) = (HorizontalAlignment.Right, new(Side + 24 + 12, 0))));

    [Resource(Rows + "ListItemText")]
    private static void Text(SceneObject root) => root.AddMenuRow<MenuRow>();

    [Resource(Rows + "ListItemSwitcherOn")]
    private static void SwitcherOn(SceneObject root) => root.AddMenuRow<MenuRow>();

    /// <summary>
    /// Differs from the row for the on state only in the colour of its title.
    /// </summary>
    [Resource(Rows + "ListItemSwitcherOff")]
    private static void SwitcherOff(SceneObject root) => root.AddMenuRow<MenuRow>(row => row.TitleText!.ColorTag = "DisabledColor");

    /// <summary>As high as its text, whose links have their own colour.</summary>
    [Resource(Rows + "ListItemLink")]
    private static void Link(SceneObject root) => AddReading(root);

    [Resource(Rows + "ListItemHowTo")]
    private static void HowTo(SceneObject root) => AddReading(root);

    /// <summary>
    /// Laid out like the other reading rows, but in the smaller caption size.
    /// </summary>
    [Resource(Rows + "ListItemCopyright")]
    private static void Copyright(SceneObject root) => AddReading(root, "CaptionSize");

    /// <summary>The answer stands below its question.</summary>
    [Resource(Rows + "ListItemFAQ")]
    private static void FAQ(SceneObject root) => root.AddMenuRow<MenuRow>(row =>
        (row.CommentText!.CharacterSizeTag, row.SpaceAfterTitle, row.SpaceAfterComment, row.SpaceBeforeTitle) = ("TextSize", 4, 12, 12));

    /// <summary>
    /// A bare ListItem without title, lines or containers, so code that handles rows must expect
    /// those parts to be null.
    /// </summary>
    [Resource(Rows + "ListItemEmpty")]
    private static void Empty(SceneObject root) => root.Add<ListItem>(row => (row.Anchor, row.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, 10)));

    /// <summary>
    /// Used by AddChoices as the row template of nested lists, which loads it by this path.
    /// </summary>
    [Resource(Rows + "Choice")]
    private static void Choice(SceneObject root) => root.AddMenuRow<MenuRow>();

    /// <summary>Title above, stars and button below.</summary>
    [Resource(Rows + "ListItemRate")]
    private static void Rate(SceneObject root) => root.AddMenuRow<MenuRow>(row =>
    {
        (row.IgnoreVerticalLayout, row.FloatingItemHeight, row.DesignSize) = (true, false, new(0, 80));
        (row.TitleText!.Anchor, row.TitleText.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, 40));
        // The row's 80 are split into 40 for the title at the top and 40 for the stars at the
        // bottom. This works because the floating height is switched off above.
        var stars = new SceneObject("Stars", row.SceneObject)
            .Add<Control>(area => (area.Anchor, area.DesignSize, area.BorderMin) = ([MIN_SIDE, MIN_SIDE], new(200, 40), new(Side - 8, 0)));
        // Five boxes of 40 fill the area of 200 exactly, beginning at 0, 40, 80, 120 and 160;
        // another star needs a wider area.
        for (var i = 0; i < 5; i++)
        {
            var star = new SceneObject($"star{i}", stars.SceneObject);
            star.AddFilling<Control>("off").SceneObject.AddIcon("icon", "star", "SecondaryTextColor");
            star.AddFilling<Control>("on").SceneObject.AddIcon("icon", "star-on", "AccentColor");
            star.Add<CheckBox>(box => (box.Anchor, box.DesignSize, box.BorderMin) = ([MIN_SIDE, CENTER], new(40), new(i * 40, 0)));
        }

        // Needs the QuietButton template to exist with a Button on it; without either, building
        // this row throws.
        var submit = Resources.Load<Template>(Folder + "QuietButton")!.Create(row.SceneObject);
        submit.Name = "ButtonSubmit";
        var button = submit.Get<Button>()!;

        // Nearer to the edge than what ends other rows: so it leaves the last star free in a narrow one.
        (button.Anchor, button.BorderMin, button.BorderMax) = ([MAX_SIDE, MIN_SIDE], new(0, 4), new(Side - 12, 0));
        button.SetTitle("%%COMMON_OK*common%%");
    });

    /// <summary>
    /// A controller whose GetMenuSectionHeaderPath returns "SectionHeader" gets this one.
    /// </summary>
    [Resource(Folder + "SectionHeader")]
    private static void SectionHeader(SceneObject root)
    {
        // Inset by Side like the rows, so that headers line up with the titles below them.
        root.AddText("title", "", "SecondaryTextColor", "SectionSize",
            text => (text.BorderMin, text.BorderMax, text.Font) = (new(Side, 0), new(Side, 0), InterfaceFonts.Bold));
        root.Add<Control>(header => (header.Anchor, header.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, 30)));
    }

    /// <summary>Title and way back of a page.</summary>
    [Resource(Folder + "TitleBar")]
    private static void TitleBar(SceneObject root)
    {
        // Takes up 8 to 48 from the left edge; the title begins at 56, which leaves a gap of 8.
        var back = new SceneObject("BackButton", root);
        back.AddIcon("normal", "back");
        back.AddIcon("pressed", "back", "AccentColor");
        back.Add<Button>(button => (button.Anchor, button.DesignSize, button.BorderMin, button.MouseControl) = ([MIN_SIDE, CENTER], new(40), new(8, 0), true));
        root.AddText("Title", "", sizeTag: "TitleSize", before: text =>
            (text.Font, text.BorderMin, text.BorderMax, text.MinCharacterSize) = (InterfaceFonts.Bold, new(56, 0), new(Side, 0), 16));
        root.Add<Control>(bar => (bar.Anchor, bar.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, 52)));
    }

    /// <summary>Room for a row's icon.</summary>
    [Resource(Folder + "Menu/Icons/Icon")]
    private static void Icon(SceneObject root) => root.Add<Control>(icon => (icon.Anchor, icon.DesignSize) = ([MIN_SIDE, CENTER], new(24)));

    /// <summary>
    /// As wide as ChildButton and anchored to the same side, so either takes the same room at the
    /// end of a row.
    /// </summary>
    [Resource(Folder + "Menu/Icons/CheckMark")]
    private static void CheckMark(SceneObject root) => root.Add<Sprite>(mark =>
    {
        mark.ShowIcon("check");
        (mark.Anchor, mark.DesignSize, mark.ColorTag, mark.RoundPixel) = ([MAX_SIDE, CENTER], new(24), "AccentColor", true);
    });

    /// <summary>Leads on to another page.</summary>
    [Resource(Folder + "Buttons/ChildButton")]
    private static void ChildButton(SceneObject root)
    {
        root.AddIcon("normal", "chevron-right", "SecondaryTextColor");
        root.AddIcon("pressed", "chevron-right", "AccentColor");
        // Higher than wide, which gives a larger area to press without taking room from the title.
        root.Add<Button>(button => (button.Anchor, button.DesignSize, button.MouseControl) = ([MAX_SIDE, CENTER], new(24, 40), true));
    }

    /// <summary>
    /// MenuBuilder.Create comes here when it is asked for "Switcher" with isEnabled false, because
    /// it adds "Disabled" to the path.
    /// </summary>
    [Resource(Folder + "SwitcherDisabled")]
    private static void SwitcherDisabled(SceneObject root)
    {
        // Reuses the normal switcher at half opacity, so changes to its look carry over; it must
        // exist and have a Switcher on it.
        Resources.Load<Template>(Folder + "Switcher")!.Create(root).Get<Switcher>()!.Alpha = 0.5f;
        root.Add<Control>(home => home.DesignSize = new(52, 40));
    }

    /// <summary>
    /// Sets only the look and place of the count; the text itself has to come from whoever creates
    /// it.
    /// </summary>
    [Resource(Folder + "NewsFeed/MenuItemCounter")]
    private static void MenuItemCounter(SceneObject root) => root.Add<SpriteText>(text =>
    {
        text.Font = InterfaceFonts.Bold;
        text.Anchor = [MAX_SIDE, CENTER];
        text.IsSimple = true;
        text.ColorTag = "AccentColor";
        text.CharacterSizeTag = "TextSize";
    });

    /// <summary>A row that holds choices, one below the other.</summary>
    public static void AddChoices<T>(SceneObject root) where T : NestedList, new() => root.AddMenuRow<ListItemNested>(row =>
    {
        // The choices have lines of their own.
        (row.SeparatorTop, row.SeparatorBottom, row.MouseControl) = (null, null, false);
        // The list fills the row's cell and makes its entries from the Choice template above.
        row.NestedList = row.CellContainer!.SceneObject.AddFilling<T>("List", list => list.RowTemplate = Resources.Load<Template>(Rows + "Choice"));
    });

    /// <summary>
    /// For rows that are read rather than pressed: rich text is on, the minimum character size of
    /// 13 is lifted, and without a minimum cell height the floating height can follow the text.
    /// </summary>
    private static void AddReading(SceneObject root, string size = "TextSize") => root.AddMenuRow<MenuRow>(row =>
    {
        (row.TitleText!.RichText, row.TitleText.MinCharacterSize, row.TitleText.CharacterSizeTag) = (true, 0, size);
        (row.MinCellHeight, row.SpaceBeforeTitle) = (false, 10);
    });
}
