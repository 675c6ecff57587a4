/*
 * Builds in code the templates for the list of passes, which are then loaded by name. Headers and
 * rows, wide and narrow, take their columns from the same two arrays through AddText, so each
 * title stands over its figures. AddRow also wires the texts and dashes into PassesInfoItem, and
 * PassesView places title, comment, bell, tabs and list below each other. A name in a Resource
 * attribute must match the one given to Load.
 */
using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The list of passes: its rows and headers in two widths, and the panel that holds it.</summary>
internal static class PassesTemplates
{
    /// <summary>
    /// The heights also reach the list, which reads DesignSize.Y of the header and row templates to
    /// reserve space.
    /// </summary>
    private const float Side = 12, HeaderHeight = 30, RowHeight = 48, DashSize = 10;

    // Shares of the row's width at which the columns begin: day, rise, highest, set, magnitude, altitude.
    private static readonly float[] _wide = [0.02f, 0.25f, 0.408f, 0.566f, 0.724f, 0.849f], _narrow = [0.03f, 0.03f, 0.245f, 0.475f, 0.705f, 0.832f];
    /// <summary>
    /// Shares of the width as well. Gap stays free at the end of a column; the wide day column
    /// keeps DayGap instead, so its text gets 0.25 - 0.02 - 0.018 = 0.212.
    /// </summary>
    private const float LastEnd = 0.99f, Gap = 0.01f, DayGap = 0.018f;
    /// <summary>
    /// From this column on, magnitude and altitude, texts are set to the right.
    /// </summary>
    private const int FirstFigure = 4;

