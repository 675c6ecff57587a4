/*
 * Builds in code the object trees of the object card and the event card, and of the parts they are
 * made of: a figure, the list of passes, its header and its row. A method marked with Resource is
 * known by its path, and others get its tree through Resources.Load and Create with the same path:
 * ObjectCard loads "Passes", which in turn refers to "PassesHeader" and "Pass". The builders only
 * make parts and hand them to the fields of the card or control; texts and data come later, from
 * those classes. Several parts start inactive and stay out of sight until something turns them on.
 * Header and rows both go through AddColumn, which keeps their columns in line.
 */
using static Ostrel.AnchorRule;
using static Ostrel.NoctovaPro.CardTemplates;

namespace Ostrel.NoctovaPro;

/// <summary>The cards of objects and events, and what they hold.</summary>
internal static class InfoCardTemplates
{
    /// <summary>
    /// Serves both the Resource attributes and the loads in this class, but ObjectInfoUnitControl
    /// and InfoEventListSharing write the same folder out in full, so a change here has to be made
    /// there too.
    /// </summary>
    private const string Folder = "Templates/Sharing/";
    private const float PassHeight = 64, DashSize = 20;

    // Shares of the row's width at which the columns begin: day, rise, highest, set, altitude.
    private static readonly float[] _columns = [0.02f, 0.28f, 0.45f, 0.63f, 0.84f];
    /// <summary>
    /// Matched to _columns by index, so both need the same length and order: a title beyond the
    /// last column would make AddColumn read past the end of _columns. The day has no heading,
    /// hence the null.
    /// </summary>
    private static readonly string?[] _titles = [null, "PASSES_BEGIN", "PASSES_HIGHEST_SHORT", "PASSES_END", "PASSES_ALTITUDE"];

    [Resource(Folder + "SharingObjectInfoCard")]
    private static void ObjectCard(SceneObject root)
    {
        var clock = root.Add<Sky.TimeProvider>();
        root.AddInfoCard<SharingObjectInfoCard>("object", card =>
        {
            var content = card.Content.SceneObject;
            (card.TimeProvider, card.MaxEventCount, card.MinPassesCount, card.MaxPassesCount) = (clock, 4, 3, 9);
            card.Subtitle = AddLine(card.GlassControl.SceneObject, "subtitle", TextSize, LineHeight, "SecondaryTextColor");
            // The height of 200 is only a start: ObjectInfoCell.Init replaces it with the height
            // of the rows it lays out.
            card.ObjectInfo = new SceneObject("figures", content).Add<ObjectInfoCell>(it => (it.Anchor, it.DesignSize) = ([BOTH_SIDE, MIN_SIDE], new(0, 200)));
            // This template is made for a screen and measured in points, so it gets a ScreenBlock
            // below, which has the card draw it at double size.
            card.GraphContainer = Resources.Load<Template>("Templates/Rows/GraphContainer")!.Create(content).Get<GraphContainer>()!;
            card.GraphContainer.Anchor = [BOTH_SIDE, BOTH_SIDE];
            card.GraphContainer.SceneObject.Add<ScreenBlock>();

            card.PassesContainer = content.AddFilling<Control>("passes");
            card.PassesListHeader = AddListHeader(card.PassesContainer);
            card.PassesList = Resources.Load<Template>(Folder + "Passes")!.Create(card.PassesContainer.SceneObject).Get<PassesListSharing>()!;
            card.EventsContainer = content.AddFilling<Control>("events");
            card.EventsListHeader = AddListHeader(card.EventsContainer);
            // The header lies in the same container, so list and message both begin HeaderHeight
            // lower; they share that place, and the message starts inactive.
            card.EventList = card.EventsContainer.SceneObject.AddFilling<InfoEventListSharing>("list", list => list.BorderMax = new(0, HeaderHeight));
            card.EventMessageText = AddMessage(card.EventsContainer.SceneObject, HeaderHeight);
            // Inactive from the start, so that a block nobody fills leaves no empty frame on the
            // card.
            foreach (var part in new Control[] { card.ObjectInfo, card.GraphContainer, card.PassesContainer, card.EventsContainer })
                part.SceneObject.Active = false;
        });
    }

