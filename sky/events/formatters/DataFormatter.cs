/*
 * Turns calendar events and Moon phases into localized words. A kind or a tag of the event selects
 * a key, the key is looked up in one of several tables, and titles of the event's objects, asked
 * from the provider, are appended or put into numbered places. FormatEventObjectTitle is the one
 * way to those titles, also for the reminder texts, which use FormatEventName as well. An object
 * without a title is left out of names, so a missing provider yields names without objects and no
 * error.
 */
namespace Ostrel.Sky.SkyCalculator;

/// <summary>The words for an event: its name, its kind, and what a reminder says.</summary>
public sealed partial class DataFormatter(ISkyObjectsInfoProvider? infoProvider)
{
    /// <summary>
    /// Short names, reminder texts and delays share the first table; full names and the names of
    /// kinds have their own.
    /// </summary>
    private const string NamesTable = "event", FullNamesTable = "eventNames", TypesTable = "eventTypes";

    /// <summary>
    /// May be null, and then no object has a title.
    /// </summary>
    private readonly ISkyObjectsInfoProvider? _infoProvider = infoProvider;

    /// <summary>Kinds with a short name of their own. A third of a lunar eclipse is the total one, for which the plain word stands.</summary>
    private static readonly Dictionary<CalendarEventType, string> CalendarEventTypeTags = new()
    {
        [CalendarEventType.TotalLunarEclipse] = "LunarEclipse",
        [CalendarEventType.PartialLunarEclipse] = "PartialLunarEclipse",
        [CalendarEventType.PenumbralLunarEclipse] = "PenumbralLunarEclipse",
        [CalendarEventType.TotalSolarEclipse] = "TotalSolarEclipse",
        [CalendarEventType.PartialSolarEclipse] = "SolarEclipse",
        [CalendarEventType.AnnularSolarEclipse] = "AnnularSolarEclipse",
        [CalendarEventType.HybridSolarEclipse] = "HybridSolarEclipse",
        [CalendarEventType.ClosestApproach] = "ClosestApproach",
        [CalendarEventType.Conjunction] = "Conjunction",
        [CalendarEventType.MoonCloseToPlanet] = "MoonCloseToPlanet",
        [CalendarEventType.Occultation] = "Occultation",
        [CalendarEventType.Elongation] = "Elongation",
        [CalendarEventType.Opposition] = "Opposition",
        [CalendarEventType.Perihelion] = "Perihelion",
        [CalendarEventType.MoonAtApogee] = "MoonAtApogee",
        [CalendarEventType.MoonAtPerigee] = "MoonAtPerigee",
        [CalendarEventType.NewMoon] = "NewMoon",
        [CalendarEventType.FullMoon] = "FullMoon",
        [CalendarEventType.FirstQuarterMoon] = "FirstQuarterMoon",
        [CalendarEventType.LastQuarterMoon] = "LastQuarterMoon",
        [CalendarEventType.Equinox] = "Equinox",
        [CalendarEventType.Solstice] = "Solstice",
        [CalendarEventType.MeteorShower] = "MeteorShower",
        [CalendarEventType.MeteorShowerPeak] = "MeteorShowerPeak",
        [CalendarEventType.FarthestApproach] = "FarthestApproach",
        [CalendarEventType.Rise] = "Rise",
        [CalendarEventType.Set] = "Set",
        [CalendarEventType.Culmination] = "Culmination",
        [CalendarEventType.AboveHorizon] = "ISSAboveHorizon",
    };

    /// <summary>New Moon 0, full Moon 4; -1 for none.</summary>
    public static int MoonPhaseIndex(MoonPhase phase) => phase is >= MoonPhase.Full and < MoonPhase.None ? ((int)phase + 4) % 8 : -1;
    /// <summary>
    /// The number in the key comes from MoonPhaseIndex, so the full Moon reads MOON_PHASE_4.
    /// </summary>
    public static string MoonPhaseName(MoonPhase moonPhase) => Localization.Localize($"MOON_PHASE_{MoonPhaseIndex(moonPhase)}", "astroterms");

