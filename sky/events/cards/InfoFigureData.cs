using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Which figures are shown for a kind of object, and their values for one object at one moment.</summary>
/// <param name="keys">In the order of the rows.</param>
public sealed class InfoFigureData(string[] keys)
{
    private const string FromParent = "AVERAGE_DISTANCE_FROM_PARENT", Parent = "PARENT", Unknown = "-";

    /// <summary>Figures that are also told in miles, feet and pounds.</summary>
    public static readonly IReadOnlySet<string> ValueCanBeInImperialUnits = new HashSet<string>
    {
        "METEOR_SPEED", "DISTANCE_FROM_EARTH", "AVG_DISTANCE_FROM_EARTH", "RADIUS", "VOLUME",
        "DENSITY", "SURFACE", "GRAVITY", "DISTANCE_FROM_SUN", "ORBIT", "MASS", "ELEV",
    };

    /// <summary>The same of what was launched.</summary>
    public static readonly IReadOnlySet<string> MissionValueCanBeInImperialUnits = new HashSet<string> { "MISSION_SIZE", "MISSION_MASS" };
    public static readonly IReadOnlySet<string> ValueTemperatureUnits =
        new HashSet<string> { "TEMPERATURE", "TEMPERATURE_HIGH", "TEMPERATURE_LOW", "TEMPERATURE_AVG" };

    public IReadOnlyList<string> AllKeys { get; } = keys;

    /// <summary>Of the rows that have a value.</summary>
    public string[] Keys { get; private set; } = [];
    public string[] Values { get; private set; } = [];
    public bool IsEmpty => Keys.Length == 0;

    /// <summary>A table as it is listed in the content, a key a line. A new one each time: tables are filled. Null when there is no such list.</summary>
    public static InfoFigureData? Load(string path) =>
        Resources.Load<string>(path) is { } list ? new(list.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)) : null;

    /// <summary>The key of a figure's name in the table "infotags".</summary>
    public static string KeyTag(string key) => key + "_TAG_NAME";

    public static bool IsTemperature(string key) => ValueTemperatureUnits.Contains(key);

    /// <summary>What is added to a figure's key to get it in the user's units.</summary>
    public static string ImperialPostfix(string key, SkyObject obj, bool isImperial) =>
        obj.Type is SkyObjectType.Mission or SkyObjectType.Satellite && MissionValueCanBeInImperialUnits.Contains(key)
            ? isImperial ? "_IMPERIAL" : "_METRIC"
            : isImperial && ValueCanBeInImperialUnits.Contains(key) ? "_IMP" : "";

    /// <summary>Works the rows out for an object. Those without a value are left out.</summary>
    public void UpdateObjectData(SkyObject obj, IObjects objects, INavigator navigator, SkyParams param, IUnitSettings unitSettings)
    {
        var (provider, date) = (ServiceInitializer.Instance<ISkyObjectsInfoProvider>(), new AstroDate(param.Jd, param.TimeZone ?? AstronomyTimeZoneInfo.Utc));
        var rows = new List<(string, string)>();
        foreach (var key in AllKeys)
        {
            var lookup = key + ImperialPostfix(key, obj, unitSettings.IsImperial.Value)
                + (!IsTemperature(key) ? "" : unitSettings.IsFahrenheit.Value ? "_F" : "_C");
            if (provider?.GetValueForKey((obj.Type, obj.Id), lookup, date, obj, objects.Sun, navigator) is { Length: > 0 } value && value != Unknown)
                rows.Add((ShownKey(key, obj, param.Jd), value));
        }

        SetRows(rows);
    }

    /// <summary>Takes the rows that have been worked out for an object.</summary>
    public void SetRows(IEnumerable<(string Key, string Value)> rows)
    {
        var shown = rows.ToArray();
        Keys = [.. shown.Select(row => row.Key)];
        Values = [.. shown.Select(row => row.Value)];
    }

    /// <summary>Tells height and direction as one says them: 58.5° and 156°.</summary>
    public void RoundDirections(SkyObject obj, INavigator navigator, double jd)
    {
        for (var i = 0; i < Keys.Length; i++)
            Values[i] = Keys[i] switch
            {
                "ALT" => FormatUtils.FormatTenths(obj.GetAltitude(jd, navigator)) + "°",
                "AZM" => string.Create(FormatUtils.Numbers, $"{obj.GetAzimuth(jd, navigator):0}°"),
                _ => Values[i],
            };
    }

    /// <summary>A moon's distance is told from its planet, by name.</summary>
    private static string ShownKey(string key, SkyObject obj, double jd) =>
        key.StartsWith(FromParent, StringComparison.Ordinal) && obj is SolarObject body && body.ParentName(jd) is { } parent
            ? key.Replace(Parent, parent.ToUpperInvariant(), StringComparison.Ordinal)
            : key;
}