    [Resource(Folder + "SharingEventInfoCard")]
    private static void EventCard(SceneObject root) => root.AddInfoCard<SharingEventInfoCard>("event", card =>
    {
        var bar = card.TopBarControl.SceneObject;
        // Multiline is only a start here: SharingEventInfoCard.Arrange sets it anew, by whether
        // the text fits the width at the smallest size, 34.
        card.LocalTime = AddLine(bar, "here", FigureSize, 60, before: text =>
            (text.Font, text.Multiline, text.MinCharacterSize, text.ShouldResizeToFit) = (InterfaceFonts.Bold, true, 34, true));
        card.GlobalTime = AddLine(bar, "everywhere", TextSize, LineHeight, "SecondaryTextColor", text => text.ShouldResizeToFit = true);
        (card.ExpectedTimeTextHeight, card.TopBarIndent) = (130, 8);
        card.FiguresContainer = card.Content.SceneObject.AddFilling<EventFiguresControl>("figures", figures =>
            (figures.InfoCell1, figures.InfoCell2) = (AddObject(figures.SceneObject, 0), AddObject(figures.SceneObject, 1)));
        card.FiguresContainer.SceneObject.Active = false;
    });

    [Resource(Folder + "Figure")]
    private static void Figure(SceneObject root) => root.Add<ObjectInfoUnitControl>(unit =>
    {
        (unit.DesignSize, unit.Header) = (new(290, 92), AddLine(root, "name", CaptionSize, 36, "SecondaryTextColor"));
        // The value begins where the name ends: 36 for the name and 56 for the value make up the
        // 92 of the unit's height.
        unit.Value = AddLine(root, "value", FigureSize, 56, before: text => (text.Font, text.BorderMax) = (InterfaceFonts.Bold, new(0, 36)));
    });

    [Resource(Folder + "Passes")]
    private static void Passes(SceneObject root) => root.Add<PassesListSharing>(list =>
    {
        (list.Anchor, list.BorderMax, list.MinHeight) = ([BOTH_SIDE, MAX_SIDE], new(0, HeaderHeight), PassHeight);
        (list.HeaderFullTemplate, list.ItemFullTemplate) = (Resources.Load<Template>(Folder + "PassesHeader"), Resources.Load<Template>(Folder + "Pass"));
        list.BackgroundTemplate = list.BottomBackgroundTemplate = Resources.Load<Template>("Templates/Rows/FigureGround");
        (list.VisibleObjectColorTag, list.InvisibleObjectColorTag) = ("TextColor", "SharingPassesListInvisibleObjectColor");
        // The list itself already begins below the header, through its BorderMax, so its message
        // needs no further offset; the events' message, which lies directly in the container,
        // does.
        list.MessageText = AddMessage(root, 0);
    });

    [Resource(Folder + "PassesHeader")]
    private static void PassesHeader(SceneObject root)
    {
        // The index counts the untitled column too, so each heading gets the share of the width
        // that its texts have in the rows.
        for (var i = 0; i < _titles.Length; i++)
            if (_titles[i] is { } title)
                AddColumn(root, i, CaptionSize, "SecondaryTextColor").Text = $"%%{title}%%";
        TextRow.Join(root.Add<Control>(header =>
            (header.Anchor, header.DesignSize, header.InitialSize) = ([BOTH_SIDE, MAX_SIDE], new(0, HeaderHeight), new(1, HeaderHeight))));
    }

    [Resource(Folder + "Pass")]
    private static void Pass(SceneObject root)
    {
        // ToArray makes each column just once and at once; a lazy sequence would add new texts to
        // the row whenever it was read again.
        var texts = Enumerable.Range(0, _columns.Length).Select(column => AddColumn(root, column, TextSize, "TextColor")).ToArray();
        root.Add<PassesInfoItemSharing>(row =>
        {
            (row.Anchor, row.DesignSize, row.InitialSize) = ([BOTH_SIDE, MAX_SIDE], new(0, PassHeight), new(1, PassHeight));
            // The indexes follow the order of _columns, so a column that is moved or inserted
            // there has to be moved here as well, and in the dashes below.
            row.DateText = texts[0];
            row.BeginText = texts[1];
            row.MaxText = texts[2];
            row.EndText = texts[3];
            row.AltitudeText = texts[4];
            (row.BeginDash, row.MaxDash, row.EndDash, row.AltitudeDash) = (AddDash(texts[1]), AddDash(texts[2]), AddDash(texts[3]), AddDash(texts[4]));

            // Cards have no column for the magnitude.
            row.MagText = new SceneObject("magnitude", root).Add<SpriteText>(text => text.Font = InterfaceFonts.Regular);
        });
    }

