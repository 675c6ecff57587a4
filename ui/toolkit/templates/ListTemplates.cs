/*
 * Builds the templates for the rows of a list, the row that loads more, and the headers. Both
 * kinds of row take their looks from AddLooks and their contents from AddRow, which creates the
 * child controls and hands them to the ListItem through its properties. The generic parameter of
 * AddRow chooses the kind of ListItem, and its callback sets what only that kind has.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Rows and headers of lists.</summary>
internal static class ListTemplates
{
    /// <summary>
    /// Used by rows and headers alike, which keeps the header's text in line with the rows under
    /// it.
    /// </summary>
    private const float Margin = 12;

    /// <summary>As high as its texts need.</summary>
    [Resource("Templates/Interface/ListRow")]
    private static void ListRow(SceneObject root)
    {
        AddLooks(root);
        AddRow<ListItem>(root);
    }

    /// <summary>Fetches more rows.</summary>
    [Resource("Templates/Interface/LoadMoreRow")]
    private static void LoadMoreRow(SceneObject root)
    {
        AddLooks(root);
        // Holds the icon and the wheel in one place of 24 by 24, at the left edge and centred in
        // height, so that one can take the place of the other.
        var picture = new SceneObject("picture", root).Add<Control>(control => (control.Anchor, control.DesignSize) = ([MIN_SIDE, CENTER], new(24, 24)));
        var icon = picture.SceneObject.AddIcon("icon", "more", "AccentColor");
        var wheel = new SceneObject("wheel", picture.SceneObject).Add<SimpleWaitWheel>(control =>
        {
            control.ShowIcon("wait");
            (control.DesignSize, control.ColorTag) = (new(24, 24), "AccentColor");
        });
        // The row starts with the icon showing and the wheel hidden. Both are handed to the
        // LoadMoreListItem below, as it can't switch them without these references.
        wheel.SceneObject.Active = false;
        AddRow<LoadMoreListItem>(root, row => (row.PictureControl, row.Icon, row.Wheel) = (picture, icon, wheel));
    }

    /// <summary>Stands in front of the rows that pass under it.</summary>
    [Resource("Templates/Interface/ListHeader")]
    private static void ListHeader(SceneObject root)
    {
        root.AddFilling<Sprite>("background", background =>
        {
            background.ShowPlain();
            background.ColorTag = "HeaderColor";
        });
        root.AddText("title", "", "SecondaryTextColor", "SectionSize",
            text => (text.BorderMin, text.BorderMax, text.Font) = (new(Margin, 0), new(Margin, 0), InterfaceFonts.Bold));
        // A negative Z is nearer to the viewer: AddFloatingSurface puts its shapes behind
        // everything else with a positive one.
        root.LocalPosition = new(0, 0, -10);
        // The width is 0 because the anchor stretches the header across its parent; only the
        // height of 28 counts.
        root.Add<Control>(header => (header.Anchor, header.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, 28)));
    }

    /// <summary>
    /// "normal" is a bare control without picture or colour, so the ground behind the list shows
    /// through; only "pressed" paints the row.
    /// </summary>
    private static void AddLooks(SceneObject root)
    {
        root.AddFilling<Control>("normal");
        root.AddFilling<Sprite>("pressed", look =>
        {
            look.ShowPlain();
            look.ColorTag = "ButtonPressedColor";
        });
    }

    /// <summary>
    /// The title and the comment share the container "cell", while the description has one of its
    /// own. All the parts are created here and assigned to the row, so a part added later needs a
    /// property of ListItem as well.
    /// </summary>
    private static void AddRow<T>(SceneObject root, Action<T>? before = null) where T : ListItem, new()
    {
        var cell = root.AddFilling<Control>("cell");
        var description = root.AddFilling<Control>("description");
        root.Add<T>(row =>
        {
            (row.Anchor, row.DesignSize, row.MouseControl) = ([BOTH_SIDE, MAX_SIDE], new(0, 50), true);
            (row.CellContainer, row.DescriptionContainer) = (cell, description);
            row.TitleText = cell.SceneObject.AddText("title", "");
            row.CommentText = cell.SceneObject.AddText("comment", "", "SecondaryTextColor", "CaptionSize");
            row.DescriptionText = description.SceneObject.AddText("description", "", "SecondaryTextColor", "CaptionSize");
            (row.SeparatorTop, row.SeparatorBottom) = (root.AddLine("top", MAX_SIDE), root.AddLine("bottom"));
            // A fresh row shows only its title and its lower line. The upper line, the comment and
            // the description exist but stay hidden until they are made active.
            row.SeparatorTop.SceneObject.Active = row.CommentText.SceneObject.Active = row.DescriptionText.SceneObject.Active = false;
            (row.DefaultBorder, row.LeftControlSpace, row.RightControlSpace, row.FloatingItemHeight) = (Margin, Margin, Margin, true);
            (row.SpaceBeforeTitle, row.SpaceAfterTitle, row.SpaceAfterComment) = (10, 2, 10);
            (row.SpaceBeforeDescription, row.SpaceAfterDescription) = (0, 12);
            // Comes last, so a caller can replace any of the defaults set above.
            before?.Invoke(row);
        });
    }
}
