using System.Globalization;
using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.Formatters;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.Search;

/// <summary>Reads what the server says of the empty search, and keeps the last good answer for times without it.</summary>
internal sealed class FeaturedSearchParser
{
    private const string ShippedAnswer = "catalogs/featured.json";

    // The fields, and the files in which they are kept.
    private static readonly Dictionary<string, string> _files = new()
    {
        [SearchQueryDetails.PopularSearchQueries] = "PopularTags",
        [SearchQueryDetails.FeaturedNodes] = "FeaturedItems",
        [SearchQueryDetails.VisibleTonightSkyObjects] = "VTSkyObjects",
        [SearchQueryDetails.EvergreenNews] = "EvergreenNews_",
    };

    /// <summary>The day over which the sky stands: somebody may look at that of another year.</summary>
    private static AstroDate Today => Time is { Now: false } time ? new(time.Jd, time.TimeZone) : ClockToday;
    private static AstroDate ClockToday => new(TimeUtils.GetNowJD(), Time?.TimeZone ?? AstronomyTimeZoneInfo.Utc);
    private static ITimeProvider? Time => ServiceInitializer.Instance<ISkyCore>()?.TimeProvider;

    /// <summary>What is worth seeing is chosen for it.</summary>
    public static string Month => MonthOf(Today);

    /// <summary>Whether what the server says now is also true of the sky.</summary>
    public static bool IsOfSky(string field) =>
        field is SearchQueryDetails.PopularSearchQueries or SearchQueryDetails.EvergreenNews || MonthOf(ClockToday) == Month;

    public static string[] ParsePopularTag(JsonNode? json) =>
        json is JsonArray list ? [.. list.Select(static entry => Json.Serialize(entry).Trim('"')).Where(static text => text.Length > 0)] : [];

    /// <summary>Null for what is no list.</summary>
    public static (string TypeName, string Id)[]? ParseFeaturedIds(JsonNode? json)
    {
        if (json is not JsonArray list)
            return null;
        var ids = new List<(string, string)>();
        foreach (var entry in list)
            if (Text(entry, "__typename") is { } type && Text(entry, "id") is { } id)
                ids.Add((type, id));
            else
                Log.Error("FeaturedSearchParser.ParseFeaturedIds: can't parse: " + Json.Serialize(entry));
        return [.. ids];
    }

    public static CalendarEventObject[] ParseVTObjects(JsonNode? json)
    {
        var objects = new List<CalendarEventObject>();
        foreach (var (typeName, id) in ParseFeaturedIds(json) ?? [])
            if (SearchQueryDetails.SkyObjectType(typeName) is not SkyObjectType.None and var type && SkyObjectConverter.GetSkyObjectId(id, out var number))
                objects.Add(new(type, number));
            else
                Log.Error($"FeaturedSearchParser.ParseVTObjects: uncorrect id for object: {typeName} {id}");
        return [.. objects];
    }

    /// <summary>Null for what is no list.</summary>
    public static string[]? ParseEvergreenIds(JsonNode? json)
    {
        if (json is JsonArray list)
            return [.. list.Select(static entry => Text(entry, "id")).OfType<string>()];
        Log.Error("EvergreenNewsLoader.ParseEvergreenNews: edges: null");
        return null;
    }

    /// <summary>Keeps an answer with what it is for, unless it is the one that is kept already.</summary>
    public static void SaveFile(string field, JsonNode? value)
    {
        var text = StoredJson.Write(value);
        if (Utils.ReadAllTextSafe(FilePath(field)) != text)
            Utils.WriteAllTextSafe(FilePath(field), text);
        PreferencesEx.SetString(PurposeKey(field), Purpose(field, ClockToday));
    }

    /// <summary>The last good answer; without one, what the program brings for this month.</summary>
    /// <remarks>What is worth seeing in one month isn't in the next, and words of another language find little.</remarks>
    public static JsonNode? LoadFile(string field)
    {
        if ((field == SearchQueryDetails.EvergreenNews || PreferencesEx.GetString(PurposeKey(field), "") == Purpose(field, Today))
            && Utils.ReadAllTextSafe(FilePath(field)) is { } text)
        {
            var value = StoredJson.Read(CutJson.Parse(text, out var fault), out var inner);
            var isUsable = value is JsonArray { Count: > 0 };
            if ((fault ?? inner) is { } what)
            {
                // Told once: from now on only what is whole of it is kept.
                Log.Error($"{FilePath(field)} is damaged: {what}");
                if (isUsable)
                    SaveFile(field, value);
                else
                    Utils.DeleteFileSafe(FilePath(field));
            }
            if (isUsable)
                return value;
        }
        return LoadShipped(field);
    }

    private static string PurposeKey(string field) =>
        (field == SearchQueryDetails.PopularSearchQueries ? "Search.LanguageOf" : "Search.MonthOf") + _files[field];

    private static string Purpose(string field, AstroDate today) =>
        field == SearchQueryDetails.PopularSearchQueries ? Localization.ActiveLanguage : MonthOf(today);

    private static string MonthOf(AstroDate day) => string.Create(CultureInfo.InvariantCulture, $"{day.Year:0000}-{day.Month:00}");

    private static JsonNode? LoadShipped(string field)
    {
        if (Utils.ReadAllTextSafe(Paths.Shipped(ShippedAnswer)) is not { } text || JsonHelper.ParseToJsonTree(text) is not JsonObject shipped)
            return null;
        var month = (shipped["months"] as JsonArray)?[Today.Month - 1];
        return field == SearchQueryDetails.PopularSearchQueries
            ? shipped[field]?[Localization.ActiveLanguagePath] ?? shipped[field]?[Localization.DefaultLanguage]
            : month?[field] is JsonArray nodes
                ? new JsonArray([.. nodes.Where(static node => !IsShowerOver(node)).Select(static node => node?.DeepClone())])
                : null;
    }

    /// <summary>Most showers end before their month does.</summary>
    private static bool IsShowerOver(JsonNode? node)
    {
        if (SearchQueryDetails.SkyObjectType(Text(node, "__typename") ?? "") != SkyObjectType.MeteorShower
            || !SkyObjectConverter.GetSkyObjectId(Text(node, "id") ?? "", out var id)
            || ServiceInitializer.Instance<IObjects>()?.SkyObject(SkyObjectType.MeteorShower, id) is not Meteor shower)
            return false;
        var now = Today;
        var today = now.DayOfYear - 1;
        if (today >= Meteor.LeapDay && AstroDate.DaysInMonth(now.Year, 2) > 28)
            today--;
        return today > shower.FinishDay && (shower.StartDay <= shower.FinishDay || today < shower.StartDay);
    }

    private static string? Text(JsonNode? entry, string name) => (entry as JsonObject)?[name] is JsonValue value ? value.ToString() : null;

    private static string FilePath(string field)
    {
        var name = _files[field] + (field == SearchQueryDetails.EvergreenNews ? Localization.ActiveLanguage : "");
        return Path.Combine(Paths.TemporaryCachePath, name + ".json");
    }
}
