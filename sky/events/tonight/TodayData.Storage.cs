/*
 * Writes a night as nested maps, lists, numbers and strings, and reads it back. ToDictionary and
 * FromDictionary share their keys, so a key must be changed in both. Reading replaces what the
 * object held, and what is missing becomes 0 or null; the night alone keeps its old value.
 * NightTexts reads its nights by the same way.
 */
namespace Ostrel.Sky.SkyCalculator;

// The form in which a night goes into files and between threads.
public sealed partial class TodayData
{
    public Dictionary<string, object?> ToDictionary()
    {
        // The night stored is the one the numbers were worked out for, which differs from
        // LocalNightJd once that has been set anew without a recalculation.
        var map = new Dictionary<string, object?>
        {
            ["localNightJD"] = LocalNightJdUsedForCalculation,
            ["sunRiseTime"] = SunRiseTime,
            ["sunSetTime"] = SunSetTime,
            ["sunNextRiseTime"] = SunNextRiseTime,
            ["sunNextSetTime"] = SunNextSetTime,
            ["moonRiseTime"] = MoonRiseTime,
            ["moonSetTime"] = MoonSetTime,
            ["moonPhaseAngle"] = MoonPhaseAngle,
            ["moonPhasePercent"] = (long)MoonPhasePercent,
            ["moonPhase"] = MoonPhase.ToString(),
        };
        // The keys are objects, which a map with text keys can't hold, so each planet becomes a
        // pair: the planet, then its events.
        if (PlanetEvents != null)
            map["planetEvents"] = PlanetEvents.Select(static object? (it) => new List<object?> { it.Key.ToDictionary(), Maps(it.Value) }).ToList();
        // Unlike the event lists, a null here is written as an empty list and comes back as one.
        map["planetAboveHorizon"] = (PlanetsAboveHorizon ?? []).ConvertAll(static object? (it) => it.ToDictionary());
        if (IssEvents != null)
            map["issEvents"] = Maps(IssEvents);
        if (CalendarEvents != null)
            map["calendarEvents"] = Maps(CalendarEvents);
        if (LocationUsedForCalculation != null)
            map["location"] = LocationHelper.ToDictionary(LocationUsedForCalculation);
        return map;

        static List<object?> Maps(List<CalendarEvent> events) => events.ConvertAll(static object? (it) => it.ToDictionary());
    }

    public void FromDictionary(IReadOnlyDictionary<string, object?>? map)
    {
        if (map == null)
            return;
        // The setter of LocalNightJd refuses 0, so a map without a night leaves the old one in
        // place while the calculated one drops to 0. NeedCalculateData then asks for a new
        // calculation.
        LocalNightJd = LocalNightJdUsedForCalculation = Number("localNightJD");
        (SunRiseTime, SunSetTime) = (Number("sunRiseTime"), Number("sunSetTime"));
        (SunNextRiseTime, SunNextSetTime) = (Number("sunNextRiseTime"), Number("sunNextSetTime"));
        (MoonRiseTime, MoonSetTime, MoonPhaseAngle) = (Number("moonRiseTime"), Number("moonSetTime"), Number("moonPhaseAngle"));
        MoonPhasePercent = (int)(JsonHelper.GetLong(map, "moonPhasePercent") ?? 0);
        // Enum.TryParse also takes digits, even for values that aren't defined, so the name has to
        // begin with a letter. Empty or unknown names give None; upper and lower case count alike.
        MoonPhase = map.GetValueOrDefault("moonPhase") is string name && char.IsLetter(name.FirstOrDefault())
            && Enum.TryParse<MoonPhase>(name, true, out var phase)
            ? phase : MoonPhase.None;
        PlanetEvents = ParsePlanetEvents(map.GetValueOrDefault("planetEvents"));
        PlanetsAboveHorizon = ParseEventObjects(map.GetValueOrDefault("planetAboveHorizon"));
        IssEvents = ParseEvents(map.GetValueOrDefault("issEvents"));
        CalendarEvents = ParseEvents(map.GetValueOrDefault("calendarEvents"));
        LocationUsedForCalculation = LocationHelper.FromDictionary(map.GetValueOrDefault("location") as IReadOnlyDictionary<string, object?>);

        double Number(string key) => JsonHelper.GetDouble(map, key) ?? 0;
    }

    /// <summary>Null for what isn't a list; what can't be read is left out.</summary>
    public static List<CalendarEvent>? ParseEvents(object? value) => Parse(value, CalendarEvent.FromDictionary);
    public static List<CalendarEventObject>? ParseEventObjects(object? value) => Parse(value, CalendarEventObject.FromDictionary);

    /// <summary>
    /// An entry that isn't a map reaches the reader as null. Of three entries with one unreadable,
    /// two remain; an empty list stays empty rather than null.
    /// </summary>
    private static List<T>? Parse<T>(object? value, Func<IReadOnlyDictionary<string, object?>?, T?> read) where T : class =>
        (value as IReadOnlyList<object?>)?.Select(it => read(it as IReadOnlyDictionary<string, object?>)).OfType<T>().ToList();

    private static Dictionary<CalendarEventObject, List<CalendarEvent>>? ParsePlanetEvents(object? value)
    {
        if (value is not IReadOnlyList<object?> entries)
            return null;
        var planets = new Dictionary<CalendarEventObject, List<CalendarEvent>>();
        // A pair counts only if its second part is a list, though that may be empty, and its first
        // a readable planet. If a planet comes twice, the later pair wins.
        foreach (var entry in entries)
            if (entry is IReadOnlyList<object?> { Count: >= 2 } pair && ParseEvents(pair[1]) is { } events
                && CalendarEventObject.FromDictionary(pair[0] as IReadOnlyDictionary<string, object?>) is { } planet)
                planets[planet] = events;
        return planets;
    }
}
