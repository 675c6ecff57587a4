using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Service.Links;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// What taps on the card lead to.
public sealed partial class EventInfoCard
{
    private const string Reminder = "EventNotification";

    private static IReminderAlertController? Reminders => ServiceInitializer.Instance<IReminderAlertController>();

    /// <summary>The moment that the card shows.</summary>
    private (SkyParams Params, bool Now) Moment => (_state!.CurrentParams, _state.IsNow);

    private void Connect()
    {
        _timeMachine.NotificationSet += OnNotificationSet;
        _timeMachine.NotificationDisabled += OnNotificationDisabled;
        _tabControl.OnElementSelected = (_, sender) => SelectTab(sender.SceneObject.Name, true);
        _favoritesCheckBox.OnButtonClick = OnFavoriteClicked;
        _header.ShareClicked = _ => ServiceInitializer.Instance<ScreenSharing>()?.Share(_state!);
        _openMapButton?.OnButtonClick = _ => Open(new EventVisibilityMapPanelState(_state!.CalendarEvent, NavigationSource.Button));

        _topBlock.TagClicked += (_, index, _) =>
        {
            if (_infoProvider?.RelatedObjects is { } objects && index < objects.Length)
                OpenObject(objects[index]);
        };
        _topBlock.MoreClicked += _ => OpenConnectedObjects();
        _topBlock.EventTimeClicked = _bannerTab.EventTimeClicked = OnEventTimeClicked;
        _topBlock.EventTimeLongPressed = _bannerTab.EventTimeLongPressed = (_, param) => Remind(param, ReminderSource.EventTime);
        _bannerTab.ObjectSelected = OpenObject;
        _bannerTab.ViewAllConnectedObjectsClicked = OpenConnectedObjects;
        _bannerTab.HrefClicked = OpenURLManager.OpenURL;
        _figuresTab.JdLongPressed = (_, param) => RemindOfMoment(param, ReminderSource.AltitudeGraph);
    }

    private void Open(IPanelState state) => _navigation?.Open(state);
    private void OpenObject(SkyObject obj) => Open(new ObjectInfoCardState(obj, Moment, NavigationSource.Tag));
    private void OpenConnectedObjects() => Open(new ConnectedObjectsViewState(_state!.CalendarEvent, Moment, NavigationSource.Tag));

    private void Remind(SkyParams param, ReminderSource source)
    {
        if (_state?.CalendarEvent is { } e)
            Reminders?.CreateReminderForSave(new(Reminder, param, e, NotificationType.Event), this, source);
    }

    /// <summary>Once the event is over, of what it was about.</summary>
    private void RemindOfMoment(SkyParams param, ReminderSource source)
    {
        if (_state?.CalendarEvent is { } e && SkyCoreBase.Navigator is { } navigator && EventsHere.Of(e, param, navigator).Over < param.Jd
            && ServiceInitializer.Instance<IObjects>() is { } objects && e.ObjectToSelect(objects) is { } its)
            Reminders?.CreateReminderForSave(new("SkyObjectNotification", param, its, Notification.GetNotificationType(its, param.Jd, navigator)),
                this, source);
        else
            Remind(param, source);
    }

    /// <summary>The card makes room, then the sky shows the event.</summary>
    private void OnEventTimeClicked(CalendarEvent e, SkyParams param)
    {
        _state?.Source = NavigationSource.EventTime;
        _navigation?.MinimizeTopPanel(() => ServiceInitializer.Instance<ISelector>()?.Select(e, param, false));
    }

    /// <summary>A full store refuses: the star shows what it says.</summary>
    private void OnFavoriteClicked(Button sender)
    {
        if (_favoritesProvider is not { } favorites || _state?.CalendarEvent is not { } e)
            return;
        if (_favoritesCheckBox.On)
            favorites.Add(e, this, NavigationSource.Button);
        else
            favorites.Remove(e, this, NavigationSource.Button);
        _favoritesCheckBox.SetOn(favorites.Contains(e));
    }

    private void OnNotificationSet(double jd) => RemindOfMoment(new(jd, _param), ReminderSource.TimeMachine_Figurs);
    private void OnNotificationDisabled() => Reminders?.NotificationBellDisabled();
    private void OnMinimizationStarted(NavigationManager sender, INavigationPanel panel) => _timeMachine.Stop();

    /// <summary>An answer for an event that isn't shown any more changes nothing.</summary>
    private void ShowMapButton(EventInfoCardState state)
    {
        if (_openMapButton is not { } button)
            return;
        (button.alpha, button.MouseControl) = (0, false);
        EventVisibilityMapDownloader.DownloadSvg(state.CalendarEvent, (saved, _) =>
        {
            if (saved && _state == state && button.IsAlive())
                (button.alpha, button.MouseControl) = (1, true);
        });
    }
}
