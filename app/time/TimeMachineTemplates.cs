/*
 * Builds the time machine from scene objects, for the main screen and for two kinds of card, along
 * with the small templates it loads by path. The entry methods choose the surface, the corner
 * controller and a few settings, and leave the rest to Build. Build makes the scale, date fields
 * and buttons first, then the animator that refers to them, and last the TimeMachine, which refers
 * to the animator too. Many sizes here are starting values, since TimeMachineAnimator writes
 * widths, heights, borders and opacities anew in its layout. Paths in the Resource attributes must
 * match those passed to Resources.Load.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The time machine of the main screen and that of the cards, and the parts of both.</summary>
internal static class TimeMachineTemplates
{
    /// <summary>
    /// Side of a button. With 8 points above and below, it fills the top row: 8 + 40 + 8 = 56.
    /// </summary>
    private const float Target = 40;
    /// <summary>
    /// Must agree with the animator's FullViewTabsHeight of 56. It also serves as the free width at
    /// each side of the scale and the fields, and as the height left for the scale: 112 - 56 = 56.
    /// </summary>
    private const float TopRow = 56;
    /// <summary>
    /// Width of one unit on the scale. It is a float, so 64 / Segment in AddSpinner is no integer
    /// division.
    /// </summary>
    private const float Segment = 60;

    // From the upper edge of the full view.
    private const float ScaleTop = 61;
    /// <summary>
    /// A height, unlike its neighbours, which are places: the ticks reach from 61 to 77.
    /// </summary>
    private const float ScaleHeight = 16;
    private const float MarkTop = 58;
    /// <summary>
    /// The room of the scale begins at TopRow, so places are passed on less 56: the words get a
    /// border of 66 - 56 = 10.
    /// </summary>
    private const float WordsTop = 66;

    /// <summary>Opened by a tap on its date, and closed by the button at its upper right.</summary>
    [Resource("Templates/TimeMachine/MainScreen")]
    private static void MainScreen(SceneObject root)
    {
        root.AddFloatingSurface();
        // Joins CompactMode with the controller that opens the full view when the user picks a
        // unit and leaves it on a tap. The cards set neither of these two flags.
        Build<TimeMachineCloseButtonController>(root, "Close", (machine, animator) => (machine.CompactMode, machine.SyncWithTimeManager) = (true, true));
    }

    /// <summary>Always open, as wide as its room.</summary>
    [Resource("Templates/TimeMachine/Card")]
    private static void Card(SceneObject root) => BuildCard<TimeMachineButtonController>(root, null);

    /// <summary>With a button that leads to the event.</summary>
    [Resource("Templates/TimeMachine/EventCard")]
    private static void EventCard(SceneObject root) => BuildCard<TimeMachineEventTimeButtonController>(root, "EventTime");

    /// <summary>A word under the scale, centred on its tick.</summary>
    [Resource("Templates/TimeMachine/Caption")]
    private static void Caption(SceneObject root)
    {
        // The touch area is 40 by 40 whatever the length of the word, so a short caption is as
        // easy to hit as a long one.
        var button = new SceneObject("button", root)
            .Add<Button>(touched => (touched.Anchor, touched.DesignSize, touched.MouseControl, touched.IsForPointer) =
                ([CENTER, CENTER], new(Target), true, true));
        var text = AddWord(root, "text", "SecondaryTextColor", "CaptionSize");
        root.Add<SpinnerCaption>(caption =>
            (caption.Anchor, caption.SpriteText, caption.Button, caption.ButtonOffset) = ([MIN_SIDE, BOTH_SIDE], text, button, 16));
    }

    /// <summary>
    /// Goes to the CalendarSpinner beside the Caption template. Both use the size tag CaptionSize,
    /// so change the two together.
    /// </summary>
    [Resource("Templates/TimeMachine/CaptionMeasure")]
    private static void CaptionMeasure(SceneObject root) => root.Add<SpriteText>(text =>
        (text.IsSimple, text.Font, text.CharacterSizeTag) = (true, InterfaceFonts.Regular, "CaptionSize"));

    private static void BuildCard<T>(SceneObject root, string? corner) where T : TimeMachineButtonController, new()
    {
        // Smaller depths are nearer the viewer. At 5 the surface lies behind the parts, and with
        // the root at -6 it still ends up at -1.
        root.AddShape("surface", "round-16", "CardColor").SceneObject.LocalPosition = new(0, 0, 5);
        // Without an outer border the full width is that of the room, up to 640. The button row
        // comes to full - 2 * (8 - 0): in a room of 400 it is 384 wide, 8 from each edge.
        Build<T>(root, corner, (machine, animator) => (animator.FullViewXBorder, animator.ButtonsHorizFullBorder, animator.FullViewMaxWidth) = (0, 8, 640));
    }

    /// <summary>
    /// Runs the given action once the machine has its references, but before animator.TimeMachine
    /// is assigned. The action may therefore set properties of both, but must not reach the machine
    /// through the animator.
    /// </summary>
    private static void Build<T>(SceneObject root, string? cornerButton, Action<TimeMachine, TimeMachineAnimator> before)
        where T : TimeMachineButtonController, new()
    {
        // The surface, which stands behind all of its parts, is still in front of what the time machine lies on.
        root.LocalPosition = new(0, 0, -6);
        // The 56 points at each side leave space for reset and bell, which in the full view take 8
        // to 48 from the machine's edge.
        var spinnerRoom = new SceneObject("scale", root).Add<Control>(room =>
            (room.Anchor, room.BorderMin, room.BorderMax) = ([BOTH_SIDE, BOTH_SIDE], new(TopRow, 0), new(TopRow, TopRow)));
        var spinner = AddSpinner(spinnerRoom.SceneObject);
        // Reaches from 58 to 74, so it begins 3 points above the ticks.
        var mark = new SceneObject("mark", spinner.SceneObject) { LocalPosition = new(0, 0, -2) }.Add<Sprite>(line =>
        {
            line.ShowPlain();
            line.Anchor = [CENTER, MAX_SIDE];
            line.DesignSize = new(2, 16);
            line.BorderMax = new(0, MarkTop - TopRow);
            line.ColorTag = "AccentColor";
            line.RoundPixel = true;
        });
        // The words start as children of the scale. ToCompactView moves them to the scale's room,
        // out of reach of its shrinking X scale, and ToFullView puts them back when its animation
        // ends.
        var words = AddWords(spinner);
        var (container, tabs) = AddTabs(root);

        // The width of 0 lasts until the animator's first layout. The upper border then runs from
        // 4, which centres the row in the small view (4 + 40 + 4 = 48), to 60, beside the scale.
        var buttons = new SceneObject("buttons", root) { LocalPosition = new(0, 0, -3) }.Add<Control>(row =>
            (row.Anchor, row.DesignSize) = ([CENTER, MAX_SIDE], new(0, Target)));
        var reset = AddButton<ButtonDisabled>(buttons.SceneObject, "reset", MIN_SIDE, home => home.AddIconLooks("now", "AccentColor"));
        var bell = AddBell(buttons.SceneObject);
        // A child of the root and not of the button row, because it fades out with the small view
        // while reset and bell stay.
        var pick = AddButton<ButtonDisabled>(root, "date", MIN_SIDE, home => home.AddIconLooks("date-time"));
        pick.SceneObject.LocalPosition = new(0, 0, -3);
        (pick.BorderMin, pick.BorderMax) = (new(8, 0), new(0, 8));

        var corner = new SceneObject("corner", root) { LocalPosition = new(0, 0, -3) };
        var cornerControl = corner.Add<Control>(place => (place.Anchor, place.DesignSize, place.BorderMax) = ([MAX_SIDE, MAX_SIDE], new(Target), new(8, 8)));
        // Without a template the controller creates no button, and its Button stays null.
        var controller = corner.Add<T>(its =>
            its.ButtonTemplate = cornerButton == null ? null : Resources.Load<Template>("Templates/TimeMachine/" + cornerButton));

        // Animator and machine refer to each other, so the animator is made first and gets its
        // TimeMachine from the next statement.
        var animator = root.Add<TimeMachineAnimator>(its =>
        {
            (its.TimeSpinner, its.SpinnerContrainer, its.CalendarSpinner, its.TimeTabContainer) = (spinner, spinnerRoom, words, container);
            (its.ButtonsContainter, its.DatePick, its.TopRightButtonContainter) = (buttons, pick, cornerControl);
        });
        animator.TimeMachine = root.Add<TimeMachine>(machine =>
        {
            (machine.Anchor, machine.DesignSize, machine.MouseControl, machine.SpinnerSegmentWidth) = ([CENTER, MAX_SIDE], new(624, 112), true, Segment);
            (machine.DatePick, machine.UpReset, machine.UpBell, machine.TopRightButtonController) = (pick, reset, bell, controller);
            (machine.Animator, machine.TimeTabContainer, machine.TimeSpinner, machine.CalendarSpinner) = (animator, container, spinner, words);
            before(machine, animator);
        });
        tabs.Selected = "hour";
    }

    /// <summary>Makes the time machine small.</summary>
    [Resource("Templates/TimeMachine/Close")]
    private static void Close(SceneObject root) => AddCornerButton(root, "chevron-up");

    [Resource("Templates/TimeMachine/EventTime")]
    private static void EventTime(SceneObject root) => AddCornerButton(root, "calendar");

    private static void AddCornerButton(SceneObject root, string icon)
    {
        root.AddIconLooks(icon);
        root.Add<ButtonDisabled>(button => (button.DesignSize, button.MouseControl) = (new(Target), true));
    }

    /// <summary>
    /// One segment of 60 points spans 64 of the texture, about 1.07 a point. The insets are 5 above
    /// and 56 - 16 - 5 = 35 below, which leaves 16 for the ticks. This counts on a room 56 high, so
    /// a new full height needs a new lower inset.
    /// </summary>
    private static Spinner AddSpinner(SceneObject room) => room.AddFilling<Spinner>("spinner", spinner =>
    {
        (spinner.TextureFolder, spinner.TextureName, spinner.Material) =
            ("Textures/Interface", "time-scale", Resources.Load<Material>("Materials/Interface/faded"));
        (spinner.Direction, spinner.RepeatPos, spinner.UvPerPos, spinner.MovesByPixels) = (Spinner.SliderType.HORIZONTAL, Segment, 64 / Segment, true);
        (spinner.UvSize, spinner.UvHeight, spinner.ColorTag, spinner.RoundPixel) = (new(64, ScaleHeight), ScaleHeight, "TextColor", true);

        // The picture takes only the strip of the ticks, the hand the whole room.
        (spinner.InsetMax, spinner.InsetMin) = (new(0, ScaleTop - TopRow), new(0, TopRow - ScaleHeight - (ScaleTop - TopRow)));
    });

    private static CalendarSpinner AddWords(Spinner spinner)
    {
        var mask = spinner.SceneObject.AddFilling<SpriteMask>("fade");
        mask.Sprite = mask.SceneObject.AddFilling<Sprite>("mask", picture =>
        {
            (picture.Material, picture.TextureFolder, picture.TextureName) =
                (Resources.Load<Material>("Materials/Interface/picture"), "Textures/Interface", "time-fade");
            (picture.UvSize, picture.UvWidth, picture.UvHeight) = (new(256, 4), 256, 4);
        });
        // The words do not exist yet at this call, so they receive the mask through their own
        // SpriteMask property below.
        mask.Add(spinner.SceneObject);
        return spinner.SceneObject.AddFilling<CalendarSpinner>("words", words =>
        {
            words.BorderMax = new(0, WordsTop - TopRow);
            (words.SpriteMask, words.MinCaptionWidth, words.MaxCaptionWidth) = (mask, 40, (int)Segment - 10);
            (words.ItemTemplate, words.TextTemplate) =
                (Resources.Load<Template>("Templates/TimeMachine/Caption"), Resources.Load<Template>("Templates/TimeMachine/CaptionMeasure"));
        });
    }

    private static (TimeTabContainer, TimeTabControl) AddTabs(SceneObject root)
    {
        var home = new SceneObject("tabs", root) { LocalPosition = new(0, 0, -2) };
        var row = new SceneObject("fields", home);
        var fields = new DynamicTimeTab[6];
        string[] names = ["year", "month", "day", "hour", "minute", "second"];
        // The order of names must match the indices used below for Year to Second. Hour, minute
        // and second (3 to 5) are bold in their static text, and the year alone is aligned right.
        for (var i = 0; i < names.Length; i++)
            fields[i] = AddField(row, names[i], isBold: i > 2, isRight: i == 0);
        var colons = (AddPart(row, "colon1", ":", true), AddPart(row, "colon2", ":", true));
        var half = AddPart(row, "half", "AM", true);
        var tabs = row.Add<TimeTabControl>(its =>
        {
            its.Anchor = [CENTER, BOTH_SIDE];
            its.Year = fields[0];
            its.Month = fields[1];
            its.Day = fields[2];
            its.Hour = fields[3];
            its.Minute = fields[4];
            its.Second = fields[5];
            ((its.Colon1, its.Colon2), its.AmPm) = (colons, half);
        });
        // Nearer than the fields, so while active it takes the taps meant for them. The animator
        // switches it off for the full view, and the container's OnLayout gives it its width.
        var open = new SceneObject("open", home) { LocalPosition = new(0, 0, -1) }.Add<Button>(button =>
            (button.Anchor, button.MouseControl) = ([CENTER, BOTH_SIDE], true));
        // The side borders of 48 must equal the animator's SmallViewSide: at a compact width of
        // 376 both leave 280 for the date. Border is for the full view, where 624 - 2 * 56 = 512
        // remain.
        var container = home.Add<TimeTabContainer>(its =>
        {
            (its.Anchor, its.DesignSize, its.BorderMin, its.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 48), new(48, 0), new(48, 0));
            (its.TimeTab, its.FullViewButton, its.Border) = (tabs, open, TopRow);
        });
        return (container, tabs);
    }

    /// <summary>
    /// Makes three versions of the text for the tab to choose from. The parameter isBold affects
    /// just the static one: the on text is always bold, and the off text keeps the default font.
    /// </summary>
    private static DynamicTimeTab AddField(SceneObject row, string name, bool isBold, bool isRight)
    {
        var home = new SceneObject(name, row);
        var room = new SceneObject("room", home).Add<Control>(its => its.Anchor = [CENTER, BOTH_SIDE]);
        var on = new SceneObject("on", room.SceneObject).Add<Control>(its => its.Anchor = [CENTER, BOTH_SIDE]);
        var substrate = on.SceneObject.AddShape("substrate", "round-8", "ButtonColor", its => its.Anchor = [BOTH_SIDE, BOTH_SIDE]);
        var off = new SceneObject("off", room.SceneObject).Add<Control>(its => its.Anchor = [CENTER, BOTH_SIDE]);
        var alignment = isRight ? HorizontalAlignment.Right : HorizontalAlignment.Center;
        var textOn = AddWord(on.SceneObject, "text", "AccentColor", "TitleSize", alignment, InterfaceFonts.Bold);
        var textOff = AddWord(off.SceneObject, "text", "TextColor", "TitleSize", alignment);
        var plain = AddWord(room.SceneObject, "static", "TextColor", "", alignment, isBold ? InterfaceFonts.Bold : null);
        return home.Add<DynamicTimeTab>(tab =>
        {
            (tab.Anchor, tab.DesignSize) = ([MIN_SIDE, CENTER], new(Target, 36));
            (tab.OnSign, tab.OffSign, tab.Container, tab.Substrate) = (on, off, room, substrate);
            (tab.TextOn, tab.TextOff, tab.TextStatic) = (textOn, textOff, plain);
        });
    }

    /// <summary>
    /// Both states get the same text, and isBold applies to the on state alone.
    /// </summary>
    private static StaticTimeTab AddPart(SceneObject row, string name, string text, bool isBold)
    {
        var home = new SceneObject(name, row);
        var (on, off) = (AddWord(home, "on", "TextColor", "", font: isBold ? InterfaceFonts.Bold : null), AddWord(home, "off", "TextColor", "TitleSize"));
        (on.Text, off.Text) = (text, text);
        return home.Add<StaticTimeTab>(part => (part.Anchor, part.DesignSize, part.On, part.Off) = ([MIN_SIDE, CENTER], new(6, 36), on, off));
    }

    /// <summary>One line that is never cut.</summary>
    private static SpriteText AddWord(SceneObject parent, string name, string color, string size,
        HorizontalAlignment alignment = HorizontalAlignment.Center, SpriteFontDefinition? font = null) =>
        parent.AddText(name, "", color, size, text =>
        {
            (text.TruncateMode, text.HorizontalAlignment) = (TruncateMode.DoNothing, alignment);
            if (font != null)
                text.Font = font;
        });

    /// <summary>
    /// The looks are made first, so the pictures are already children of the object when the button
    /// component is added.
    /// </summary>
    private static T AddButton<T>(SceneObject parent, string name, AnchorRule side, Action<SceneObject> looks) where T : Button, new()
    {
        var home = new SceneObject(name, parent);
        looks(home);
        return home.Add<T>(button => (button.Anchor, button.DesignSize, button.MouseControl) = ([side, MAX_SIDE], new(Target), true));
    }

    private static ButtonDoubleState AddBell(SceneObject parent) => AddButton<ButtonDoubleState>(parent, "bell", MAX_SIDE, home =>
    {
        home.AddShape("pressed", "round-8", "ButtonPressedColor").SceneObject.AddIcon("icon", "bell");
        var normal = home.AddFilling<Control>("normal").SceneObject;
        normal.AddIcon("enabled", "bell");
        normal.AddIcon("disabled", "bell", "SecondaryTextColor");
    });
}
