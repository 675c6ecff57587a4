using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>One mode of the calendar: its days, what is told about the chosen one, and where that leads.</summary>
public abstract class CalendarGridProvider(string cellTemplate) : BaseGridProvider(cellTemplate), IGridInfoBlockProvider
{
    private CalendarPanelState? _panelState;

    public virtual bool IsAnimInfoBlock => false;

    protected CalendarGridSettingsProvider Settings { get; private set; } = null!;
    protected INavigationPanel ParentPanel { get; private set; } = null!;

    /// <summary>The day that is told about: answers for another one are late.</summary>
    protected SkyParams CurrentParams { get; set; }

    /// <summary>Where a time was touched, for the reminder that it may become.</summary>
    protected virtual ReminderSource TimeSource => ReminderSource.EventTime;

    public virtual void Init(CalendarGridSettingsProvider settings, INavigationPanel panel, CalendarPanelState panelState) =>
        (Settings, ParentPanel, _panelState) = (settings, panel, panelState);

    public abstract float BlockSpace(SkyParams skyParams, int index, float width);
    public virtual int BlockCount(SkyParams skyParams) => 1;
    public abstract void UpdateInfoBlock(SkyParams skyParams, Action completion);
    public abstract Control? GetInfoBlock(SkyParams skyParams, int index);

    /// <summary>The calendar makes room for the sky of that moment.</summary>
    protected void TimeClicked(SkyObject? obj, SkyParams param, NotificationType type)
    {
        if (obj == null)
            return;
        ServiceInitializer.Instance<INotificationProvider>()?.PrepareNotification(obj, param, type);
        ShowSky(NavigationSource.ObjectTime, selector => selector.Select(obj, param, false));
    }

    protected void TimeClicked(CalendarEvent calendarEvent, SkyParams param) =>
        ShowSky(NavigationSource.EventTime, selector => selector.Select(calendarEvent, param, false));

    protected void TimeLongPressed(SkyObject? obj, SkyParams param, NotificationType type) =>
        ServiceInitializer.Instance<IReminderAlertController>()?.CreateReminderForSave(new(Notification.OfObject, param, obj, type), ParentPanel, TimeSource);

    protected void TimeLongPressed(CalendarEvent calendarEvent, SkyParams param) => ServiceInitializer.Instance<IReminderAlertController>()?
        .CreateReminderForSave(new(Notification.OfEvent, param, calendarEvent, NotificationType.Event), ParentPanel, ReminderSource.EventCell);

    protected void ViewInSkyClicked(CalendarEvent calendarEvent)
    {
        var (param, isNow) = GetSkyParams(calendarEvent);
        ShowSky(NavigationSource.EventViewInSky, selector => selector.Select(calendarEvent, param, isNow));
    }

    protected void ItemSelected(CalendarEvent calendarEvent)
    {
        // Nothing opens for as long as there are no cards.
        if (Resources.Load<Template>("Templates/Panels/" + nameof(EventInfoCard)) != null)
            ServiceInitializer.Instance<NavigationManager>()?.Open(new EventInfoCardState(calendarEvent, GetSkyParams(calendarEvent), NavigationSource.Item));
    }

    /// <summary>The moment for which an event is shown, and whether that is the present one.</summary>
    protected (SkyParams Params, bool IsNow) GetSkyParams(CalendarEvent calendarEvent) => TimeRulesHelper.GetSkyParams(
        Settings.TimeProvider, Settings.LocationProvider.CurrentLocation, Settings.SkyParamsProvider.Current.Jd, calendarEvent);

    private void ShowSky(NavigationSource source, Action<ISelector> select)
    {
        _panelState?.Source = source;
        ServiceInitializer.Instance<NavigationManager>()?.MinimizeTopPanel(() =>
        {
            if (ServiceInitializer.Instance<ISelector>() is { } selector)
                select(selector);
        });
    }
}
