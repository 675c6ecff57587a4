using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Service.Links;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// What taps on the card lead to.
public sealed partial class EventInfoCard
{
    protected override void OnCreate()
    {
        base.OnCreate();
        OpenMapButton?.OnButtonClick = _ => Open(new EventVisibilityMapPanelState(ShownState!.CalendarEvent, NavigationSource.Button));

        TopBlock.TagClicked += (_, index, _) =>
        {
            if (_infoProvider?.RelatedObjects is { } objects && index < objects.Length)
                OpenObject(objects[index]);
        };
        TopBlock.MoreClicked += _ => OpenConnectedObjects();
        TopBlock.EventTimeClicked = BannerTab.EventTimeClicked = OnEventTimeClicked;
        TopBlock.EventTimeLongPressed = BannerTab.EventTimeLongPressed = (_, param) => RemindOfEvent(param, ReminderSource.EventTime);
        BannerTab.ObjectSelected = OpenObject;
        BannerTab.ViewAllConnectedObjectsClicked = OpenConnectedObjects;
        BannerTab.HrefClicked = OpenURLManager.OpenURL;
        FiguresTab.JdLongPressed = (_, param) => RemindOfMoment(param, ReminderSource.AltitudeGraph);
    }

    protected override bool IsFavorite(IFavoritesProvider favorites) => favorites.Contains(ShownState!.CalendarEvent);

    protected override void SetFavorite(IFavoritesProvider favorites, bool isFavorite)
    {
        if (isFavorite)
            favorites.Add(ShownState!.CalendarEvent, this, NavigationSource.Button);
        else
            favorites.Remove(ShownState!.CalendarEvent, this, NavigationSource.Button);
    }

    protected override void OnNotificationSet(double jd) => RemindOfMoment(new(jd, Present), ReminderSource.TimeMachine_Figurs);

    private void OpenObject(SkyObject obj) => Open(new ObjectInfoCardState(obj, Moment, NavigationSource.Tag));
    private void OpenConnectedObjects() => Open(new ConnectedObjectsViewState(ShownState!.CalendarEvent, Moment, NavigationSource.Tag));

    private void RemindOfEvent(SkyParams param, ReminderSource source)
    {
        if (ShownState?.CalendarEvent is { } e)
            Remind(new(Notification.OfEvent, param, e, NotificationType.Event), source);
    }

    /// <summary>Once the event is over, of what it was about.</summary>
    private void RemindOfMoment(SkyParams param, ReminderSource source)
    {
        if (ShownState?.CalendarEvent is { } e && SkyCoreBase.Navigator is { } navigator && EventsHere.Of(e, param, navigator).Over < param.Jd
            && ServiceInitializer.Instance<IObjects>() is { } objects && e.ObjectToSelect(objects) is { } its)
            Remind(new(Notification.OfObject, param, its, Notification.GetNotificationType(its, param.Jd, navigator)), source);
        else
            RemindOfEvent(param, source);
    }

    /// <summary>The card makes room, then the sky shows the event.</summary>
    private void OnEventTimeClicked(CalendarEvent e, SkyParams param)
    {
        ShownState?.Source = NavigationSource.EventTime;
        Navigation?.MinimizeTopPanel(() => ServiceInitializer.Instance<ISelector>()?.Select(e, param, false));
    }

    /// <summary>An answer for an event that isn't shown any more changes nothing.</summary>
    private void ShowMapButton(EventInfoCardState state)
    {
        if (OpenMapButton is not { } button)
            return;
        (button.Alpha, button.MouseControl) = (0, false);
        EventVisibilityMapDownloader.DownloadSvg(state.CalendarEvent, (saved, _) =>
        {
            if (saved && ShownState == state && button.IsAlive())
                (button.Alpha, button.MouseControl) = (1, true);
        });
    }
}
