using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Prepares the data of a night for a request of its own: with its own observer and objects, so that the sky on the screen doesn't tremble.</summary>
public static partial class TodayDataHelper
{
    /// <summary>Null without a place, a time zone or the Earth.</summary>
    /// <param name="localNightParam">The local midnight before the night.</param>
    public static TodayData? CreateTodayData(SkyParams localNightParam)
    {
        var cache = new SkyObjectCache();
        cache.FetchPlanetObjects();
        if (localNightParam.TimeZone is not { } zone || CloneNavigator(localNightParam, cache) is not { } navigator)
            return null;
        var calculator = Calculator.Create(cache)!;
        calculator.SetLocation(navigator.GetObserver.CurrentLocation, zone, navigator);
        return TodayData.Create(localNightParam.Jd,
            new DataProvider(new Dictionary<string, string?> { [DataProvider.ServerEventsRequest] = "" }, null, zone), calculator, null);
    }

    public static Navigator? CloneNavigator(SkyParams param, SkyObjectCache? skyObjectCache)
    {
        const string NoEarth = "TodayDataHelper.CloneNavigator.Null Earth";
        if (skyObjectCache == null || param.Location is not { } place)
            return null;
        if (skyObjectCache.Get(CalendarEventObject.Earth) is SolarObject earth)
            return new Navigator(new Observer(earth, place));
        CrashReporterHelper.Log(NoEarth);
        Log.Error(NoEarth);
        return null;
    }
}
