using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Service.Links;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// What taps on the card lead to.
public sealed partial class ObjectInfoCard
{
    private static ISelector? Sky => ServiceInitializer.Instance<ISelector>();
    private static INotificationProvider? Notifications => ServiceInitializer.Instance<INotificationProvider>();

    protected override void OnCreate()
    {
        base.OnCreate();
        TabControl.Init([Localization.Localize("INFO_CARD_ABOUT"), Localization.Localize("INFO_CARD_FIGURES"), Localization.Localize("INFO_CARD_EVENTS")]);
        TagList.TagClicked += (_, index, _) => OnTagClicked(index);
        TagList.MoreClicked += _ => OpenConnectedObjects();
        FigureTabs.OnElementSelected += (_, _) => UpdateFigureTabContentMode(true);

        BannerTab.ObjectSelected = obj => Open(new ObjectInfoCardState(obj, Moment, NavigationSource.Tag));
        BannerTab.ViewAllConnectedObjectsClicked = OpenConnectedObjects;
        BannerTab.HrefClicked = OpenURLManager.OpenURL;

        FiguresTab.JdLongPressed = (obj, param, type) => Remind(new(Notification.OfObject, param, obj, type), ReminderSource.AltitudeGraph);
        FiguresTab.ObjectSpaceClicked = (body, moment, tan, rotation) =>
            Open(new SpaceInfoCardState(body, NavigationSource.Button, moment, true) { UserTan = tan, UserRotation = rotation });

        EventsTab.ViewAllPassesClicked = () => Open(new PassesViewState(ShownState!.Object, Moment, NavigationSource.Button));
        EventsTab.ViewAllEventsClicked = () => Open(new ConnectedEventsViewState(_infoProvider!, Moment, NavigationSource.Button));
        EventsTab.PassClicked = OnPassClicked;
        EventsTab.PassLongPressed = (obj, param, type) => Remind(new(Notification.OfObject, param, obj, type), ReminderSource.Passes);
        EventsTab.PassesReminderClicked = OnPassesReminderClicked;
        EventsTab.EventTimeClicked = OnEventTimeClicked;
        EventsTab.EventTimeLongPressed = (e, param) =>
            Remind(new(Notification.OfEvent, param, e, ShownState!.Object, NotificationType.Event), ReminderSource.EventCell);
        EventsTab.EventViewInSkyClicked = OnEventViewInSkyClicked;
        EventsTab.EventSelected = e => Open(new EventInfoCardState(e, MomentOf(e), NavigationSource.Item));
    }

    protected override bool IsFavorite(IFavoritesProvider favorites) => favorites.Contains(ShownState!.Object);

    protected override void SetFavorite(IFavoritesProvider favorites, bool isFavorite)
    {
        if (isFavorite)
            favorites.Add(ShownState!.Object, this, NavigationSource.Button);
        else
            favorites.Remove(ShownState!.Object, this, NavigationSource.Button);
    }

    protected override void OnNotificationSet(double jd)
    {
        if (ShownState?.Object is not { } obj || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        var source = ShownState.TabName switch
        {
            "1" => ReminderSource.TimeMachine_Figurs,
            "2" => ReminderSource.TimeMachine_Events,
            _ => ReminderSource.TimeMachine,
        };
        Remind(new(Notification.OfObject, new(jd, Present), obj, Notification.GetNotificationType(obj, jd, sky.Navigator)), source);
    }

    private void OpenConnectedObjects() => Open(new ConnectedObjectsViewState(ShownState!.Object, Moment, NavigationSource.Tag));

    /// <summary>As from the calendar.</summary>
    private (SkyParams, bool) MomentOf(CalendarEvent e) =>
        TimeRulesHelper.GetSkyParams(ShownState!.TimeProvider!, ShownState.LocationProvider!.CurrentLocation, ShownState.CurrentJd, e);

    /// <summary>The card makes room, then the sky shows its object.</summary>
    private void ShowInSky(NavigationSource source, Action<ISelector, SkyObject> select)
    {
        var obj = ShownState!.Object;
        ShownState.Source = source;
        Navigation?.MinimizeTopPanel(() =>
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
        if (ShownState is not { LocationProvider: { } place, Object: { } obj }
            || ServiceInitializer.Instance<ISkyObjectAutoNotificationProvider>() is not { } reminders)
            return;
        if (reminders.CreateTemplateNotification((obj.Type, obj.Id), place.CurrentLocation, place.TimeZone) is { } template)
            Remind(template, ReminderSource.Passes);
    }
}