    public static SpriteText AddListHeader(Control parent) => AddLine(parent.SceneObject, "header", CaptionSize, HeaderHeight, "SecondaryTextColor",
        text => (text.Font, text.HorizontalAlignment) = (InterfaceFonts.Bold, HorizontalAlignment.Left));

    /// <summary>
    /// Two lines high and inactive until there is something to say. The top is the room left for
    /// what stands above it in the same parent.
    /// </summary>
    public static SpriteText AddMessage(SceneObject parent, float top) => AddLine(parent, "message", TextSize, 2 * LineHeight, before: text =>
    {
        (text.Multiline, text.BorderMax, text.HorizontalAlignment) = (true, new(0, top), HorizontalAlignment.Left);
        text.SceneObject.Active = false;
    });

    /// <summary>
    /// Makes one text as wide as its column, for header and rows alike, with sizes given as shares
    /// of the parent's width.
    /// </summary>
    private static SpriteText AddColumn(SceneObject root, int column, string size, string color) => root.AddText("column" + column, "", color, size, text =>
    {
        // A column ends where the next begins, the last one at the right edge, and 0.01 is taken
        // off as a gap. Column 1 gets 0.45 - 0.28 - 0.01 = 0.16 of the width, the last 1 - 0.84 -
        // 0.01 = 0.15.
        var end = column + 1 < _columns.Length ? _columns[column + 1] : 1;
        (text.Anchor, text.BorderMin, text.DesignSize) = ([RATIO, BOTH_SIDE], new(_columns[column], 0), new(end - _columns[column] - 0.01f, 0));

        // "25 de ago. de 2027" stands in the first.
        text.MinCharacterSize = column == 0 ? 24 : 28;
    });

    /// <summary>
    /// The dash is a child of the text it stands in for, so it keeps to the left end of that
    /// column. Its colour here is a start: PassesInfoItemSharing gives it the colour of its row.
    /// </summary>
    private static Sprite AddDash(SpriteText text)
    {
        var dash = new SceneObject("dash", text.SceneObject).Add<Sprite>(line =>
        {
            line.ShowPlain();
            (line.Anchor, line.DesignSize, line.ColorTag) = ([MIN_SIDE, CENTER], new(DashSize, 2), "SecondaryTextColor");
        });
        dash.SceneObject.Active = false;
        return dash;
    }

    /// <summary>An object that takes part in an event: its name, three figures, and what is needed to see it.</summary>
    private static EventObjectInfoCell AddObject(SceneObject parent, int row) => new SceneObject("object" + row, parent).Add<EventObjectInfoCell>(cell =>
    {
        // Cells are stacked with 16 between them: the first begins at 0, the second at 190 + 16 =
        // 206.
        const float Height = 190, Icon = 24;
        var home = cell.SceneObject;
        (cell.Anchor, cell.DesignSize, cell.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, Height), new(0, row * (Height + 16)));
        cell.ObjectTitle = AddLine(home, "name", TextSize, LineHeight, before: text => text.Font = InterfaceFonts.Bold);
        (cell.Altitude, cell.Azimuth, cell.VisualMagnitude) = (AddFigure(MIN_SIDE), AddFigure(CENTER), AddFigure(MAX_SIDE));
        (cell.EyeIcon, cell.BinocularIcon, cell.TelescopeIcon) = (AddMark("eye"), AddMark("binoculars"), AddMark("telescope"));
        cell.SceneObject.Active = false;

        // The Figure template sets no anchor, as its place depends on the user: here it hangs at
        // the given side, just below the line of the name.
        ObjectInfoUnitControl AddFigure(AnchorRule side)
        {
            var unit = Resources.Load<Template>(Folder + "Figure")!.Create(home).Get<ObjectInfoUnitControl>()!;
            (unit.Anchor, unit.BorderMax) = ([side, MAX_SIDE], new(0, LineHeight + 4));
            return unit;
        }

        // The size is in points, so under the ScreenBlock 24 becomes 48 on the card. All marks get
        // the same anchor and no offset here, so they begin in one and the same spot.
        Sprite AddMark(string icon)
        {
            var mark = home.AddIcon(icon, icon, "InfoCardIconOnColor", Icon, it => it.Anchor = [CENTER, MIN_SIDE]);
            mark.SceneObject.Add<ScreenBlock>();
            return mark;
        }
    });
}
