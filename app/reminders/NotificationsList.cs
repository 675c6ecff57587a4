using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Service.Notification;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Controls.Notifications;

/// <summary>The user's reminders, one a row: those set by hand, and one for each object of whose every pass the user wants to hear.</summary>
/// <remarks>It begins at the top when it opens; whatever changes meanwhile leaves it where it is.</remarks>
public class NotificationsList : ListControl
{
    private INotificationProvider? _notificationProvider;
    private ISkyObjectAutoNotificationProvider? _skyObjectAutoNotificationProvider;
    private Notification[] _notificationsToShow = [];

    // What the rows were made of, and until when they are true.
    private object? _shownPasses;
    private DateTime _nextFireDate = DateTime.MaxValue;
    private DateTime _shownAt;

    // From the template.
    public Template? NotificationCellTemplate { get; set; }
    public Template? AutoNotificationCellTemplate { get; set; }

    /// <summary>Shown while there are none, with the text in its child "Description".</summary>
    public Control? DescriptionContainer { get; set; }

    private static IReminderAlertController? Alerts => ServiceInitializer.Instance<IReminderAlertController>();
    private static NavigationManager? Navigation => ServiceInitializer.Instance<NavigationManager>();

    /// <param name="skyObjectAutoNotificationProvider">Without it only those set by hand are shown.</param>
    public void Init(INotificationProvider? notificationProvider, ISkyObjectAutoNotificationProvider? skyObjectAutoNotificationProvider)
    {
        _notificationProvider?.EventNotificationReceived -= NotificationReceived;
        (_notificationProvider, _skyObjectAutoNotificationProvider) = (notificationProvider, skyObjectAutoNotificationProvider);
        _notificationProvider?.EventNotificationReceived += NotificationReceived;
        DescriptionContainer?.SceneObject.Find("Description")?.Get<SpriteText>()?.Text = Localization.Localize("EMPTY_NOTIFICATIONS_LIST_DESCRIPTION");
        UpdateContent();
    }

    /// <summary>Reads the reminders anew.</summary>
    public void UpdateContent()
    {
        UpdateNotificationsToShow();
        DescriptionContainer?.SceneObject.Active = _notificationsToShow.Length == 0;
        ResetContent();
    }

    public override int SectionCount() => 1;
    public override int ItemCount(int section) => _notificationsToShow.Length;
    public override float GetItemSpace(int section, int index) => NotificationCellTemplate?.Peek<NotificationCell>()?.DesignSize.Y ?? 0;

    public override Control? CreateItem(int section, int index)
    {
        var reminder = _notificationsToShow[index];
        if ((reminder.IsAutomatic ? AutoNotificationCellTemplate : NotificationCellTemplate)?.Create(SceneObject).Get<NotificationCell>() is not { } cell)
            return null;
        cell.NotificationClick += NotificationCellOnClick;
        cell.NotificationEdit += NotificationCellOnEdit;
        cell.NotificationDelete += NotificationCellOnDelete;
        cell.Separator?.SceneObject.Active = !IsLastItemInSection(section, index);
        cell.UpdateCell(reminder);
        return cell;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateContent();
        ScrollToPos(0, animated: false, discrete: false);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();

        // A clock that was put back brings back what seemed to be missed.
        var now = WallClock.Utc;
        if (now >= _nextFireDate || now < _shownAt || !ReferenceEquals(_shownPasses, _skyObjectAutoNotificationProvider?.ActualNotifications))
            UpdateContent();
    }

    protected override void Ended()
    {
        base.Ended();
        _notificationProvider?.EventNotificationReceived -= NotificationReceived;
    }

    private void UpdateNotificationsToShow()
    {
        var passes = _skyObjectAutoNotificationProvider?.ActualNotifications;
        _shownPasses = passes;
        _notificationsToShow =
        [
            .. (_notificationProvider?.Notifications ?? []).Where(static its => !its.IsAutomatic)
                .Concat((passes ?? []).Select(static its => NextPass(its.Template, its.Notifications)))
                .OrderBy(static its => its.Param.Jd).ThenBy(static its => its.Name, StringComparer.CurrentCulture),
        ];
        var now = _shownAt = WallClock.Utc;

        // What is due in this very frame is told, and gone, in the next.
        _nextFireDate = _notificationsToShow.Min(its => its.Param.Jd > 0 && its.FireDate > now.AddMinutes(-1) ? its.FireDate : null) ?? DateTime.MaxValue;
    }

    /// <summary>Always a copy, which a dialog may change: its owner keeps the pattern.</summary>
    internal static Notification NextPass(Notification template, List<LocalNotification> passes)
    {
        var (now, objects) = (WallClock.Utc, ServiceInitializer.Instance<IObjects>());
        foreach (var message in passes)
            if (message.FireDate > now && Notification.FromLocal(message, null, objects) is { } next)
            {
                (next.Id, next.IsEdited, next.CreatedInCurrentSession) = (template.Id, template.IsEdited, template.CreatedInCurrentSession);
                return next;
            }

        return template.At(template.Param);
    }

    private void NotificationReceived(Notification notification) => UpdateContent();

    private void NotificationCellOnClick(Notification notification)
    {
        if (notification.Param.Jd > 0)
            Alerts?.ChangeTimeLocationAlert(isWanted => Show(isWanted, () => _notificationProvider?.SelectNotification(notification)));
        else if (notification.ConnectedObject is { } its)
            Alerts?.SelectNoPassesObjectAlert(its, isWanted => Show(isWanted, () => ServiceInitializer.Instance<ISelector>()?.Select(its)));

        static void Show(bool isWanted, Action select)
        {
            if (isWanted)
                Navigation?.MinimizeTopPanel(select);
        }
    }

    private void NotificationCellOnEdit(Notification notification) => Alerts?.EditReminder(notification, isChanged =>
    {
        if (!isChanged)
            return;
        if (notification.IsAutomatic)
            _skyObjectAutoNotificationProvider?.AddOrUpdate(notification, _ => UpdateContent());
        else
            AfterChange(() => Store(notification));
    });

    /// <summary>Its old time may have come while its owner was choosing the new one: then it is gone, and begins anew.</summary>
    private void Store(Notification notification)
    {
        if (_notificationProvider?.HasNotification(notification) == false)
        {
            notification.Id = 0;
            _notificationProvider.Add(notification);
        }
        else
        {
            _notificationProvider?.Update(notification);
        }
    }

    private void NotificationCellOnDelete(Notification notification) => Alerts?.DeleteReminder(notification, isWanted =>
    {
        if (!isWanted)
            return;
        if (notification.IsAutomatic)
            _skyObjectAutoNotificationProvider?.Remove(notification, _ => UpdateContent());
        else
            AfterChange(() => _notificationProvider?.Remove(notification));
    });

    /// <summary>One of the user's own less, or an earlier one, may let another pass in.</summary>
    private void AfterChange(Action change)
    {
        change();
        _skyObjectAutoNotificationProvider?.UpdateNotifications(null);
        UpdateContent();
    }
}
