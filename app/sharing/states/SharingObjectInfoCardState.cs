using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>An object, as its info card, its passes or space show it.</summary>
/// <param name="tabName">Of the info card: "0" about, "1" figures, "2" events and passes, "3" all passes.</param>
/// <param name="figuresTabName">Of the figures: "0" altitude, "1" magnitude, "2" space.</param>
/// <param name="isViewAllPasses">With those that can't be seen.</param>
public sealed class SharingObjectInfoCardState(SkyObject obj, SkyParams param, string tabName, string? figuresTabName, bool isViewAllPasses)
    : BaseSharingState<SharingObjectInfoCard>(param, TypeOf(ShownTab(obj, tabName), figuresTabName))
{
    public SkyObject Object { get; } = obj;
    public string TabName { get; } = ShownTab(obj, tabName);
    public bool IsViewAllPasses { get; } = isViewAllPasses;

    /// <summary>Names the graph below the title; null without one.</summary>
    public string? SharingSubtitle => SharingType switch
    {
        // A satellite has flown round the Earth long before the day is over.
        SharingTypes.ObjectFiguresAltitude when Object is Satellite or SatelliteGroup => Localization.Localize("SHARING_SATELLITE_ALTITUDE", "share"),
        SharingTypes.ObjectFiguresAltitude => Localization.Localize("SHARING_OBJECT_ALTITUDE", "share"),
        SharingTypes.ObjectFiguresMagnitude =>
            Localization.Localize(GraphObjectMagnitude.ShowsYear(Object) ? "SHARING_OBJECT_MAGNITUDE" : "SHARING_VISUAL_MAGNITUDE", "share"),
        SharingTypes.ObjectFiguresSpace => Localization.Localize("SHARING_OBJECT_SPACE", "share"),
        _ => null,
    };

    // The Earth has neither a height nor passes, and a satellite with old elements no place for a graph.
    private static string ShownTab(SkyObject obj, string tabName) => obj.ToCalendarEventObject() == CalendarEventObject.Earth
        || (tabName == "1" && obj.HasLimitedInterval() && obj.ValidInterval(TimeUtils.GetNowJD()) == null) ? "0" : tabName;

    private static SharingTypes TypeOf(string tabName, string? figuresTabName) => tabName switch
    {
        "0" => SharingTypes.ObjectInfo,
        "1" when figuresTabName == "1" => SharingTypes.ObjectFiguresMagnitude,
        "1" when figuresTabName == "2" => SharingTypes.ObjectFiguresSpace,
        "1" => SharingTypes.ObjectFiguresAltitude,
        "2" => SharingTypes.ObjectEventsAndPasses,
        "3" => SharingTypes.ObjectAllPasses,
        _ => SharingTypes.None,
    };
}