    [Resource("Templates/Rows/PassesList")]
    private static void PassesList(SceneObject root) => root.Add<PassesList>(list =>
    {
        (list.Anchor, list.FloatingHeader, list.CutsRowsAtHeader) = ([BOTH_SIDE, BOTH_SIDE], true, true);
        (list.HeaderFullTemplate, list.HeaderCompactTemplate) = (Load("PassesHeader"), Load("PassesHeaderNarrow"));
        (list.ItemFullTemplate, list.ItemCompactTemplate) = (Load("Pass"), Load("PassNarrow"));
        // One look for all rows; the list itself gives the last one its lower border.
        list.BackgroundTemplate = list.BottomBackgroundTemplate = Load("FigureGround");
        list.MessageText = root.AddText("message", "", "SecondaryTextColor", before: text =>
        {
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 80), new(Side, 0), new(Side, 20));
            text.Multiline = true;
        });
        // Hidden until the list has a reason to show: ShowMessage switches it on and off.
        list.MessageText.SceneObject.Active = false;
    });

    [Resource("Templates/Rows/PassesHeader")]
    private static void Header(SceneObject root) => AddHeader(root, _wide, "PASSES_DAY");

    /// <summary>
    /// No title for the day, which has a line of its own in the narrow row. The other columns keep
    /// their numbers.
    /// </summary>
    [Resource("Templates/Rows/PassesHeaderNarrow")]
    private static void HeaderNarrow(SceneObject root) => AddHeader(root, _narrow, null);

    [Resource("Templates/Rows/Pass")]
    private static void Pass(SceneObject root) => AddRow(root, _wide, isNarrow: false);

    [Resource("Templates/Rows/PassNarrow")]
    private static void PassNarrow(SceneObject root) => AddRow(root, _narrow, isNarrow: true);

    /// <summary>
    /// One panel under two names. Only the list's own parts lie under Templates/Rows, where Load
    /// looks.
    /// </summary>
    [Resource("Templates/Panels/PassesView")]
    [Resource("Templates/Interface/Menu/PassesView")]
    private static void PassesView(SceneObject root)
    {
        const float TitleHeight = 52, CommentHeight = 24, TabHeight = 36, Margin = 20;
        var time = root.Add<Sky.TimeProvider>();
        root.Add<PassesView>(panel =>
        {
            (panel.Anchor, panel.TimeProvider) = ([BOTH_SIDE, BOTH_SIDE], time);
            var column = root.AddColumnBelowTabs();
            panel.Title = column.AddText("title", "", "TextColor", "TitleSize", title =>
            {
                title.Font = InterfaceFonts.Bold;
                title.Anchor = [BOTH_SIDE, MAX_SIDE];
                title.DesignSize = new(0, TitleHeight);
                title.BorderMin = new(Margin, 0);
                // Keeps the title clear of the bell, which takes 12 + 40 = 52 points from that
                // side.
                title.BorderMax = new(64, 0);
            });
            // Begins at 52 - 8 = 44, within the last 8 points of the title's box, and ends at 68.
            panel.Comment = column.AddText("comment", "", "SecondaryTextColor", "TextSize", text =>
                (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) =
                    ([BOTH_SIDE, MAX_SIDE], new(0, CommentHeight), new(Margin, 0), new(Margin, TitleHeight - 8)));
            var bell = new SceneObject("reminder", column);
            foreach (var (look, color) in new[] { ("normal", "IconColor"), ("pressed", "AccentPressedColor") })
                bell.AddFilling<Control>(look).SceneObject.AddIcon("icon", "bell", color);
            // 40 high and 6 from the top, so centred in the title's 52.
            panel.ReminderButton = bell.Add<Button>(button =>
                (button.Anchor, button.DesignSize, button.BorderMax, button.MouseControl) = ([MAX_SIDE, MAX_SIDE], new(40), new(Side, 6), true));
            // 52 + 24 + 4 = 80 for the tabs; the room for the list then begins at 80 + 36 + 12 =
            // 128. A change of one height moves all that lies below it.
            var top = TitleHeight + CommentHeight + 4;
            panel.TabControl = column.AddTabs("tabs", tabs => (tabs.BorderMin, tabs.BorderMax) = (new(Margin, 0), new(Margin, top)));
            var room = column.AddFilling<Control>("room", it => (it.BorderMin, it.BorderMax) = (new(Margin, 0), new(Margin, top + TabHeight + Side)));
            // Created inside the room, which it fills, so the list picks wide or narrow rows by
            // the room's width, 40 points less than the column's.
            panel.PassesList = Load("PassesList").Create(room.SceneObject).Get<PassesList>();
        });
    }

    private static void AddHeader(SceneObject root, float[] columns, string? day)
    {
        // The place in this array is the column's number, so a missing title is null and not left
        // out.
        string?[] titles = [day, "PASSES_BEGIN", "PASSES_HIGHEST_SHORT", "PASSES_END", "VISUAL_MAGNITUDE_SHORT_TAG_NAME*infotags", "PASSES_ALTITUDE"];
        for (var i = 0; i < titles.Length; i++)
            if (titles[i] is { } title)
                AddText<SpriteText>(root, columns, i, text =>
                {
                    (text.Text, text.ColorTag, text.CharacterSizeTag) = ($"%%{title}%%", "SecondaryTextColor", "CaptionSize");

                    // The next title is short, and stands at the other end of its column.
                    if (i == FirstFigure - 1)
                        text.DesignSize += new Vector2(0.03f, 0);
                });
        root.LocalPosition = new(0, 0, -10);
        TextRow.Join(root.Add<Control>(header =>
            (header.Anchor, header.DesignSize, header.InitialSize) = ([BOTH_SIDE, MAX_SIDE], new(0, HeaderHeight), new(1, HeaderHeight))));
    }

    /// <summary>
    /// Both forms must be RowHeight high: the list's GetItemSpace asks only the full template. The
    /// narrow one splits it into two lines of 24, the day above and the five others below.
    /// </summary>
    private static void AddRow(SceneObject root, float[] columns, bool isNarrow)
    {
        var day = AddText<SpriteText>(root, columns, 0, text => text.Font = InterfaceFonts.Bold);
        // Day and rise begin at the same share in narrow rows, so AddText would make the day 0.03
        // - 0.03 - 0.01 = -0.01 wide; it gets a width of its own here.
        if (isNarrow)
            (day.Anchor, day.DesignSize) = ([RATIO, MAX_SIDE], new(LastEnd, RowHeight / 2));
        else
            // One with its year may fill the column, and takes a second line where that is narrow.
            (day.Multiline, day.DesignSize) = (true, day.DesignSize - new Vector2(DayGap - Gap, 0));
        var (begin, highest, end) = (AddTime(1), AddTime(2), AddTime(3));
        var (magnitude, altitude) = (AddValue(4), AddValue(5));
        root.Add<PassesInfoItem>(row =>
        {
            (row.Anchor, row.DesignSize, row.InitialSize) = ([BOTH_SIDE, MAX_SIDE], new(0, RowHeight), new(1, RowHeight));
            (row.DateText, row.MagText, row.AltitudeText) = (day, magnitude, altitude);
            ((row.BeginText, row.BeginDash), (row.MaxText, row.MaxDash), (row.EndText, row.EndDash)) = (begin, highest, end);
        });

        SpriteText AddValue(int column) => Lower(AddText<SpriteText>(root, columns, column, text => text.ColorTag = "TextColor"));

        (SpriteText, Control) AddTime(int column)
        {
            // Both types are needed: PassesInfoItem ties taps only to an IndexedHrefText, and
            // colours links only through a HrefAnalyzer. Rich text is on because the times arrive
            // as links.
            var text = Lower(AddText<IndexedHrefText>(root, columns, column, it =>
            {
                it.RichText = true;
                it.SceneObject.Add<HrefAnalyzer>();
            }));
            // A child of the text, so it goes along to the lower line of a narrow row, and stands
            // at the left where the time would begin.
            var dash = new SceneObject("dash", text.SceneObject).Add<Sprite>(line =>
            {
                line.ShowPlain();
                (line.Anchor, line.DesignSize, line.ColorTag) = ([MIN_SIDE, CENTER], new(DashSize, 1), "SecondaryTextColor");
            });
            // Off until SetText meets a null time.
            dash.SceneObject.Active = false;
            return (text, dash);
        }

        // Changes only the vertical half of anchor and size, so the column keeps its place and
        // width. In wide rows the text stays as it is.
        T Lower<T>(T text) where T : SpriteText
        {
            if (isNarrow)
                (text.Anchor, text.DesignSize) = ([RATIO, MIN_SIDE], new(text.DesignSize.X, RowHeight / 2));
            return text;
        }
    }

    /// <summary>
    /// The name matters: the list's CreateHeader finds column1 and column3 by it to give them other
    /// titles for satellites.
    /// </summary>
    private static T AddText<T>(SceneObject root, float[] columns, int column, Action<T> before) where T : SpriteText, new() =>
        new SceneObject("column" + column, root).Add<T>(text =>
    {
        // A column ends where the next begins, the last at LastEnd. In wide rows column 1 gets
        // 0.408 - 0.25 - 0.01 = 0.148, and column 5 gets 0.99 - 0.849 - 0.01 = 0.131.
        var end = column + 1 < columns.Length ? columns[column + 1] : LastEnd;
        (text.Font, text.ColorTag, text.CharacterSizeTag, text.MinCharacterSize) = (InterfaceFonts.Regular, "TextColor", "TextSize", 11);
        (text.Anchor, text.BorderMin, text.DesignSize) = ([RATIO, BOTH_SIDE], new(columns[column], 0), new(end - columns[column] - Gap, 0));

        // Figures end below each other.
        text.HorizontalAlignment = column >= FirstFigure ? HorizontalAlignment.Right : HorizontalAlignment.Left;
        // Last, so a caller can replace the defaults above or add to the size worked out, as the
        // header does for the title before the figures.
        before(text);
    });

    private static Template Load(string name) => Resources.Load<Template>("Templates/Rows/" + name)!;
}
