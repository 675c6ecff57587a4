/*
 * Reports to the analytics when a favourite is added or removed, and how many there are. Adding
 * notes the time, under type and id for an object and under the id for an event; removing takes
 * that time out again and reports the age. The times live in memory only, so they don't outlast
 * the run.
 */
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

public sealed partial class Aggregator
{
    private const string Favorite = "Favorite";

    // When they were added in this run, in seconds since its start.
    private readonly Dictionary<(SkyObjectType, int), double> _timeObjects = [];
    private readonly Dictionary<string, double> _timeEvents = [];

    public void FavoriteAdd(SkyObject obj, INavigationPanel? panel, NavigationSource source)
    {
        // Adding the same object again overwrites its time, so the age counts from the last
        // adding.
        _timeObjects[(obj.Type, obj.Id)] = Clock.Real;
        LogFavoriteAdd("object", TagOf(obj), panel, source);
    }

    public void FavoriteAdd(CalendarEvent e, INavigationPanel? panel, NavigationSource source)
    {
        // A dictionary takes no null as key, so events without an id share the empty one. The
        // report still gets the null.
        _timeEvents[e.Id ?? ""] = Clock.Real;
        LogFavoriteAdd("event", e.Id, panel, source);
    }

    /// <summary>
    /// Looks up and forgets the time in one step. Added at 40 and removed at 100 gives an age of
    /// 60; a second removal finds nothing and gives null.
    /// </summary>
    public void FavoriteRemove(SkyObject obj, INavigationPanel? panel, NavigationSource source) =>
        LogFavoriteRemove("object", TagOf(obj), _timeObjects.Remove((obj.Type, obj.Id), out var time) ? Clock.Real - time : null, panel, source);

    public void FavoriteRemove(CalendarEvent e, INavigationPanel? panel, NavigationSource source) =>
        LogFavoriteRemove("event", e.Id, _timeEvents.Remove(e.Id ?? "", out var time) ? Clock.Real - time : null, panel, source);

    /// <summary>
    /// Events and objects are told as one sum: 2 and 3 go out as the group for 5.
    /// </summary>
    public void FavoriteState(int eventCount, int objectCount) => LogFavoriteCount("State", eventCount + objectCount);
    public void FavoriteOpen(int eventCount, int objectCount) => LogFavoriteCount("Open", eventCount + objectCount);

    private static void LogFavoriteCount(string action, int count) => Log(Favorite, action, (AnalyticsKeys.Count, ReportValues.Group(count)));

    private static void LogFavoriteAdd(string type, string? id, INavigationPanel? panel, NavigationSource source) =>
        Log(Favorite, "Add", (AnalyticsKeys.From, ReportValues.Panel(panel)), (AnalyticsKeys.Source, source.ToString()),
            (AnalyticsKeys.Type, type), (AnalyticsKeys.Id, id));

    /// <param name="age">Seconds; null when it was added before this run.</param>
    private static void LogFavoriteRemove(string type, string? id, double? age, INavigationPanel? panel, NavigationSource source) =>
        Log(Favorite, "Remove", (AnalyticsKeys.From, ReportValues.Panel(panel)), (AnalyticsKeys.Source, source.ToString()),
            (AnalyticsKeys.Type, type), (AnalyticsKeys.Info, ReportValues.Ago(age)), (AnalyticsKeys.Id, id));
}
