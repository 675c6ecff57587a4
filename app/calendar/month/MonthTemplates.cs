using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The month pager and its parts.</summary>
internal static class MonthTemplates
{
    [Resource("Templates/Calendar/Months")]
    private static void Months(SceneObject root) => root.Add<DateTables>(pager =>
    {
        (pager.Anchor, pager.MouseControl) = ([BOTH_SIDE, MAX_SIDE], true);
        pager.TableTemplate = Resources.Load<Template>("Templates/Calendar/Month");
    });

    [Resource("Templates/Calendar/Month")]
    private static void Month(SceneObject root) => root.Add<DateTable>(table =>
    {
        table.Anchor = [MIN_SIDE, MAX_SIDE];
        (table.CellTemplate, table.CellTemplateButton) =
            (Resources.Load<Template>("Templates/Calendar/Weekday"), Resources.Load<Template>("Templates/Calendar/Day"));
    });

    [Resource("Templates/Calendar/Weekday")]
    private static void Weekday(SceneObject root)
    {
        var text = AddText(root, "SecondaryTextColor", "CaptionSize");
        root.Add<DateCell>(cell => (cell.Anchor, cell.Date) = ([MIN_SIDE, MAX_SIDE], text));
    }

    [Resource("Templates/Calendar/Day")]
    private static void Day(SceneObject root)
    {
        var chosen = root.AddShape("chosen", "round-8", "ButtonColor");
        var button = root.AddFilling<Button>("button", its => its.MouseControl = true);
        button.SceneObject.AddFilling<Control>("normal");
        button.SceneObject.AddShape("pressed", "round-8", "ButtonPressedColor");
        var text = AddText(root, "CalendarTextNormal", "TextSize");
        root.Add<DateCell>(cell =>
        {
            (cell.Anchor, cell.Date, cell.Button, cell.Substrates) = ([MIN_SIDE, MAX_SIDE], text, button, [null, null, chosen]);
            (cell.DotTemplate, cell.FrameTemplate) =
                (Resources.Load<Template>("Templates/Calendar/EventDot"), Resources.Load<Template>("Templates/Calendar/Today"));
        });
    }

    [Resource("Templates/Calendar/EventDot")]
    private static void EventDot(SceneObject root) => root.Add<Sprite>(dot =>
    {
        dot.ShowIcon("disc-20");
        (dot.Anchor, dot.DesignSize, dot.BorderMin, dot.ColorTag) = ([MIN_SIDE, MIN_SIDE], new(4), new(11, 3), "SecondaryTextColor");
    });

    [Resource("Templates/Calendar/Today")]
    private static void Today(SceneObject root) => root.Add<Sprite9>(frame =>
    {
        frame.ShowShape("frame-8");
        (frame.Anchor, frame.ColorTag, frame.RoundPixel) = ([BOTH_SIDE, BOTH_SIDE], "AccentColor", true);
    });

    private static SpriteText AddText(SceneObject root, string color, string size) =>
        root.AddText("date", "", color, size, text => text.HorizontalAlignment = HorizontalAlignment.Center);
}
