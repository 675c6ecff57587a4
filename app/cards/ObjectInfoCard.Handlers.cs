using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Service.Links;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// What taps on the card lead to.
public sealed partial class ObjectInfoCard
{
    private const string ObjectReminder = "SkyObjectNotification", EventReminder = "EventNotification";

    private static ISelector? Sky => ServiceInitializer.Instance<ISelector>();
    private static INotificationProvider? Notifications => ServiceInitializer.Instance<INotificationProvider>();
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
        _tagList.TagClicked += (_, index, _) => OnTagClicked(index);
        _tagList.MoreClicked += _ => OpenConnectedObjects();
        _figureTabs.OnElementSelected += (_, _) => UpdateFigureTabContentMode(true);

        _bannerTab.ObjectSelected = obj => Open(new ObjectInfoCardState(obj, Moment, NavigationSource.Tag));
        _bannerTab.ViewAllConnectedObjectsClicked = OpenConnectedObjects;
        _bannerTab.HrefClicked = OpenURLManager.OpenURL;

        _figuresTab.JdLongPressed = (obj, param, type) => Remind(new(ObjectReminder, param, obj, type), ReminderSource.AltitudeGraph);
        _figuresTab.ObjectSpaceClicked = (body, moment, tan, rotation) =>
            Open(new SpaceInfoCardState(body, NavigationSource.Button, moment, true) { UserTan = tan, UserRotation = rotation });

        _eventsTab.ViewAllPassesClicked = () => Open(new PassesViewState(_state!.Object, Moment, NavigationSource.Button));
        _eventsTab.ViewAllEventsClicked = () => Open(new ConnectedEventsViewState(_infoProvider!, Moment, NavigationSource.Button));
        _eventsTab.PassClicked = OnPassClicked;
        _eventsTab.PassLongPressed = (obj, param, type) => Remind(new(ObjectReminder, param, obj, type), ReminderSource.Passes);
        _eventsTab.PassesReminderClicked = OnPassesReminderClicked;
        _eventsTab.EventTimeClicked = OnEventTimeClicked;
        _eventsTab.EventTimeLongPressed = (e, param) =>
            Remind(new(EventReminder, param, e, _state!.Object, NotificationType.Event), ReminderSource.EventCell);
        _eventsTab.EventViewInSkyClicked = OnEventViewInSkyClicked;
        _eventsTab.EventSelected = e => Open(new EventInfoCardState(e, MomentOf(e), NavigationSource.Item));
    }

    private void Open(IPanelState state) => _navigation?.Open(state);
    private void OpenConnectedObjects() => Open(new ConnectedObjectsViewState(_state!.Object, Moment, NavigationSource.Tag));
    private void Remind(Notification notification, ReminderSource source) => Reminders?.CreateReminderForSave(notification, this, source);

    /// <summary>As from the calendar.</summary>
    private (SkyParams, bool) MomentOf(CalendarEvent e) =>
        TimeRulesHelper.GetSkyParams(_state!.TimeProvider!, _state.LocationProvider!.CurrentLocation, _state.CurrentJd, e);

    /// <summary>The card makes room, then the sky shows its object.</summary>
    private void ShowInSky(NavigationSource source, Action<ISelector, SkyObject> select)
    {
        var obj = _state!.Object;
        _state.Source = source;
        _navigation?.MinimizeTopPanel(() =>
        {
            if (Sky is { } sky)
                select(sky, obj);
        });
    }

    private void OnTagClicked(int index)
    {
        if (_infoProvider?.ConnectedObjectsByMagnitude is { } objects && index < objects.Length)
            Open(new ObjectInfoCardState(objects[index], Moment, NavigationSource.Tag));
    }

    /// <summary>A full store refuses: the star shows what it says.</summary>
    private void OnFavoriteClicked(Button sender)
    {
        if (_favoritesProvider is not { } favorites || _state?.Object is not { } obj)
            return;
        if (_favoritesCheckBox.On)
            favorites.Add(obj, this, NavigationSource.Button);
        else
            favorites.Remove(obj, this, NavigationSource.Button);
        _favoritesCheckBox.SetOn(favorites.Contains(obj));
    }

    private void OnPassClicked(SkyObject obj, SkyParams param, NotificationType type)
    {
        Notifications?.PrepareNotification(obj, param, type);
        ShowInSky(NavigationSource.ObjectTime, (sky, its) => sky.Select(its, param, false));
    }

    private void OnEventTimeClicked(CalendarEvent e, SkyParams param) =>
        ShowInSky(NavigationSource.EventTime, (sky, its) => sky.Select(e, param, false, its));

    private void OnEventViewInSkyClicked(CalendarEvent e)
    {
        var (param, now) = MomentOf(e);
        ShowInSky(NavigationSource.EventViewInSky, (sky, its) => sky.Select(e, param, now, its));
    }

    private void OnPassesReminderClicked()
    {
        if (_state is not { LocationProvider: { } place, Object: { } obj }
            || ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>() is not { } reminders)
            return;
        if (reminders.CreateTemplateNotification((obj.type, obj.id), place.CurrentLocation, place.TimeZone) is { } template)
            Remind(template, ReminderSource.Passes);
    }

    private void OnNotificationSet(double jd)
    {
        if (_state?.Object is not { } obj || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        var source = _state.TabName switch
        {
            "1" => ReminderSource.TimeMachine_Figurs,
            "2" => ReminderSource.TimeMachine_Events,
            _ => ReminderSource.TimeMachine,
        };
        Remind(new(ObjectReminder, new(jd, _param), obj, Notification.GetNotificationType(obj, jd, sky.Navigator)), source);
    }

    private void OnNotificationDisabled() => Reminders?.NotificationBellDisabled();
    private void OnMinimizationStarted(NavigationManager sender, INavigationPanel panel) => _timeMachine.Stop();
}
