using System.Numerics;
using Ostrel.NoctovaPro.UI.Controls.Notifications;
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The panel of the reminders and its rows.</summary>
internal static class ReminderTemplates
{
    private const string Rows = "Templates/Rows/";

    // Points, from the edges of the row.
    private const float Height = 114, IconLeft = 20, IconSize = 56, TextLeft = 92;
    private const float TargetRight = 12, TargetSize = 40, TextRight = TargetRight + (2 * TargetSize) + 8;
    private const float MarkSize = 18, MarkSpace = 24;

    /// <summary>In front of the row's own button.</summary>
    private const float Front = -1;

    [Resource("Templates/Panels/" + nameof(NotificationsPanel))]
    private static void Panel(SceneObject root)
    {
        var room = root.AddPanelColumn();
        var bar = room.AddTitle();
        var area = room.AddFilling<Control>("area", it => it.BorderMax = new(0, PanelParts.ContentTop + PanelParts.TitleRow)).SceneObject;
        var list = area.AddReminders();
        root.Add<NotificationsPanel>(panel => (panel.Anchor, panel.MenuBar, panel.NotificationsList) = ([BOTH_SIDE, BOTH_SIDE], bar, list));
    }

    /// <summary>The list, with what it says while it is empty.</summary>
    public static NotificationsList AddReminders(this SceneObject room)
    {
        var (hint, _) = room.AddHint("bell-off", "%%EMPTY_NOTIFICATIONS_LIST_TITLE%%");
        return room.AddFilling<NotificationsList>("list", it =>
        {
            (it.FloatingHeader, it.MaxInset, it.DescriptionContainer) = (false, InterfaceScript.ListInset, hint);
            (it.NotificationCellTemplate, it.AutoNotificationCellTemplate) =
                (Resources.Load<Template>(Rows + "NotificationCell"), Resources.Load<Template>(Rows + "AutoNotificationCell"));
        });
    }

    [Resource(Rows + "NotificationCell")]
    private static void Row(SceneObject root) => AddRow(root, isAutomatic: false);

    [Resource(Rows + "AutoNotificationCell")]
    private static void AutomaticRow(SceneObject root) => AddRow(root, isAutomatic: true);

    private static void AddRow(SceneObject root, bool isAutomatic) => root.Add<NotificationCell>(cell =>
    {
        (cell.Anchor, cell.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, Height));
        cell.FrameButton = RowTemplates.AddFrame(root);
        cell.Picture = new SceneObject("picture", root).Add<CompositeIcon>(icon => (icon.Anchor, icon.DesignSize, icon.BorderMin, icon.ComponentTemplate) =
            ([MIN_SIDE, CENTER], new(IconSize), new(IconLeft, 0), Resources.Load<Template>(Rows + "IconPart")));
        cell.DirectionMark = new SceneObject("direction", root).Add<Control>(mark =>
            (mark.Anchor, mark.DesignSize, mark.BorderMin) = ([MIN_SIDE, CENTER], new(IconSize), new(IconLeft, 0)));
        cell.DirectionMark.SceneObject.AddShape("disc", "round-28", "CardColor");
        cell.DirectionMark.SceneObject.AddIcon("icon", "locate", "IconColor");
        (cell.EditButton, cell.DeleteButton) = (AddTarget(root, "edit", 1), AddTarget(root, "delete", 0));

        var texts = new SceneObject("texts", root) { LocalPosition = new(0, 0, Front) };
        texts.Add<Control>(area => (area.Anchor, area.BorderMin, area.BorderMax) = ([BOTH_SIDE, BOTH_SIDE], new(TextLeft, 0), new(TextRight, 0)));
        cell.Object = AddLine(texts, "object", 12, "SecondaryTextColor");
        cell.Title = texts.AddText("title", "", "TextColor", "TextSize", text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, 20);
            text.BorderMin = new(isAutomatic ? MarkSpace : 0, 0);
            text.BorderMax = new(0, 29);
            text.MinCharacterSize = 13;
        });
        (cell.Time, cell.Location) = (AddLine(texts, "time", 50, "AccentColor"), AddLine(texts, "location", 86, "TextColor"));
        cell.Time.MinCharacterSize = 11;

        // Below the buttons: places may have long names.
        cell.Location.BorderMax += new Vector2(TargetRight - TextRight, 0);
        cell.Interval = AddLine(texts, "interval", 68, "SecondaryTextColor");
        cell.Interval.BorderMin = new(MarkSpace, 0);
        AddMark(texts, "bell", 67);
        if (isAutomatic)
            cell.EveryPassMark = AddMark(texts, "rotate", 30);
        cell.Separator = root.AddLine("separator", inset: TextLeft);
        cell.Separator.BorderMax = default;
    });

    private static Button AddTarget(SceneObject parent, string icon, int fromRight)
    {
        var target = new SceneObject(icon, parent) { LocalPosition = new(0, 0, Front) };
        target.AddIconLooks(icon);
        return target.Add<Button>(button => (button.Anchor, button.DesignSize, button.BorderMax, button.MouseControl) =
            ([MAX_SIDE, CENTER], new(TargetSize), new(TargetRight + (fromRight * TargetSize), 0), true));
    }

    private static SpriteText AddLine(SceneObject parent, string name, float top, string color) => parent.AddText(name, "", color, "CaptionSize", text =>
        (text.Anchor, text.DesignSize, text.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 16), new(0, top)));

    private static Sprite AddMark(SceneObject parent, string icon, float top) => parent.AddIcon(icon, icon, "SecondaryTextColor", MarkSize, mark =>
        (mark.Anchor, mark.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(0, top)));
}
