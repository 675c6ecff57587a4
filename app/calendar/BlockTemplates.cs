/*
 * Builds the controls of the calendar's blocks in code. Methods marked with a Resource path fill
 * the root they are given or return a material; the Add helpers make the captions, facts, times
 * and periods these are put together from. Children are made first and the control that refers to
 * them is added last, so it gets finished references. Place sets column, size and borders in one
 * go, and callers then change what differs, so it has to run before those changes. Many texts
 * start empty.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>What the calendar tells about a day: the Moon with its facts, and the light in two kinds of chart.</summary>
internal static class BlockTemplates
{
    /// <summary>
    /// Caption and Line make up other heights: a fact is 16 + 20 = 36 high. The height of the
    /// twilight table is a number of its own and does not follow them.
    /// </summary>
    private const float Side = 20, Caption = 16, Line = 20, ArrowSize = 16, SmallestCaption = 10;

    [Resource("Templates/Calendar/MoonBlock")]
    private static void MoonBlock(SceneObject root) => root.Add<MoonCalendarBlock>(block =>
    {
        (block.Anchor, block.MoonPhaseControl) = ([BOTH_SIDE, MAX_SIDE], new SceneObject("picture", root).Add<MoonPhasePhotoControl>(picture =>
        {
            // Must be the path under which a material can be loaded; it is not one of the two made
            // in this class.
            picture.Material = Resources.Load<Material>("Materials/Interface/picture");
            picture.Anchor = [CENTER, MAX_SIDE];
            picture.UvWidth = 1;
            picture.UvHeight = 1;
            picture.UvSize = new(1);
            // The picture starts invisible, and nothing here raises its alpha.
            picture.Alpha = 0;
        }));
        (block.Phase, block.Age) = (AddFact(root, "phase", false), AddFact(root, "age", false));

        // Rather two lines than letters smaller than those of its caption.
        block.Phase.Value.MinCharacterSize = 13;
        (block.Illumination, block.SizeBlock, block.Magnitude) = (AddFact(root, "lit", true), AddFact(root, "size", true), AddFact(root, "magnitude", true));
        (block.MaxTitle, block.Max) = (AddCaption(root, "highest", false), AddTimeWithFigure(root, "max"));
        (block.Max.Anchor, block.Max.BorderMin) = ([MIN_SIDE, MAX_SIDE], new(Side, 0));

        // Holds the three times and the text "never" together, between two lines. The block gets
        // it as AppearancesContainer besides the single parts.
        var row = new SceneObject("appearances", root).Add<Control>(it => (it.Anchor, it.BorderMin) = ([BOTH_SIDE, MAX_SIDE], new(Side, 0)));
        row.SceneObject.AddLine("above", MAX_SIDE);
        row.SceneObject.AddLine("below");
        (block.AppearancesContainer, block.Appearances) =
            (row, [AddTimeWithFigure(row.SceneObject, "first"), AddTimeWithFigure(row.SceneObject, "second"), AddTimeWithFigure(row.SceneObject, "third")]);
        // Lies in the same row as the three times, centred over its width, and starts empty.
        block.MoonAppearance = row.SceneObject.AddText("never", "", before: text => text.HorizontalAlignment = HorizontalAlignment.Center);
    });

    [Resource("Templates/Calendar/RingsBlock")]
    private static void RingsBlock(SceneObject root) => root.Add<VisibilityBlock_CircleChart>(block =>
    {
        // Eight marks at steps of three hours fill the 24 hours of the dial. Another number here
        // needs another step in the loop.
        const int Marks = 8;
        // Both arrays are made at full length here, and the loop below fills them. Until then
        // their entries are null.
        var dial = new SceneObject("dial", root).Add<CircleChartTimeGrid>(it =>
            (it.Anchor, it.Dashes, it.Digits) = ([CENTER, MAX_SIDE], new Control[Marks], new Control[Marks]));
        for (var i = 0; i < Marks; i++)
        {
            dial.Dashes[i] = dial.SceneObject.AddIcon("dash", "disc-20", "SecondaryTextColor", 3);
            // The hours run from 0 to 21: mark 3 gets "9" and mark 7 gets "21". Dash and digit of
            // an hour share the same index.
            var hour = (3 * i).ToString(System.Globalization.CultureInfo.InvariantCulture);
            dial.Digits[i] = dial.SceneObject.AddText("digit", hour, "SecondaryTextColor", "CaptionSize", text =>
                (text.Anchor, text.DesignSize, text.HorizontalAlignment) = ([CENTER, CENTER], new(24, Caption), HorizontalAlignment.Center));
        }

        (block.TimeGrid, block.Chart) = (dial, AddRings(dial.SceneObject));
        (block.Chart.RingWidth, block.Chart.RingStep, block.Chart.LastWins) = (0.13f, 0.12f, true);
        // Two arrows for the Sun and three for the Moon, as many as the SunTimes and MoonTimes
        // that AddTexts makes.
        block.SunArrows = AddArrows(dial.SceneObject, "ChartDayColor", 2);
        block.MoonArrows = AddArrows(dial.SceneObject, "ChartMoonColor", 3);
        AddTexts(root, block, isRight: true);
        (block.SunTitle, block.MoonTitle) =
            (AddCaption(root, "sun", false, "%%CALENDAR_VISIBILITY_SUN%%"), AddCaption(root, "moon", true, "%%CALENDAR_VISIBILITY_MOON%%"));
    });

    [Resource("Templates/Calendar/BarsBlock")]
    private static void BarsBlock(SceneObject root) => root.Add<VisibilityBlock_LineChart>(block =>
    {
        block.Chart = AddBars(root);
        // The block gets two lines for midnight, both made alike and at the same place.
        block.Midnights = [AddMidnight(), AddMidnight()];
        // Has to come before the loop, which reads SunTimes and MoonTimes and replaces the places
        // they got here.
        AddTexts(root, block, isRight: true);
        // Takes all five times out of their columns: anchored at the left with no borders, they
        // start from 0. Only the size of 160 by 20 from Place stays.
        foreach (var time in (ReadOnlySpan<CalendarTimeControl>)[.. block.SunTimes, .. block.MoonTimes])
            (time.Anchor, time.BorderMin, time.BorderMax) = ([MIN_SIDE, MAX_SIDE], default, default);
        // The order is Sun, darkness, Moon. All three start empty, and the darkness title here is
        // another one than block.DarknessTitle from AddTexts.
        block.Titles = [AddCaption(root, "sun", false), AddCaption(root, "darkness", false), AddCaption(root, "moon", false)];

        Control AddMidnight() => new SceneObject("midnight", root) { LocalPosition = new(0, 0, -1) }.Add<Sprite>(line =>
        {
            line.ShowPlain();
            (line.Anchor, line.ColorTag, line.RoundPixel) = ([MIN_SIDE, MAX_SIDE], "SecondaryTextColor", true);
        });
    });

    /// <summary>
    /// The mesh lies in a child of its own, and the chart on the parent refers to it. Returns the
    /// chart; ring width and step are left to the caller, as RingsBlock does.
    /// </summary>
    public static CircleChart AddRings(SceneObject parent)
    {
        var home = new SceneObject("rings", parent);
        var mesh = new SceneObject("mesh", home).Add<CircleChartMesh>();
        return home.Add<CircleChart>(chart => chart.Mesh = mesh);
    }

    /// <summary>
    /// Bar below is registered under the path loaded here, so both must change together. The ! only
    /// quiets the compiler: a template not found would be passed on as null.
    /// </summary>
    public static LineChart AddBars(SceneObject parent) => new SceneObject("bars", parent).Add<LineChart>(chart =>
        (chart.Anchor, chart.BarTemplate) = ([BOTH_SIDE, MAX_SIDE], Resources.Load<Template>("Templates/Calendar/Bar")!));

    /// <summary>
    /// Gives only what all bars share. Colour and size are not set here.
    /// </summary>
    [Resource("Templates/Calendar/Bar")]
    private static void Bar(SceneObject root) => root.Add<Sprite>(bar =>
    {
        bar.ShowPlain();
        (bar.Anchor, bar.RoundPixel) = ([MIN_SIDE, MAX_SIDE], true);
    });

    /// <summary>
    /// Each call makes a new material and sets nothing but the shader.
    /// </summary>
    [Resource("Materials/CalendarRing")]
    private static Material Ring() => new(Shader.Find("day-rings"));

    [Resource("Materials/CalendarMoon")]
    private static Material Moon()
    {
        var material = new Material(Shader.Find("moon-phase"));
        material.Set("_MainTex", Resources.Load<Texture>("Textures/Interface/moon-disc@1"));
        return material;
    }

    /// <summary>Times of Sun, Moon and darkness in two columns, and the table of twilights below.</summary>
    private static void AddTexts(SceneObject root, VisibilityBlock block, bool isRight)
    {
        // Sets the anchor of the block itself too, so callers need not do so.
        block.Anchor = [BOTH_SIDE, MAX_SIDE];
        // Sun and length of the day stay in the left column whatever isRight says; it moves only
        // Moon and darkness.
        block.SunTimes = [AddTime(root, "rise", false), AddTime(root, "set", false)];
        block.MoonTimes = [AddTime(root, "first", isRight), AddTime(root, "second", isRight), AddTime(root, "third", isRight)];
        (block.DayDuration, block.DarknessTitle) = (AddFact(root, "length", false), AddCaption(root, "darkness", isRight));
        block.Darkness = [AddPeriod(root, "morning", isRight), AddPeriod(root, "evening", isRight)];

        // Each word serves twice, as name of the caption's object and as part of its text key, and
        // their number gives the columns. A fourth word needs a text under the matching key.
        string[] titles = ["CIVIL", "NAUTICAL", "ASTRONOMICAL"];
        var table = new SceneObject("twilights", root);
        table.AddLine("above", MAX_SIDE);
        table.AddLine("below");
        table.AddText("title", "%%CALENDAR_VISIBILITY_TWILIGHT_TITLE%%", "SecondaryTextColor", "SectionSize", text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, 18);
            // The title takes 8 to 26 from the top, which leaves 6 before the captions at 32.
            text.BorderMax = new(0, 8);
            text.HorizontalAlignment = HorizontalAlignment.Center;
        });
        var periods = new PeriodControl[titles.Length];
        for (var i = 0; i < titles.Length; i++)
        {
            // A for loop has a single i for all its rounds. The copy gives each lambda its own
            // column, whenever it is called.
            var column = i;
            table.AddText(titles[i], $"%%CALENDAR_VISIBILITY_{titles[i]}_TWILIGHT_TITLE%%", "SecondaryTextColor", "CaptionSize", text =>
            {
                // Width and left border are counted in columns here: each caption is 1 wide and
                // starts at 0, 1 or 2, which goes with the InitialSize of 3 below.
                text.Anchor = [RATIO, MAX_SIDE];
                text.DesignSize = new(1, Caption);
                text.BorderMin = new(column, 0);
                text.BorderMax = new(0, 32);
                text.HorizontalAlignment = HorizontalAlignment.Center;
                text.MinCharacterSize = SmallestCaption;
            });
            // AddPeriod leaves the border of a column, which the next line replaces. The period
            // then starts at 32 + 16 + 4 = 52, under its caption, and ends at 72 of the table's
            // 84.
            periods[i] = AddPeriod(table, "period", false);
            (periods[i].BorderMin, periods[i].BorderMax) = (default, new(0, 32 + Caption + 4));
        }

        // Added last because it takes the filled array of periods.
        block.Twilights = table.Add<Twilights>(it =>
        {
            it.Anchor = [BOTH_SIDE, MAX_SIDE];
            it.DesignSize = new(0, 84);
            it.InitialSize = new(titles.Length, 84);
            it.BorderMin = new(Side, 0);
            it.Periods = periods;
        });
    }

    private static AnchorRule Column(bool isRight) => isRight ? MAX_SIDE : MIN_SIDE;

    /// <summary>
    /// The border of 20 lies on the outer side only: left column 20 and 0, right column 0 and 20.
    /// The vertical borders become 0, and whatever was set before is overwritten.
    /// </summary>
    private static void Place(Control control, bool isRight, float height) =>
        (control.Anchor, control.DesignSize, control.BorderMin, control.BorderMax) =
            ([Column(isRight), MAX_SIDE], new(160, height), new(isRight ? 0 : Side, 0), new(isRight ? Side : 0, 0));

    private static SpriteText AddCaption(SceneObject parent, string name, bool isRight, string value = "") =>
        parent.AddText(name, value, "SecondaryTextColor", "CaptionSize", text =>
        {
            Place(text, isRight, Caption);
            text.HorizontalAlignment = isRight ? HorizontalAlignment.Right : HorizontalAlignment.Left;
            text.MinCharacterSize = SmallestCaption;
        });

    /// <summary>
    /// Caption and value share a parent 36 high. isRight chooses the column as well as the
    /// alignment of both texts.
    /// </summary>
    private static MoonTextBlockWithoutIcon AddFact(SceneObject parent, string name, bool isRight)
    {
        var home = new SceneObject(name, parent);
        var alignment = isRight ? HorizontalAlignment.Right : HorizontalAlignment.Left;
        var caption = home.AddText("name", "", "SecondaryTextColor", "CaptionSize", text =>
            (text.Anchor, text.DesignSize, text.HorizontalAlignment, text.MinCharacterSize) =
                ([BOTH_SIDE, MAX_SIDE], new(0, Caption), alignment, SmallestCaption));
        var value = home.AddText("value", "", before: text =>
        {
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, Line);
            // Moves the value down by the height of the caption, so that the two don't overlap.
            text.BorderMax = new(0, Caption);
            text.HorizontalAlignment = alignment;
            // Only a start: MoonBlock raises it to 13 for the phase.
            text.MinCharacterSize = 11;
        });
        return home.Add<MoonTextBlockWithoutIcon>(fact =>
        {
            Place(fact, isRight, Caption + Line);
            (fact.Text, fact.Value) = (caption, value);
        });
    }

    private static MoonTextBlockWithIcon AddTimeWithFigure(SceneObject parent, string name)
    {
        var home = new SceneObject(name, parent);
        // Made for the left column because that leaves BorderMax at 0. Only the anchor and
        // BorderMin have to be replaced to put it inside this parent.
        var time = AddTime(home, "time", false);
        (time.Anchor, time.BorderMin) = ([MIN_SIDE, CENTER], default);
        var value = home.AddText("value", "", "SecondaryTextColor", before: text => (text.Anchor, text.DesignSize) = ([MIN_SIDE, CENTER], new(0, Line)));
        return home.Add<MoonTextBlockWithIcon>(it => (it.Anchor, it.DesignSize, it.Time, it.Value) = ([MIN_SIDE, CENTER], new(0, Line), time, value));
    }

    /// <summary>
    /// The column applies to the period as a whole; its two times and the dash are all anchored at
    /// the left inside it. Their places along the line are not set here.
    /// </summary>
    private static PeriodControl AddPeriod(SceneObject parent, string name, bool isRight)
    {
        var home = new SceneObject(name, parent);
        var (start, end) = (AddTime(home, "start", false), AddTime(home, "end", false));
        foreach (var time in (ReadOnlySpan<CalendarTimeControl>)[start, end])
            (time.Anchor, time.BorderMin) = ([MIN_SIDE, CENTER], default);
        var dash = home.AddText("dash", "–", "SecondaryTextColor", before: text => (text.Anchor, text.DesignSize) = ([MIN_SIDE, CENTER], new(0, Line)));
        return home.Add<PeriodControl>(period =>
        {
            Place(period, isRight, Line);
            (period.StartTime, period.EndTime, period.Dash) = (start, end, dash);
        });
    }

    /// <summary>
    /// Arrows and text are children of one parent. The text has a level of its own, where the time
    /// and a short line share a MultimodeText.
    /// </summary>
    private static CalendarTimeControl AddTime(SceneObject parent, string name, bool isRight)
    {
        const float DashLength = 10;
        var home = new SceneObject(name, parent);
        var (up, down) = (AddArrowIcon("up"), AddArrowIcon("down"));
        var value = new SceneObject("text", home);
        var text = new SceneObject("time", value).Add<IndexedHrefText>(it =>
        {
            it.Font = InterfaceFonts.Regular;
            it.ColorTag = "TextColor";
            it.CharacterSizeTag = "TextSize";
            it.RichText = true;
            it.Anchor = [BOTH_SIDE, BOTH_SIDE];
            // Sits on the same object as the text itself, not on the parent that holds the modes.
            it.SceneObject.Add<HrefAnalyzer>();
        });
        var dash = new SceneObject("dash", value).Add<Sprite>(line =>
        {
            line.ShowPlain();
            (line.Anchor, line.DesignSize, line.ColorTag) = ([MIN_SIDE, CENTER], new(DashLength, 1), "SecondaryTextColor");
        });
        var multi = value.Add<MultimodeText>(it => (it.Anchor, it.DesignSize, it.Text, it.Dash) = ([MIN_SIDE, BOTH_SIDE], new(0, 0), text, dash));
        return home.Add<CalendarTimeControl>(time =>
        {
            // Its text has a little room to spare at the right.
            Place(time, isRight, Line);
            // Must follow Place, whose right border of 20 it replaces by 20 less the spare room.
            // In the left column it stays 0.
            time.BorderMax = new(isRight ? Side - MultimodeText.Spare : 0, 0);
            (time.ArrowUp, time.ArrowDown, time.Text) = (up, down, multi);
        });

        // The icon's name is also the name of its object. Both arrows get the same anchor and
        // size, so they lie on each other.
        Control AddArrowIcon(string icon) => home.AddIcon(icon, icon, "SecondaryTextColor", ArrowSize, it => it.Anchor = [MIN_SIDE, CENTER]);
    }

    /// <summary>
    /// Makes a new arrow for each place in the array; a count of 0 gives an empty one.
    /// </summary>
    private static TwoStateControl[] AddArrows(SceneObject parent, string color, int count) =>
        [.. Enumerable.Range(0, count).Select(_ => AddArrow(parent, color))];

    private static TwoStateControl AddArrow(SceneObject parent, string color)
    {
        const float Size = 14;
        // Moved by -1 in depth against the dial, like the midnight lines against their block.
        var home = new SceneObject("arrow", parent) { LocalPosition = new(0, 0, -1) };
        var (up, down) = (home.AddIcon("up", "up", color, Size), home.AddIcon("down", "down", color, Size));
        // Up is the first state and down the second. Swapping them would turn every arrow of the
        // dial around.
        return home.Add<TwoStateControl>(it => (it.DesignSize, it.FirstControl, it.SecondControl) = (new(Size), up, down));
    }
}