    /// <summary>The first object that isn't the Moon.</summary>
    public static CalendarEventObject? GetNonMoon(IReadOnlyList<CalendarEventObject>? objs) => objs?.FirstOrDefault(static it => it != CalendarEventObject.Moon);

    /// <summary>
    /// Null for a missing object or provider. Callers treat null and an empty title alike, as no
    /// title.
    /// </summary>
    public string? FormatEventObjectTitle(CalendarEvent? e, CalendarEventObject? eventObject) =>
        eventObject == null ? null : _infoProvider?.GetTitle((eventObject.Type, eventObject.Number));

    /// <summary>The short name with its objects.</summary>
    public string? FormatEventName(CalendarEvent? e)
    {
        if (e == null)
            return null;
        // A kind that isn't in the table is named by the key Custom.
        var name = Localization.Localize(CalendarEventTypeTags.GetValueOrDefault(e.Type) ?? nameof(CalendarEventType.Custom), NamesTable);
        var objects = e.Objects ?? [];
        // Chooses which objects follow the name. Showers and perihelia have their first one,
        // meetings with the Moon the first that isn't the Moon, occultations all but the Moon, and
        // the kinds listed last all of them. Whatever isn't listed, such as eclipses and Moon
        // phases, stands without objects, even if the event has some.
        IEnumerable<CalendarEventObject> named = e.Type switch
        {
            CalendarEventType.MeteorShower or CalendarEventType.MeteorShowerPeak or CalendarEventType.Perihelion => objects.Take(1),
            CalendarEventType.MoonCloseToPlanet => GetNonMoon(objects) is { } planet ? [planet] : [],
            CalendarEventType.Occultation => objects.Where(static it => it != CalendarEventObject.Moon),
            CalendarEventType.ClosestApproach or CalendarEventType.Conjunction or CalendarEventType.Elongation or CalendarEventType.Opposition or CalendarEventType.FarthestApproach => objects,
            _ => [],
        };
        // Objects without a title are dropped before joining, so no empty item stands between
        // commas. Two titles A and B give "name: A, B"; with none left the colon goes too.
        var titles = string.Join(", ", named.Select(it => FormatEventObjectTitle(e, it)).Where(static title => !string.IsNullOrEmpty(title)));
        return titles.Length > 0 ? $"{name}: {titles}" : name;
    }

    /// <summary>A title for each numbered place in the text; an object without a title leaves its number to the next.</summary>
    public string FormatEventFullName(CalendarEvent calendarEvent)
    {
        // The tag for the full name goes first; when it is null or empty the ordinary name tag is
        // looked up in the same table.
        var tag = string.IsNullOrEmpty(calendarEvent.FullnameTag) ? calendarEvent.NameTag : calendarEvent.FullnameTag;
        var name = Localization.Localize(tag ?? "", FullNamesTable);
        var count = 0;
        // The count rises only for an object with a title: if the first has none and the second is
        // Mars, Mars goes to %{RT_object1}. Reminder texts number by position instead, so the two
        // loops can't be exchanged. Places beyond the last title stay in the text.
        foreach (var one in calendarEvent.Objects ?? [])
            if (FormatEventObjectTitle(calendarEvent, one) is { Length: > 0 } title)
                name = name.Replace(ObjectFormatter.Template(++count), title);
        return name;
    }

    /// <param name="e">The event.</param>
    /// <param name="useDefault">In English.</param>
    public string? FormatEventTypeName(CalendarEvent e, bool useDefault) => Localization.Localize(e.TypeTag ?? "", useDefault, TypesTable);

    /// <inheritdoc cref="FormatEventTypeName"/>
    public string? FormatEventTypeNamePlural(CalendarEvent e, bool useDefault) => Localization.Localize(e.TypeTag + "_PLURAL", useDefault, TypesTable);

    /// <summary>Null without a synonym.</summary>
    public string? FormatEventTypeAlternativeName(CalendarEvent e)
    {
        // The key must be kept for the comparison below: a lookup that gives back the key itself
        // is taken to mean that there is no synonym.
        var key = "syn_" + e.TypeTag;
        return Localization.Localize(key, TypesTable) is var synonym && synonym != key ? synonym : null;
    }
}
