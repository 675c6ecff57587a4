using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.NoctovaPro;

/// <summary>A panel whose body is a sorted list: a time leads into the sky, the rest of a row to its card.</summary>
public abstract class BaseItemListPanel : Panel, INavigationPanel
{
    // From the template.
    public SpriteText? Title { get; set; }

    /// <summary>The panel's own clock.</summary>
    public TimeProvider? TimeProvider { get; set; }

    public virtual Control RootControl => this;
    public virtual bool CanBeMinimized => true;
    public virtual bool IsMinimized { get; set; }

    public virtual void Init() { }

    /// <summary>Notes how the user leaves the panel.</summary>
    public abstract void SetStateSource(NavigationSource source);

    /// <summary>The moment and place that the panel shows, and whether it is the present.</summary>
    public abstract (SkyParams Params, bool IsNow) GetStateParams();
    public abstract (ITimeProvider TimeProvider, double Jd) GetStateTimeProvider();

    public virtual void OnObjectTimeClicked(SkyObject obj, SkyParams param, NotificationType type)
    {
        ServiceInitializer.Instance<INotificationProvider>()?.PrepareNotification(obj, param, type);
        LeaveFor(NavigationSource.ObjectTime, sky => sky.Select(obj, param, false));
    }

    public virtual void OnObjectTimeLongPressed(SkyObject obj, SkyParams param, NotificationType type) =>
        ServiceInitializer.Instance<IReminderAlertController>()?
            .CreateReminderForSave(new(Notification.OfObject, param, obj, type), this, ReminderSource.ObjectCell);

    public virtual void OnObjectViewInSkyClicked(SkyObject skyObject)
    {
        var (param, isNow) = MomentOf(skyObject);
        LeaveFor(NavigationSource.ObjectViewInSky, sky => sky.Select(skyObject, param, isNow));
    }

    public virtual void OnObjectItemSelected(SkyObject skyObject) =>
        ServiceInitializer.Instance<NavigationManager>()?.Open(new ObjectInfoCardState(skyObject, MomentOf(skyObject), NavigationSource.Item));

    public virtual void OnEventTimeClicked(CalendarEvent e, SkyParams param) =>
        LeaveFor(NavigationSource.EventTime, sky => sky.Select(e, param, false));

    public virtual void OnEventTimeLongPressed(CalendarEvent e, SkyParams param) =>
        ServiceInitializer.Instance<IReminderAlertController>()?.CreateReminderForSave(new(Notification.OfEvent, param, e, NotificationType.Event),
            this, ReminderSource.EventCell);

    public virtual void OnEventViewInSkyClicked(CalendarEvent e)
    {
        var (param, isNow) = MomentOf(e);
        LeaveFor(NavigationSource.EventViewInSky, sky => sky.Select(e, param, isNow));
    }

    public virtual void OnEventItemSelected(CalendarEvent e) =>
        ServiceInitializer.Instance<NavigationManager>()?.Open(new EventInfoCardState(e, MomentOf(e), NavigationSource.Item));

    public virtual void SetState(IPanelState panelState, Action ready) => ready();

    protected override void UpdateAppearanceProgress(float animationState) { }

    /// <summary>To which the row of an object leads.</summary>
    protected virtual (SkyParams Params, bool IsNow) MomentOf(SkyObject skyObject) => GetStateParams();

    /// <summary>For the hours in which an object is seen: the panel's own moment, if that lies within them.</summary>
    protected (SkyParams Params, bool IsNow) MomentWithin(CalendarEvent hours)
    {
        var (time, jd) = GetStateTimeProvider();
        return TimeRulesHelper.GetSimpleSkyParams(time, ServiceInitializer.Instance<ISkyCore>()?.LocationProvider.CurrentLocation, jd, hours);
    }

    /// <summary>As from the calendar.</summary>
    private (SkyParams Params, bool IsNow) MomentOf(CalendarEvent e)
    {
        var (time, jd) = GetStateTimeProvider();
        return TimeRulesHelper.GetSkyParams(time, ServiceInitializer.Instance<ISkyCore>()?.LocationProvider.CurrentLocation, jd, e);
    }

    /// <summary>The panel makes room first.</summary>
    protected void LeaveFor(NavigationSource source, Action<ISelector> select)
    {
        SetStateSource(source);
        ServiceInitializer.Instance<NavigationManager>()?.MinimizeTopPanel(() =>
        {
            if (ServiceInitializer.Instance<ISelector>() is { } sky)
                select(sky);
        });
    }
}
