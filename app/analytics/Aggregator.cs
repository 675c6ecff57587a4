/*
 * Words the reports of search, quick settings, round button and tracking consent, and holds the
 * Log that the other reports use too. A public method turns its arguments into pairs of key and
 * text, with numbers made coarse by ReportValues. Log then hands them to Analytics with a category
 * and an optional action. Sky objects are named by TagOf, whose provider is looked up when first
 * needed and kept once found.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Turns what people do into the events of the reports. All of them are worded here; screens only say what happened.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed partial class Aggregator : IAggregator, IFavoritesAggregator, INotificationsAggregator, IPhotoEditorAggregator, ITutorialAggregator
{
    private const string StatePrefix = "AnalyticsAggregator";
    private const string FastSettingsCategory = "FastSettings";
    private const string AppTrackingCategory = "AppTracking";
    private const string SearchCategory = "Search";

    /// <summary>
    /// Belongs to the instance and is never set back here, so Init does its work once for each
    /// aggregator.
    /// </summary>
    private bool _initialized;

    /// <summary>Comes with the sky.</summary>
    private ISkyObjectsInfoProvider? SkyObjectsInfoProvider => field ??= ServiceInitializer.Instance<ISkyObjectsInfoProvider>();

    /// <summary>Magnitudes and other large numbers.</summary>
    public static string FormatFloat(float value) => ReportValues.Whole(value);

    /// <summary>Shares from 0 to 1.</summary>
    public static string FormatFloat01(float value) => ReportValues.Tenths(value);

    /// <summary>
    /// No panel, or a panel without a type, is reported as "Sky".
    /// </summary>
    public void LogFLB(FLBState state, IPanelState? panel) =>
        Log("FLB", null, (AnalyticsKeys.Status, state.ToString()), (AnalyticsKeys.Source, panel?.PanelType?.Name ?? "Sky"));

    public void LogSearchTag(string tag) => Log(SearchCategory, "Request", (AnalyticsKeys.Type, "Tag"), (AnalyticsKeys.Info, tag));

    /// <summary>What people type is their own.</summary>
    public void LogSearchAttempt(string text) { }

    /// <summary>
    /// Sends only if both the item and its list are known. An event or news item whose
    /// CalendarEvent or NewsFeedItem is null fits no pattern and is dropped; an object item fits
    /// even without its SkyObject. News goes out as "Event", like events of the calendar.
    /// </summary>
    public void LogSearchClick(SearchItem? item, SearchItemType type)
    {
        (string Type, string? Id)? clicked = item switch
        {
            ObjectSearchItem { SkyObject: var one } => ("Object", TagOf(one)),
            EventSearchItem { CalendarEvent.Id: var id } => ("Event", id),
            NewsSearchItem { NewsFeedItem.ID: var id } => ("Event", id),
            _ => null,
        };
        // Any other type leaves the action null, and the click is not reported.
        var action = type switch
        {
            SearchItemType.Ordinary => "Result",
            SearchItemType.Recent => "Recent",
            SearchItemType.Featured => "Featured",
            _ => null,
        };
        if (clicked is { } it && action != null)
            Log(SearchCategory, action, (AnalyticsKeys.Type, it.Type), (AnalyticsKeys.Id, it.Id));
    }

    public void LogFastSettings(string? location, float magnitude, float brightness, Settings.SelectedToolType selectedTool, bool nightModeEnabled,
        Settings.GridVisibility gridVisibility, bool constellationGraphEnabled, bool constellationImageEnabled)
    {
        // Eight events for each call, one for each setting, told apart by Id. Magnitude 6.5 is
        // sent as "6", brightness 0.38 as "0.3".
        foreach (var (id, status) in (ReadOnlySpan<(string, string?)>)
        [
            ("Location", location),
            ("Magnitude", FormatFloat(magnitude)),
            ("Brightness", FormatFloat01(brightness)),
            ("SelectedTool", selectedTool.ToString()),
            ("NightMode", ReportValues.Truth(nightModeEnabled)),
            ("GridVisibility", gridVisibility.ToString()),
            ("ConstellationGraph", ReportValues.Truth(constellationGraphEnabled)),
            ("ConstellationImage", ReportValues.Truth(constellationImageEnabled)),
        ])
            Log(FastSettingsCategory, null, (AnalyticsKeys.Id, id), (AnalyticsKeys.Status, status));
    }

    public void LogCloseFastSettings(bool byMove) => Log(FastSettingsCategory, "Close", (AnalyticsKeys.Info, byMove ? "Move" : "Click"));

    public void LogAppTracking(string appTrackingPlace, bool granted, bool skipped) =>
        Log(AppTrackingCategory, null, (AnalyticsKeys.Source, appTrackingPlace), (AnalyticsKeys.Status, granted ? "Granted" : "Not granted"),
            (AnalyticsKeys.Info, skipped ? "Skipped" : "Not skipped"));

    public void LogAppTrackingStatus(bool isAvailable, string status) =>
        Log(AppTrackingCategory, "Status", (AnalyticsKeys.Info, isAvailable ? "Available" : "Not available"), (AnalyticsKeys.Status, status));

    /// <summary>
    /// The parameters keep the order they are given in. Add throws on a repeated key, so each key
    /// may come once in an event. A null action or value is passed on as it is.
    /// </summary>
    private static void Log(string category, string? action, params ReadOnlySpan<(string Key, string? Value)> parameters)
    {
        var map = new OrderedDictionary<string, string?>(parameters.Length);
        foreach (var (key, value) in parameters)
            map.Add(key, value);
        Analytics.LogEvent(category, action, map);
    }

    /// <summary>
    /// Not static like Log, because the provider is kept in the instance. A method that needs a tag
    /// can't be static either.
    /// </summary>
    private string? TagOf(SkyObject? obj) => SkyObjectsInfoProvider.GetAnalyticsTag(obj);
}
