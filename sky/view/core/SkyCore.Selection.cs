using System.Numerics;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.Core;

public sealed partial class SkyCore
{
    // Degrees. In an open view an eclipse is a glare or a dot, a planet at the Moon's edge is lost in her light, and two that meet are one.
    private const float EclipseFov = 4, OccultationFov = 8, MeetingFov = 30;

    public ISelection? Selection { get; set; }

    private static SkyViewer? SkyViewer => SkyCoreBase.Viewer as SkyViewer;

    // A satellite is known for some days only. From others its choice leads to now, not to their edge.
    public void Select(SkyObject? obj)
    {
        if (obj?.LeavesClockAt(Time.Jd, _timeManager.NowJd) == false)
            Select(obj, default, now: true);
        else
            Select(obj, scale: 0);
    }

    // The view stays where it is for a satellite that nobody knows where to find.
    private void Select(SkyObject? obj, float scale)
    {
        if (Selection == null)
            return;

        // The ground under our feet is nothing to look up to.
        if (obj?.IsInTheSky() == false)
            obj = null;
        if (obj?.IsPlaceKnown(_timeManager) == true && SkyViewer is { GyroScopeControlling: false } viewer)
            viewer.SetObserverCamera(obj, scale);
        Selection.SelectedObject = obj;
    }

    // The view flies to where the object stands at that time.
    // The clock reaches the sky in the next frame, but after the dispatcher's turn: so the choice waits for one more.
    public void Select(SkyObject? obj, SkyParams param, bool now) => Select(obj, now ? param : InItsNight(obj, param), now, scale: 0);

    private void Select(SkyObject? obj, SkyParams param, bool now, float scale)
    {
        if (obj != Selection?.SelectedObject)
            SkyViewer?.LetGo();
        if (now)
        {
            Time.Now = true;
        }
        else
        {
            FreeClock(param.Jd);
            Time.Jd = param.Jd;

            // The sky of that day is wanted, also without the satellite that isn't known then.
            if (obj?.LeavesClockAt(param.Jd, _timeManager.NowJd) == false)
                obj = null;
        }

        Dispatcher.Add(() => Dispatcher.Add(() => Select(obj, scale)));
    }

    // A chosen satellite holds the clock to the days for which its orbit is known: whoever is led further leaves it behind.
    private void FreeClock(double jd)
    {
        if (!Time.InRange(jd))
            Selection?.SelectedObject = null;
    }

    // Many events are an instant and have no end of their own.
    public void Select(CalendarEvent calendarEvent, SkyObject? skyObject)
    {
        var found = skyObject ?? calendarEvent.ObjectToSelect(_objects);
        if (found == null && !calendarEvent.ConcernsOnlyEarth())
            return;
        var (start, end) = (calendarEvent.StartDate, Math.Max(calendarEvent.StartDate, calendarEvent.EndDate));
        var shown = TimeRulesHelper.BestHere(Time, Place.CurrentLocation, Time.NowJd, calendarEvent) ?? Math.Clamp(Time.Jd, start, end);
        Select(calendarEvent, new(shown, Place.CurrentLocation, Place.TimeZone), now: false, found);
    }

    // Of the Earth's way round the Sun there is nothing to choose, but whoever clicks on its time wants to be led there.
    public void Select(CalendarEvent calendarEvent, SkyParams param, bool now, SkyObject? skyObject = null)
    {
        // A peak is dated by its evening, and many a radiant rises long after that.
        if (calendarEvent.Type == CalendarEventType.MeteorShowerPeak && !now
            && TimeRulesHelper.BestHere(Time, Place.CurrentLocation, param.Jd, calendarEvent) is { } seen)
            param = new(seen, param);
        else if (calendarEvent.Type == CalendarEventType.MeteorShower && !now)
            param = InItsNight(calendarEvent.ObjectToSelect(_objects), param);

        // On that day the object may take part in others too, and the time machine's bell must offer the one that led here.
        ServiceInitializer.Instance<INotificationProvider>()?.PrepareNotification(calendarEvent, param);
        if ((skyObject ?? calendarEvent.ObjectToSelect(_objects)) is { } found)
            Select(found, param, now, ScaleFor(calendarEvent));
        else if (calendarEvent.ConcernsOnlyEarth())
            Select(null, param, now);
    }

    /// <summary>The first and the last day of a shower are told by their midnights, when many a radiant is down.</summary>
    private SkyParams InItsNight(SkyObject? obj, SkyParams param)
    {
        const double Evening = 23 / 24.0, LastMinutes = 3 / 1440.0;
        if (obj is not Meteor)
            return param;
        var day = TimeUtils.StartOfDay(param.Jd, Place.TimeZone);
        if (param.Jd != day && TimeUtils.StartOfNextDay(param.Jd, Place.TimeZone) - param.Jd > LastMinutes)
            return param;
        CalendarEvent night = new(CalendarEventType.MeteorShowerPeak, day + Evening, day + Evening, [new(obj.Type, obj.Id)]);
        return TimeRulesHelper.BestHere(Time, Place.CurrentLocation, param.Jd, night) is { } seen ? new(seen, param) : param;
    }

    private static float ScaleFor(CalendarEvent e) =>
        e.Type.IsEclipse() ? SkyViewer.ScaleByFov(EclipseFov) : e.Type.DependsOnPlace() ? SkyViewer.ScaleByFov(OccultationFov)
        : e.IsMeeting() ? SkyViewer.ScaleByFov(MeetingFov) : 0;

    public void Select(Vector2 radec, float scale, bool now)
    {
        if (Selection != null)
            Selection.SelectedObject = null;
        if (now)
            Time.Now = true;
        if (SkyViewer is not { } viewer)
            return;

        // Or the view would turn on with the horizon once the clock reaches the sky.
        Time.Synchronize();
        viewer.LookAt(SkyUtils.RaDecToWorld(radec.X, radec.Y), scale);
    }

    public void Select(Vector2 radec, float scale, SkyParams param)
    {
        if (SkyViewer is not { } viewer)
            return;
        FreeClock(param.Jd);
        viewer.SetTimeAndDirection(param.Jd, SkyUtils.RaDecToWorld(radec.X, radec.Y), scale);
    }
}
