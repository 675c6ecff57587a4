using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Controls.Notifications;

/// <summary>The row of a reminder: what it is about, when that is and where, and when the user is told.</summary>
public class NotificationCell : Control
{
    private const float LineHeight = 16;

    // From the top of the row: usually, and where the third line takes two.
    private static readonly (float Title, float Time) _usual = (29, 50), _tall = (12, 33);

    private Notification _notification = null!;

    public event NotificationCellEventHandler? NotificationClick;
    public event NotificationCellEventHandler? NotificationEdit;
    public event NotificationCellEventHandler? NotificationDelete;

    // From the template.
    public Button? FrameButton { get; set; }
    public Button? EditButton { get; set; }
    public Button? DeleteButton { get; set; }
    public SpriteText? Title { get; set; }
    public SpriteText? Time { get; set; }
    public SpriteText? Location { get; set; }
    public SpriteText? Interval { get; set; }
    public SpriteText? Object { get; set; }
    public CompositeIcon? Picture { get; set; }

    /// <summary>In place of the picture, for a direction in the sky.</summary>
    public Control? DirectionMark { get; set; }

    /// <summary>Before the name of an automatic one.</summary>
    public Control? EveryPassMark { get; set; }

    /// <summary>Between this row and the next.</summary>
    public Control? Separator { get; set; }

    public void UpdateCell(Notification notification)
    {
        _notification = notification;
        var isKnown = notification.Param.Jd > 0;
        Title?.Text = notification.Name ?? "";
        Time?.Text = isKnown ? notification.FormatFullDate()
            : Localization.Localize(notification.ConnectedObject is { } its && BasePassesList.KnownDaysOf(its, TimeUtils.GetNowJD()) > 0
                ? "NO_VISIBLE_PASSES" : "PASSES_NO_ORBIT");
        Time?.ColorTag = isKnown ? "AccentColor" : "TextColor";
        var isMissed = isKnown && notification.IsMissed;
        Interval?.ColorTag = isMissed ? "AlertRequiredField" : "SecondaryTextColor";
        Interval?.Text = isMissed ? Localization.Localize("REMINDER_MISSED")
            : isKnown ? notification.FormatAlert()
            : $"- ({Notification.FormatTimeComment(notification.AlertTime)})";
        Location?.Text = notification is { IsAutomatic: true, Location.Kind: Ostrel.Location.Type.GPS }
            ? Localization.Localize("LOCATION_DEVICE")
            : notification.FormatLocation();
        Object?.Text = notification.FormatSubject();
        ShowPicture(notification);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    /// <summary>A sentence in place of a time needs the whole width, twice, and the room of the first line.</summary>
    public override void OnLayout()
    {
        if (Time is not { Parent: { } texts } time)
            return;

        // What holds the texts is laid out only after this, and in a new row for the first time.
        var isTall = time.GetTextSizeSimple(time.Text).X > texts.ExpectedSize(this, true).X;
        var (title, top) = isTall ? _tall : _usual;
        Title?.BorderMax = new(0, title);
        EveryPassMark?.BorderMax = new(0, title + 1);
        (time.BorderMax, time.DesignSize, time.Multiline) = (new(0, top), new(0, isTall ? 2 * LineHeight : LineHeight), isTall);
        Object?.Alpha = isTall ? 0 : 1;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FrameButton?.OnButtonClick = _ => NotificationClick?.Invoke(_notification);
        EditButton?.OnButtonClick = _ => NotificationEdit?.Invoke(_notification);
        DeleteButton?.OnButtonClick = _ => NotificationDelete?.Invoke(_notification);
    }

    private void ShowPicture(Notification notification)
    {
        Picture?.Clear();
        var isDirection = notification is { ObjectKey: null, EventKey: null, ConnectedEvent: null };
        DirectionMark?.SceneObject.Active = isDirection;
        if (isDirection || Picture is not { } picture)
            return;
        var size = picture.DesignSize;
        picture.Init(notification.ConnectedEvent is { } its
            ? ServiceInitializer.Instance<IIconInfoProvider>()?.GetIconInfo(its, ServiceInitializer.Instance<IObjects>(), notification.Param)
            : new(size.X, size.Y, [new(size.X, size.Y, CompositeIcon.REPLACEABLE_PATH, 0, 0)]) { SavedObject = notification.ConnectedObject });
    }
}
