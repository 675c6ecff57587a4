using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.UI.Controls.Notifications;

/// <summary>The row of a reminder: what it is about, when that is and where, and when the user is told.</summary>
public class NotificationCell : Control
{
    private const float PlaceGap = 6;

    private Notification _notification = null!;

    public event NotificationCellEventHandler? NotificationClick;
    public event NotificationCellEventHandler? NotificationEdit;
    public event NotificationCellEventHandler? NotificationDelete;

    // From the template.
    public Button? _frameButton { get; set; }
    public Button? _editButton { get; set; }
    public Button? _deleteButton { get; set; }
    public SpriteText? _title { get; set; }
    public SpriteText? _time { get; set; }
    public SpriteText? _location { get; set; }
    public SpriteText? _interval { get; set; }
    public SpriteText? _object { get; set; }
    public CompositeIcon? Picture { get; set; }

    /// <summary>In place of the picture, for a direction in the sky.</summary>
    public Control? DirectionMark { get; set; }

    /// <summary>Between this row and the next.</summary>
    public Control? Separator { get; set; }

    public void UpdateCell(Notification notification)
    {
        _notification = notification;
        var isKnown = notification.Param.Jd > 0;
        _title?.Text = notification.Name ?? "";
        _time?.Text = isKnown ? notification.FormatFullDate() : Localization.Localize(HasOldElements(notification) ? "PASSES_NO_ORBIT" : "NO_VISIBLE_PASSES");
        _interval?.Text = isKnown
            ? $"{notification.FormatDate(notification.AlertTime)} {notification.FormatTime(notification.AlertTime, comment: true)}"
            : $"- ({Notification.FormatTimeComment(notification.AlertTime)})";
        _location?.Text = notification is { IsAutomatic: true, Location.type: Location.Type.GPS }
            ? Localization.Localize("LOCATION_DEVICE")
            : notification.FormatLocation();
        _object?.Text = notification.FormatSubject();
        ShowPicture(notification);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    public override void OnLayout()
    {
        if (_time is { } time)
            _location?.BorderMin = new(time.GetTextWidth(time.Text) + PlaceGap, 0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _frameButton?.OnButtonClick = _ => NotificationClick?.Invoke(_notification);
        _editButton?.OnButtonClick = _ => NotificationEdit?.Invoke(_notification);
        _deleteButton?.OnButtonClick = _ => NotificationDelete?.Invoke(_notification);
    }

    /// <summary>Nobody knows then whether there are passes.</summary>
    private static bool HasOldElements(Notification notification) =>
        notification.ConnectedObject is null || (notification.ConnectedObject is ISatelliteValidInterval satellite
            && satellite.ValidInterval(TimeUtils.GetNowJD()) == null);

    private void ShowPicture(Notification notification)
    {
        Picture?.Clear();
        var isDirection = notification is { ObjectKey: null, EventKey: null, ConnectedEvent: null };
        DirectionMark?.SceneObject.Active = isDirection;
        if (isDirection || Picture is not { } picture)
            return;
        var size = picture.DesignSize;
        picture.Init(notification.ConnectedEvent is { } its
            ? ServiceInitializer.Instance<IIconInfoProvider>()?.GetIconInfo(its, ServiceInitializer.Instance<IObjects>())
            : new(size.X, size.Y, [new(size.X, size.Y, CompositeIcon.REPLACEABLE_PATH, 0, 0)]) { SavedObject = notification.ConnectedObject });
    }
}
