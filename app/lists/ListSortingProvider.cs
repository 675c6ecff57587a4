using Ostrel.NoctovaPro.Formatters;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

/// <summary>The rules by which lists of objects, events and articles are sorted: a key for each item, the smallest first.</summary>
/// <remarks>Belongs to the main thread. Made anew after a change of language.</remarks>
public partial class ListSortingProvider
{
    public const string SORT_RELEVANT = "SEARCH_SORT_RELEVANT";
    public const string SORT_ALPHABETICAL = "SEARCH_SORT_ALPHABETICAL";
    public const string SORT_DATE = "SEARCH_SORT_DATE";
    public const string SORT_MAGNITUDE = "SEARCH_SORT_MAGNITUDE";
    public const string SORT_TYPE = "SEARCH_SORT_TYPE";

    private const int LastPriority = int.MaxValue, MoonPriority = 2;

    // Also what an event that is over counts fainter.
    private const double MinMagnitude = 100;

    private static readonly Dictionary<SkyObjectType, int> _objectTypePriority = new()
    {
        [SkyObjectType.Planet] = 1,
        [SkyObjectType.Constellation] = 3,
        [SkyObjectType.Asteroid] = 4,
        [SkyObjectType.Dwarf] = 4,
        [SkyObjectType.Comet] = 4,
        [SkyObjectType.SatelliteGroup] = 4,
        [SkyObjectType.DeepSpace] = 5,
        [SkyObjectType.Satellite] = 5,
        [SkyObjectType.Mission] = 6,
        [SkyObjectType.MeteorShower] = 7,
        [SkyObjectType.Star] = 8,
    };

    private readonly IObjects _objects;
    private readonly INavigator _navigator;
    private readonly DataFormatter _dataFormatter;
    private readonly ISkyObjectsInfoProvider _infoProvider;
    private readonly double _minJd;
    private readonly double _maxJd;
    private bool? _isActiveLanguageWithoutEngChars;
    private HashSet<string>? _sharedNames;

    public ListSortingProvider(IObjects objects, INavigator navigator, DataFormatter dataFormatter, ISkyObjectsInfoProvider infoProvider)
    {
        (_objects, _navigator, _dataFormatter, _infoProvider) = (objects, navigator, dataFormatter, infoProvider);
        var time = ServiceInitializer.Instance<ITimeManager>();
        (_minJd, _maxJd) = (time?.FromJd ?? 0, time?.ToJd ?? 0);
    }

    /// <summary>The language's own names aren't written in Latin letters.</summary>
    public bool IsActiveLanguageWithoutEngChars =>
        _isActiveLanguageWithoutEngChars ??= Localization.ActiveLanguage is "zh" or "zh_TW" or "zh_CN" or "ru" or "ko" or "ja";

    public string[] GetTags(SortingType[] types) => Array.ConvertAll(types, GetTag);

    /// <summary>Key of the tab's title.</summary>
    public string GetTag(SortingType type) => type switch
    {
        SortingType.Relevant => SORT_RELEVANT,
        SortingType.Alphabetical => SORT_ALPHABETICAL,
        SortingType.Date => SORT_DATE,
        SortingType.Magnitude => SORT_MAGNITUDE,
        SortingType.Type => SORT_TYPE,
        _ => "",
    };

    /// <summary>What a row says of its object besides: its magnitude where that sorts the list, and whose it is where that isn't clear. Else null.</summary>
    public string? GetComment(object? obj, SkyParams skyParams, SortingType sortingType)
    {
        if (sortingType != SortingType.Magnitude)
            return null;
        var (magnitude, which) = obj switch
        {
            ObjectSearchItem item => (SortObjectItemMagnitude(item, skyParams), Designation(item.SkyObject)),
            NewsSearchItem item => (SortNewsItemMagnitude(item, skyParams), null),
            EventSearchItem { CalendarEvent: var e } =>
                (TellableMagnitude(e), e.Objects?.Count > 1 ? _infoProvider.GetTitle(Dimmest(e)) : null),
            SkyObject one => (SortObjectMagnitude(one, skyParams), Designation(one)),
            CalendarEvent e => (TellableMagnitude(e), null),
            _ => (0.0, (string?)null),
        };
        var text = double.IsFinite(magnitude) && magnitude < float.MaxValue
            ? $"{Localization.Localize("COMMON_MAGNITUDE_SHORT", "common")} {FormatUtils.FormatValue(magnitude)}" : "";
        return text.Length == 0 || string.IsNullOrEmpty(which) ? text : $"{text} ({which})";

        SkyObject? Dimmest(CalendarEvent e) => e.DimmestObject(_objects, e.MagnitudeParam(skyParams), _navigator);

        // That of the whole Sun isn't what one sees while it is covered.
        double TellableMagnitude(CalendarEvent e) => e.Type.IsSolarEclipse() ? double.PositiveInfinity : GetEventMagnitude(e, skyParams);
    }

    public string SortSearchItemAlphabetical(SearchItem? item) => item switch
    {
        ObjectSearchItem its => SortObjectItemAlphabetical(its),
        NewsSearchItem its => SortNewsItemAlphabetical(its),
        EventSearchItem its => SortEventItemAlphabetical(its),
        _ => Unknown(""),
    };

    public string SortObjectItemAlphabetical(ObjectSearchItem item) => SortObjectAlphabetical(item.SkyObject);
    public string SortNewsItemAlphabetical(NewsSearchItem item) => item.NewsFeedItem.Name;
    public string SortObjectAlphabetical(SkyObject? skyObject) => _infoProvider.GetTitle(skyObject) ?? "";

