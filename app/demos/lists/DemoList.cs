/*
 * Records as text what a row asked for instead of acting on it, each request replacing the one
 * before. Show sets the parameters, initialises the base list, attaches the handlers and only then
 * fills the list through SetState. Objects and events are treated alike: a click on a time is
 * noted as "time" and a long press as "reminder".
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel;

/// <summary>A sorted list that keeps its own tab, and says what its rows ask for.</summary>
internal sealed class DemoList : SortBaseList
{
    private string _tab = "0";

    /// <summary>What was asked for last.</summary>
    public string Asked { get; private set; } = "";

    public override string GetSortingTab() => _tab;

    public override void SortingClick(string senderName)
    {
        // Stored before the base call, so that whatever asks GetSortingTab during it gets the new
        // tab.
        _tab = senderName;
        base.SortingClick(senderName);
    }

    public void Show(SkyParams now, IList<SkyObject?> objects, IList<CalendarEvent>? events)
    {
        CurrentParam = now;
        Init(null);
        ObjectItemSelected = obj => Asked = "card " + obj.Name;
        ObjectViewInSkyClicked = obj => Asked = "sky " + obj.Name;
        ObjectTimeClicked = (obj, param, type) => Asked = $"time {obj.Name} {TimeOf(param)} {type}";
        ObjectTimeLongPressed = (obj, param, type) => Asked = $"reminder {obj.Name} {TimeOf(param)} {type}";
        EventItemSelected = e => Asked = "card " + e.Type;
        EventViewInSkyClicked = e => Asked = "sky " + e.Type;
        EventTimeClicked = (e, param) => Asked = $"time {e.Type} {TimeOf(param)}";
        EventTimeLongPressed = (e, param) => Asked = $"reminder {e.Type} {TimeOf(param)}";
        SetState(null, now, objects, events);
    }

    /// <summary>
    /// Without a zone in the parameters the time is given in UTC.
    /// </summary>
    private static string TimeOf(SkyParams param) =>
        AstroDateFormatter.FormatTime(new AstroDate(param.Jd, param.TimeZone ?? AstronomyTimeZoneInfo.Utc), DateTimeFormatterStyle.Short);
}
