/*
 * Builds the scene objects of the calendar and connected events panels, and of the cells, marks
 * and texts within them. Methods with a Resource attribute fill the root they are given, and the
 * attribute's path is the name under which other code, here AddPage or AddCell, loads the
 * template. Both panels go through AddMonthPanel, which makes the shared halves, column and grid,
 * then runs a callback for the panel's own parts; that callback ends with AddController, which
 * ties bar and grid to a controller. The cells follow the same pattern through AddCell.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The calendar's panel, and the parts of its pages.</summary>
internal static class CalendarTemplates
{
    /// <summary>
    /// Target is the side of the square buttons and the height of the two date labels, so a change
    /// to it moves the sums around it, such as DateHeight, as well.
    /// </summary>
    private const float Side = 20, Target = 40, TabHeight = 36, Space = 12, DateHeight = 52;

    // Of the month's page: below the title row stands a row of tabs or of text.
    private const float RowTop = PanelParts.ContentTop + PanelParts.TitleRow + 4;

    /// <summary>
    /// The tabs belong to the month's half, while date, chart switch and block belong to the day's.
    /// They have no common parent but the panel, so the controller is what connects them.
    /// </summary>
    [Resource("Templates/Panels/CalendarPanel")]
    private static void CalendarPanel(SceneObject root) => AddMonthPanel<CalendarPanel>(root, panel =>
    {
        var (month, day) = (panel.MonthSide.SceneObject, panel.DaySide.SceneObject);
        var tabs = month.AddTabs("tabs", it => (it.BorderMin, it.BorderMax) = (new(Side, 0), new(Side, RowTop)));
        // The order counts: it follows the numbers of CalendarPanelState's tabs, from "0" for
        // events to "3" for visibility. Reordering the names alone would put them on the wrong
        // modes.
        tabs.Tags = ["CALENDAR_TAB_EVENTS", "CALENDAR_TAB_MOON", "CALENDAR_TAB_METEORS", "CALENDAR_TAB_VISIBILITY"];
        tabs.Selected = "0";
        var (date, chart) = (AddDate(day), AddChartSwitch(day));
        // The date above ends at 6 + 40 = 46, so the block starts 6 below it at 52.
        var block = day.AddFilling<CalendarInfoBlock>("block", it => it.BorderMax = new(0, DateHeight));
        panel.GridController = AddController<CalendarGridController>(panel, controller =>
            (controller.DateCell, controller.CalendarTab, controller.CalendarInfo, controller.VisibilityButton) = (date, tabs, block, chart));
    });

    /// <summary>
    /// Two paths lead to this one template, so a change here shows under both names.
    /// </summary>
    [Resource("Templates/Panels/ConnectedEventsView")]
    [Resource("Templates/Interface/Menu/ConnectedEventsView")]
    private static void ConnectedEventsView(SceneObject root) => AddMonthPanel<ConnectedEventsView>(root, panel =>
    {
        // Starts at RowTop, where the calendar has its tabs, and is 20 high, which fits into the
        // 36 kept for that row.
        panel.Comment = panel.MonthSide.SceneObject.AddText("comment", "", "SecondaryTextColor", before: text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 20), new(Side, 0), new(Side, RowTop)));
        // The list comes from another template and is created under the day's half. If that
        // template can't be loaded, building the panel fails here.
        panel.EventList = Resources.Load<Template>("Templates/Rows/InfoEventList")!.Create(panel.DaySide.SceneObject).Get<InfoEventList>()!;
        panel.GridController = AddController<ConnectedEventsGridController>(panel);
    });

    /// <summary>Two halves, one of them with a month's page.</summary>
    private static void AddMonthPanel<T>(SceneObject root, Action<T> before) where T : MonthPanel, new()
    {
        var time = root.Add<Sky.TimeProvider>();
        root.AddFilling<Sprite>("surface", surface =>
        {
            surface.ShowPlain();
            surface.ColorTag = "PanelColor";
        });
        // One unit wide and stretched over the full height. MonthPanel.OnLayout hides it in
        // portrait, where the halves lie one above the other.
        var edge = new SceneObject("edge", root).Add<Sprite>(line =>
        {
            line.ShowPlain();
            (line.Anchor, line.DesignSize, line.ColorTag, line.RoundPixel) = ([CENTER, BOTH_SIDE], new(1, 0), "SeparatorColor", true);
        });
        var (month, day) = (root.AddFilling<Control>("month"), root.AddFilling<Control>("day"));
        // The grid's column begins 36 + 12 = 48 below RowTop, leaving one band above it for either
        // the tabs or the comment. MonthPanel.OnLayout reads this border as the height above the
        // grid.
        var column = month.SceneObject.AddFilling<CalendarColumn>("column", it => it.BorderMax = new(0, RowTop + TabHeight + Space));
        column.Grid = AddGrid(column.SceneObject);
        root.Add<T>(panel =>
        {
            (panel.Anchor, panel.MouseControl, panel.TimeProvider) = ([BOTH_SIDE, BOTH_SIDE], true, time);
            (panel.MonthSide, panel.DaySide, panel.Edge, panel.Column) = (month, day, edge, column);
            // Runs after the shared parts are set, because the callbacks build into MonthSide and
            // DaySide, and AddController reads Column.Grid. ConnectedEventsView.OnCreate in turn
            // uses the list and controller set by its callback.
            before(panel);
        });
    }

    /// <summary>
    /// The bar goes into the month's half, but the controller becomes a component of the panel's
    /// own object. Bar and Grid are set before the callback, which adds what one kind of controller
    /// needs beyond them.
    /// </summary>
    private static T AddController<T>(MonthPanel panel, Action<T>? before = null) where T : BaseGridController, new()
    {
        var bar = AddBar(panel.MonthSide.SceneObject);
        return panel.SceneObject.Add<T>(controller =>
        {
            (controller.Bar, controller.Grid) = (bar, panel.Column.Grid);
            before?.Invoke(controller);
        });
    }

    /// <summary>Title and month in one row.</summary>
    private static CalendarBar AddBar(SceneObject parent)
    {
        var home = new SceneObject("bar", parent);
        var title = home.AddText("title", "", sizeTag: "TitleSize", before: text =>
            (text.Font, text.BorderMin, text.BorderMax, text.MinCharacterSize) = (InterfaceFonts.Bold, new(Side, 0), new(Side, 0), 16));
        var date = new SceneObject("date", home);
        // The month's text exists twice, once in the colour of each look, so whoever changes it
        // has to change both copies.
        foreach (var (look, color) in new[] { ("normal", "TextColor"), ("pressed", "AccentPressedColor") })
            date.AddFilling<Control>(look).SceneObject.AddText("title", "", color, before: text =>
                (text.Font, text.HorizontalAlignment, text.MinCharacterSize) = (InterfaceFonts.Bold, HorizontalAlignment.Center, 13));
        var dateButton = date.Add<Button>(button => (button.Anchor, button.DesignSize, button.MouseControl) = ([MAX_SIDE, CENTER], new(0, Target), true));
        // The three buttons and the date are all anchored to the same right edge with no offset of
        // their own. Their places are not set here; the bar gets Space as the distance to keep.
        var (prev, next, reset) = (AddIconButton("chevron-left"), AddIconButton("chevron-right"), AddIconButton("today"));
        return home.Add<CalendarBar>(bar =>
        {
            (bar.Anchor, bar.DesignSize, bar.BorderMax, bar.ButtonSpace) =
                ([BOTH_SIDE, MAX_SIDE], new(0, PanelParts.TitleRow), new(0, PanelParts.ContentTop), Space);
            bar.PrevButton = prev;
            bar.NextButton = next;
            bar.DateButton = dateButton;
            bar.ResetButton = reset;
            bar.TitleText = title;
        });

        ButtonDisabled AddIconButton(string icon)
        {
            var its = new SceneObject(icon, home);
            // The icon's name also names the scene object; "chevron-left" alone is drawn with
            // another picture, "back".
            its.AddIconLooks(icon == "chevron-left" ? "back" : icon);
            return its.Add<ButtonDisabled>(button => (button.Anchor, button.DesignSize, button.MouseControl) = ([MAX_SIDE, CENTER], new(Target), true));
        }
    }

    /// <summary>Two pages that take turns.</summary>
    private static CalendarGridControl AddGrid(SceneObject parent)
    {
        // The grid gets no height here. In portrait, MonthPanel.OnLayout calls Fit on it and then
        // reads DesignSize.Y to divide the window between month and day.
        var home = new SceneObject("grid", parent);
        var (first, second) = (AddPage("first"), AddPage("second"));
        return home.Add<CalendarGridControl>(grid =>
            (grid.Anchor, grid.MouseControl, grid.Current, grid.Spare) = ([BOTH_SIDE, MAX_SIDE], true, first, second));

        // Both pages are built alike and differ only in name; which one is current and which spare
        // is decided by the grid they are handed to.
        CalendarGrid AddPage(string name) => new SceneObject(name, home).Add<CalendarGrid>(page =>
            (page.Anchor, page.WeekdayTemplate) = ([MIN_SIDE, BOTH_SIDE], Resources.Load<Template>("Templates/Calendar/WeekdayName")));
    }

    private static CalendarDateCell AddDate(SceneObject parent)
    {
        var home = new SceneObject("date", parent);
        foreach (var (look, color) in new[] { ("normal", "TextColor"), ("pressed", "AccentPressedColor") })
            home.AddFilling<Control>(look).SceneObject.AddText("title", "", color, "TitleSize", text =>
                (text.Font, text.HorizontalAlignment) = (InterfaceFonts.Bold, HorizontalAlignment.Center));
        return home.Add<CalendarDateCell>(date => (date.Anchor, date.DesignSize, date.BorderMax) = ([CENTER, MAX_SIDE], new(0, Target), new(0, 6)));
    }

    [Resource("Templates/Calendar/WeekdayName")]
    private static void WeekdayName(SceneObject root) => root.Add<SpriteText>(text =>
    {
        (text.Font, text.ColorTag, text.CharacterSizeTag) = (InterfaceFonts.Regular, "SecondaryTextColor", "CaptionSize");
        (text.Anchor, text.HorizontalAlignment) = ([MIN_SIDE, MAX_SIDE], HorizontalAlignment.Center);
    });

    [Resource("Templates/Calendar/EventsCell")]
    private static void EventsCell(SceneObject root) => AddCell<EventsCalendarCell>(root);

    [Resource("Templates/Calendar/MeteorsCell")]
    private static void MeteorsCell(SceneObject root) => AddCell<MeteorsCalendarCell>(root, cell =>
    {
        // One index serves both arrays: bar and peak of a lane share a parent and a colour.
        // ColorTag is asked for 0 to 8, so a greater count needs colours for the added lanes too.
        const int Lanes = 9;
        const float Bar = 4, Mark = 8;
        (cell.MeteorShowers, cell.MeteorPeaks) = (new Control[Lanes], new Control[Lanes]);
        cell.NameTemplate = Resources.Load<Template>("Templates/Calendar/ShowerName")!;

        // They pass behind the chosen day.
        cell.AnimControl.SceneObject.LocalPosition = new(0, 0, CalendarCell.BehindAll + 1);
        for (var lane = 0; lane < Lanes; lane++)
        {
            // Bars go on without a gap from day to day.
            var home = cell.AnimControl.SceneObject.AddFilling<Control>("lane", it => it.BorderMax = new(-CalendarGrid.Gap, 0));
            cell.MeteorShowers[lane] = new SceneObject("bar", home.SceneObject).Add<Sprite>(bar =>
            {
                bar.ShowPlain();
                (bar.Anchor, bar.DesignSize, bar.ColorTag) = ([BOTH_SIDE, MAX_SIDE], new(0, Bar), MeteorsCalendarGridProvider.ColorTag(lane));
            });
            // Its parent, the lane, reaches over the gap to the next day, so the mark's centre
            // lies half a gap to the right of the cell's own.
            cell.MeteorPeaks[lane] = home.SceneObject.AddIcon("peak", "disc-20", MeteorsCalendarGridProvider.ColorTag(lane), Mark, mark =>
                mark.Anchor = [CENTER, MAX_SIDE]);
        }
    });

    [Resource("Templates/Calendar/ShowerName")]
    private static void ShowerName(SceneObject root) => root.Add<SpriteText>(text =>
        (text.Font, text.CharacterSizeTag, text.Anchor) = (InterfaceFonts.Regular, "CaptionSize", [MIN_SIDE, MAX_SIDE]));

    [Resource("Templates/Calendar/MoonCell")]
    private static void MoonCell(SceneObject root) => AddCell<MoonCalendarCell>(root, cell =>
        cell.MoonPhaseControl = new SceneObject("moon", cell.AnimControl.SceneObject).Add<MoonPhaseControl>(moon =>
        {
            moon.Material = Resources.Load<Material>("Materials/CalendarMoon");
            // Hangs centred from the top of the content; no size is given here.
            moon.Anchor = [CENTER, MAX_SIDE];
            moon.UvWidth = 1;
            moon.UvHeight = 1;
            moon.UvSize = new(1);
            moon.ColorTag = "CalendarMoon";
        }));

    /// <summary>
    /// Rings and bars are separate cell templates that differ in the chart hung into the content,
    /// matching the two buttons of AddChartSwitch.
    /// </summary>
    [Resource("Templates/Calendar/RingsCell")]
    private static void RingsCell(SceneObject root) =>
        AddCell<VisibilityCalendarCell_CircleChart>(root, cell => cell.Chart = BlockTemplates.AddRings(cell.AnimControl.SceneObject));

    [Resource("Templates/Calendar/BarsCell")]
    private static void BarsCell(SceneObject root) =>
        AddCell<VisibilityCalendarCell_LineChart>(root, cell => cell.Chart = BlockTemplates.AddBars(cell.AnimControl.SceneObject));

    [Resource("Templates/Calendar/ChosenDay")]
    private static void ChosenDay(SceneObject root) => AddMark(root, "round-8", "ButtonColor");

    [Resource("Templates/Calendar/TodayMark")]
    private static void TodayMark(SceneObject root) => AddMark(root, "frame-8", "AccentColor");

    [Resource("Templates/Calendar/EmptyBlock")]
    private static void EmptyBlock(SceneObject root)
    {
        // The parts are stacked by their distance from the top: icon at 40, title from 76 to 96,
        // text from 100 to 148, all within the block's 160. A taller text needs a taller block.
        root.AddIcon("icon", "calendar", "SecondaryTextColor", before: icon => (icon.Anchor, icon.BorderMax) = ([CENTER, MAX_SIDE], new(0, 40)));
        var title = AddLine("title", "TextColor", "TextSize", 76, 20);
        title.Font = InterfaceFonts.Bold;
        var text = AddLine("text", "SecondaryTextColor", "CaptionSize", 100, 48);
        text.Multiline = true;
        root.Add<EmptyListBlock>(block => (block.Anchor, block.DesignSize, block.Title, block.Text) = ([BOTH_SIDE, MAX_SIDE], new(0, 160), title, text));

        SpriteText AddLine(string name, string color, string size, float top, float height) => root.AddText(name, "", color, size, line =>
            (line.Anchor, line.DesignSize, line.BorderMax, line.HorizontalAlignment) =
                ([CENTER, MAX_SIDE], new(240, height), new(0, top), HorizontalAlignment.Center));
    }

    /// <summary>
    /// Anchored to both sides in both directions without borders, so a mark takes on the size of
    /// whatever it is created in.
    /// </summary>
    private static void AddMark(SceneObject root, string shape, string color) => root.Add<Sprite9>(mark =>
    {
        mark.ShowShape(shape);
        (mark.Anchor, mark.ColorTag, mark.RoundPixel) = ([BOTH_SIDE, BOTH_SIDE], color, true);
    });

    /// <summary>
    /// Button, content and number are made first, since the cell's initialiser takes them as they
    /// are. The button's normal look has nothing to draw; a shape belongs to the pressed one alone.
    /// </summary>
    private static void AddCell<T>(SceneObject root, Action<T>? before = null) where T : CalendarCell, new()
    {
        var button = root.AddFilling<Button>("button", its => its.MouseControl = true);
        button.SceneObject.AddFilling<Control>("normal");
        button.SceneObject.AddShape("pressed", "round-8", "ButtonPressedColor");
        var content = root.AddFilling<Control>("content");
        var date = root.AddText("number", "", "CalendarTextNormal", before: text => text.HorizontalAlignment = HorizontalAlignment.Center);
        root.Add<T>(cell =>
        {
            (cell.Anchor, cell.Date, cell.Button, cell.AnimControl) = ([MIN_SIDE, MAX_SIDE], date, button, content);
            (cell.SelectTemplate, cell.TodayTemplate) =
                (Resources.Load<Template>("Templates/Calendar/ChosenDay"), Resources.Load<Template>("Templates/Calendar/TodayMark"));
            // Comes after AnimControl is set, because the callbacks of the meteor, Moon, ring and
            // bar cells hang their parts under it.
            before?.Invoke(cell);
        });
    }

    /// <summary>
    /// Both buttons have the same size and place and would cover each other, so they are handed to
    /// a TwoStateControl as its first and second. The upper border of 6 and height of 40 put the
    /// switch level with the date.
    /// </summary>
    private static TwoStateControl AddChartSwitch(SceneObject parent)
    {
        var home = new SceneObject("chart", parent);
        var (rings, bars) = (AddButton("rings"), AddButton("bars"));
        return home.Add<TwoStateControl>(it =>
        {
            it.Anchor = [MAX_SIDE, MAX_SIDE];
            it.DesignSize = new(Target);
            it.BorderMax = new(Space, 6);
            it.FirstControl = rings;
            it.SecondControl = bars;
        });

        Button AddButton(string icon)
        {
            var its = new SceneObject(icon, home);
            its.AddIconLooks(icon);
            return its.Add<Button>(button => (button.DesignSize, button.MouseControl) = (new(Target), true));
        }
    }
}