    public string SortEventItemAlphabetical(EventSearchItem item) => item.CalendarEvent.Type == CalendarEventType.AboveHorizon
        ? SortObjectAlphabetical(item.CalendarEvent.Objects is [var first, ..] ? first.GetSkyObject(_objects) : null)
            : _dataFormatter.FormatEventFullName(item.CalendarEvent);

    public double SortSearchItemDate(SearchItem? item, SkyParams skyParams) => item switch
    {
        ObjectSearchItem its => SortObjectItemDate(its, skyParams),
        NewsSearchItem its => SortNewsItemDate(its, skyParams),
        EventSearchItem its => SortEventItemDate(its, skyParams),
        _ => Unknown(_minJd),
    };

    public double SortObjectItemDate(ObjectSearchItem item, SkyParams skyParams) => SortObjectDate(item.SkyObject, skyParams);
    public double SortNewsItemDate(NewsSearchItem item, SkyParams skyParams) =>
        AstroDate.Convert(item.NewsFeedItem.Date) is { } date ? date.Jd : _maxJd + 1;

    /// <summary>Those that are over follow all others, the last one first. What was found for a night stands by the time that its row tells.</summary>
    public double SortEventItemDate(EventSearchItem item, SkyParams skyParams)
    {
        var e = item.CalendarEvent;
        var isOfNight = e.Type == CalendarEventType.AboveHorizon || EventHere.StoredWith(e) != null;
        if (!isOfNight && EventsHere.Over(e, skyParams, _navigator) < skyParams.Jd)
            return _maxJd + 2 - (e.EndDate / _maxJd);
        return WholeSecond(isOfNight || e.EndDate < skyParams.Jd ? EventsHere.Of(e, skyParams, _navigator).ToldAt : e.StartDate);
    }

    /// <summary>The next set of what is up, the next rise of all else. What never sets comes first, and after all dates what never rises or is lost, so that
    /// its row tells no time.</summary>
    public double SortObjectDate(SkyObject skyObject, SkyParams skyParams)
    {
        if (skyObject.PlaceKnown(skyParams.Jd) != Known.Well)
            return _maxJd;
        var (type, jd) = NextRise.At(skyParams, _navigator).Of(skyObject);
        if ((jd > 0 || type == CalendarEventType.Set) && skyObject is Meteor shower
            && shower.NextSeason(skyParams.Jd, skyParams.TimeZone ?? AstronomyTimeZoneInfo.Utc) is { } days)
            return WholeSecond(days.Low);
        return jd > 0 ? WholeSecond(jd) : type == CalendarEventType.Set ? _minJd : _maxJd;
    }

    public double SortSearchItemMagnitude(SearchItem? item, SkyParams skyParams) => item switch
    {
        ObjectSearchItem its => SortObjectItemMagnitude(its, skyParams),
        NewsSearchItem its => SortNewsItemMagnitude(its, skyParams),
        EventSearchItem its => SortEventItemMagnitude(its, skyParams),
        _ => Unknown(MinMagnitude),
    };

    public double SortObjectItemMagnitude(ObjectSearchItem item, SkyParams skyParams) => SortObjectMagnitude(item.SkyObject, skyParams);

    /// <summary>Of the brightest object that it names.</summary>
    public double SortNewsItemMagnitude(NewsSearchItem item, SkyParams skyParams)
    {
        var brightest = MinMagnitude;
        foreach (var named in item.NewsFeedItem.SkyObjects)
            if (SkyObjectConverter.GetSkyObject((named.Id, named.Type), out var key) && _objects.SkyObject(key.Type, key.Id) is { } found)
                brightest = Math.Min(brightest, SortObjectMagnitude(found, skyParams));
        return brightest;
    }

    public double SortEventItemMagnitude(EventSearchItem item, SkyParams skyParams)
    {
        var end = EventHere.StoredWith(item.CalendarEvent)?.Hours?.High ?? EventsHere.Over(item.CalendarEvent, skyParams, _navigator);
        return GetEventMagnitude(item.CalendarEvent, skyParams) + (end < skyParams.Jd ? MinMagnitude : 0);
    }

    public double SortObjectMagnitude(SkyObject skyObject, SkyParams skyParams) => skyObject.GetMagnitude(_objects.Sun!, skyParams.Jd, _navigator);

    /// <summary>That of its own time: Mars is faint for months before an opposition.</summary>
    public double GetEventMagnitude(CalendarEvent calendarEvent, SkyParams skyParams) =>
        calendarEvent.GetMagnitude(it => it.GetSkyObject(_objects), calendarEvent.MagnitudeParam(skyParams), _navigator);

    public int SortObjectType(SkyObject? skyObject) => skyObject is PlanetSolarObject { IsMoon: true } ? MoonPriority
        : skyObject == null ? LastPriority : _objectTypePriority.GetValueOrDefault(skyObject.Type, LastPriority);

    /// <summary>Which one it is of several with its name: both halves of the Double Cluster are called so.</summary>
    private string? Designation(SkyObject one)
    {
        if (one is not DeepSpaceObject { Name: { } name })
            return null;
        _sharedNames ??=
            [.. _objects.SkyObjects(SkyObjectType.DeepSpace).CountBy(static it => it.Name ?? "").Where(static it => it.Value > 1).Select(static it => it.Key)];
        return _sharedNames.Contains(name) ? _infoProvider.GetCatalogName(one) : null;
    }

    /// <summary>The same rise is found to a fraction of a second, each time to another one.</summary>
    private static double WholeSecond(double jd) => Math.Round(jd * SecondsPerDay) / SecondsPerDay;

    private static T Unknown<T>(T fallback)
    {
        Log.Error("Unknown SearchItem type");
        return fallback;
    }
}
