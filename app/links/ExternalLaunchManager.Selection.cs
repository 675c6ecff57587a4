using System.Globalization;
using System.Text.RegularExpressions;
using Ostrel.NoctovaPro.Core;
using Ostrel.Service.Links;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// Objects and events that are named by their numbers.
public sealed partial class ExternalLaunchManager
{
    private const string Seasonal = "Santa";

    [GeneratedRegex(@"^typeID=([0-9]+)&objectID=([0-9]+)(?:&jd=([^&]*)(?:&.*)?)?$")]
    private static partial Regex ObjectPattern();

    [GeneratedRegex(@"^eventID=([\w|-]+)(?:&jd=([^&]*)(?:&.*)?)?$")]
    private static partial Regex EventPattern();

    [GeneratedRegex(@"^objectName=(\w+)")]
    private static partial Regex NamePattern();

    /// <summary>A date that no clock shows is none.</summary>
    private static bool TryReadDate(string text, out double jd)
    {
        jd = 0;
        return text.Length == 0 || (double.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out jd) && IsShown(jd));
    }

    /// <summary>A chosen satellite, which holds the clock to some days, gives way to whatever the link leads to.</summary>
    /// <param name="jd">0 for the sky's present moment.</param>
    private static bool IsShown(double jd) => jd == 0 || (ServiceInitializer.Instance<ITimeManager>() is { } clock && clock.MinJd <= jd && jd <= clock.MaxJd);

    private void SelectByURL(string parameters)
    {
        if (ObjectPattern().Match(parameters) is { Success: true } obj)
        {
            if (!int.TryParse(obj.Groups[1].Value, out var type) || !int.TryParse(obj.Groups[2].Value, out var id)
                || !TryReadDate(obj.Groups[3].Value, out var jd))
            {
                Log.Warning($"Nothing has such numbers: {OpenURLManager.Shorten(parameters)}");
                return;
            }

            SelectObject(type, id, jd);
            Report(nameof(NavigationSource.URL), SelectKey, "Object");
        }
        else if (EventPattern().Match(parameters) is { Success: true } calendarEvent)
        {
            if (!TryReadDate(calendarEvent.Groups[2].Value, out var jd))
            {
                Log.Warning($"No clock shows this date: {OpenURLManager.Shorten(parameters)}");
                return;
            }

            SelectEvent(calendarEvent.Groups[1].Value, jd);
            Report(nameof(NavigationSource.URL), SelectKey, "Event");
        }
        else if (NamePattern().Match(parameters) is { Success: true } name)
            SelectByName(name.Groups[1].Value, StringComparison.OrdinalIgnoreCase, nameof(NavigationSource.URL));
    }

    private void SelectByName(string? name, StringComparison comparison, string reported)
    {
        if (!Seasonal.Equals(name, comparison) || ServiceInitializer.Instance<ISantaObjects>()?.Santa is not { } santa)
            return;
        Select(santa, 0);
        Report(reported, SelectKey, "Object");
    }

    /// <summary>From the registry, else from a list of satellites, else from the server.</summary>
    /// <param name="jd">0 for the sky's present moment.</param>
    private void SelectObject(int typeId, int id, double jd)
    {
        var type = (SkyObjectType)typeId;
        if (type is SkyObjectType.None or SkyObjectType.Mission || !Enum.IsDefined(type) || ServiceInitializer.Instance<IObjects>() is not { } objects)
            return;
        if (objects.SkyObject(type, id) is { } known)
            Select(known, jd);
        else if (type == SkyObjectType.Satellite && objects.SatellitesLoader is { } loader)
            loader.LoadSatellite(id, satellite =>
            {
                if (satellite != null)
                    Select(satellite, jd);
                else
                    AskServer();
            });
        else
            AskServer();

        void AskServer() => objects.GetServerSkyObject(type, id, found =>
        {
            Log.Info($"GetServerSkyObject: {id} {type} {(found == null ? "nothing" : "found")}");
            Select(found, jd);
        });
    }

    private void Select(SkyObject? obj, double jd)
    {
        if (obj is null or SolarObject { IsSelectable: false })
            return;
        Select((selector, moment) =>
        {
            if (moment is { } param)
                selector.Select(obj, param, now: false);
            else
                selector.Select(obj);
        }, jd);
    }

    private void SelectEvent(string id, double jd)
    {
        if (ServiceInitializer.Instance<ICalendarDataProvider>()?.GetEvent(id) is not { } calendarEvent)
            return;
        Select((selector, moment) =>
        {
            if (moment is { } param)
                selector.Select(calendarEvent, param, now: false);
            else
                selector.Select(calendarEvent, null);

            // In the words of its card, which nobody has opened.
            if (!calendarEvent.ConcernsOnlyEarth() && !new EventInfoProvider(calendarEvent).IsLocalVisible)
                ServiceInitializer.Instance<IInfoNoticeController>()?.Show(InfoNoticeType.MainScreen,
                    Localization.Localize("EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION"), null, needRefresh: true, null, PlaceVisit.SecondsToFind);
        }, jd);
    }

    private void Select(Action<ISelector, SkyParams?> select, double jd) => Dispatcher.Add(() => ActOnSky(() =>
    {
        if (ServiceInitializer.Instance<ISelector>() is { } selector && ServiceInitializer.Instance<ISkyCore>()?.LocationProvider is { } place)
            select(selector, jd == 0 ? null : new SkyParams(jd, place.CurrentLocation, place.TimeZone));
    }));
}
