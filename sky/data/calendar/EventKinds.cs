/*
 * Holds one immutable row for each kind of event and finds it by the number of its type. The rows
 * are built once: small factories fill in what a family has in common, and "with" replaces single
 * members. A second array then places each row at its type's number, so Kind needs a range check
 * and one access, and falls back to Custom's row. Callers read a row's members instead of listing
 * types, so a change here reaches them all: Told, for example, decides CalendarEvent.IsAllDay.
 */
using static Ostrel.Sky.SkyCalculator.CalendarEventType;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>The kinds of events, a row each: whatever treats some of them in another way than the others asks here.</summary>
public static class EventKinds
{
    /// <summary>
    /// Unnamed is the text "Custom", so rows with it share the short name of the Custom row. Usual
    /// is put behind the alert prefix and gives "event_push_alert_Default0".
    /// </summary>
    private const string Usual = "Default0", Unnamed = nameof(Custom);

    /// <summary>
    /// Lookup doesn't depend on the order of the rows, but All shows it. A member that is left out
    /// gets its default from EventKind, often the type's own name: Conjunction's Story is
    /// "Conjunction" because its Rank is above 0, while MoonAtApogee has Rank 0 and must name its
    /// Story itself. The names given by nameof end up as keys of texts and pictures, so renaming a
    /// type or the factory LunarEclipse changes which ones are looked up.
    /// </summary>
    private static readonly EventKind[] _all =
    [
        LunarEclipse(TotalLunarEclipse) with { ShortName = nameof(LunarEclipse) },
        LunarEclipse(PartialLunarEclipse),
        LunarEclipse(PenumbralLunarEclipse) with { Scheme = nameof(PenumbralLunarEclipse) },
        SolarEclipse(TotalSolarEclipse),
        SolarEclipse(PartialSolarEclipse) with { ShortName = nameof(SolarEclipse) },
        SolarEclipse(AnnularSolarEclipse),
        SolarEclipse(HybridSolarEclipse),
        new(Occultation, "eclipse")
        {
            Told = EventTold.Hours, Seen = EventSeen.Occultation, Rank = 4, IsForEye = true, IsReminded = true, Names = NamedObjects.ButMoon,
            NightPicture = nameof(Occultation),
        },

        // Bodies near each other.
        new(MoonCloseToPlanet, "close-approach")
        {
            Told = EventTold.Hours, IsBesideMoon = true, Rank = 3, IsReminded = true, Names = NamedObjects.ButMoon, NightPicture = nameof(MoonCloseToPlanet),
        },
        new(Conjunction, "conjunction")
        {
            IsMeeting = true, Rank = 4, IsForEye = true, IsReminded = true, Names = NamedObjects.All, NightPicture = nameof(Conjunction),
        },
        new(CloseApproach, "close-approach")
        {
            IsMeeting = true, Rank = 4, IsForEye = true, IsReminded = true, Names = NamedObjects.All, NightPicture = nameof(Conjunction),
            Alert = nameof(Conjunction), Story = nameof(Conjunction), Scheme = nameof(Conjunction),
        },
        new(ClosestApproach, "close-approach") { Seen = EventSeen.AllDay, Rank = 4, Names = NamedObjects.All, NightPicture = nameof(ClosestApproach) },
        new(FarthestApproach, "close-approach") { Seen = EventSeen.AllDay, Rank = 4, Names = NamedObjects.All, Drawing = ClosestApproach },

        // Planets and the Sun.
        new(SolarConjunction, "conjunction") { ShortName = Unnamed, Alert = Usual, Scheme = nameof(SuperiorSolarConjunction) },
        new(SuperiorSolarConjunction, "conjunction") { ShortName = Unnamed, Alert = Usual },
        new(InferiorSolarConjunction, "conjunction") { ShortName = Unnamed, Alert = Usual },
        new(Elongation, "elongation") { Told = EventTold.MomentOrDay, Rank = 3, IsForEye = true, IsReminded = true, Names = NamedObjects.All },
        new(Opposition, "opposition")
        {
            Told = EventTold.MomentOrDay, Rank = 3, IsForEye = true, IsReminded = true, Names = NamedObjects.All, NightPicture = nameof(Opposition),
        },
        new(GreatestBrightness, "brightness") { Told = EventTold.MomentOrDay, ShortName = Unnamed, Alert = null },
        new(Dichotomy, "moon-first-quarter") { Told = EventTold.MomentOrDay, ShortName = Unnamed, Alert = null },
        new(Perihelion, "orbit") { Told = EventTold.MomentOrDay, Seen = EventSeen.InItsNight, Names = NamedObjects.First, NightPicture = "Comet" },
        new(Aphelion, "orbit") { Told = EventTold.MomentOrDay, Seen = EventSeen.InItsNight, ShortName = Unnamed, Alert = Usual },
        new(Equinox, "globe") { Told = EventTold.MomentOrDay, Seen = EventSeen.ByDay, Scheme = "Seasons", NightPicture = "Earth" },
        new(Solstice, "sun") { Told = EventTold.MomentOrDay, Seen = EventSeen.ByDay, Scheme = "Seasons", NightPicture = "Earth" },

        // The Moon.
        new(NewMoon, "moon-new") { Told = EventTold.MomentOrDay, Seen = EventSeen.Never, Alert = Usual, NightPicture = nameof(NewMoon) },
        new(FirstQuarterMoon, "moon-first-quarter") { Told = EventTold.MomentOrDay, Alert = Usual, NightPicture = "FirstQuarter" },
        new(FullMoon, "moon-full") { Told = EventTold.MomentOrDay, Rank = 2, IsReminded = true, Alert = Usual, NightPicture = nameof(FullMoon) },
        new(LastQuarterMoon, "moon-last-quarter") { Told = EventTold.MomentOrDay, Alert = Usual, NightPicture = "LastQuarter" },
        // Told tonight beside a full Moon only: together they are a supermoon.
        new(MoonAtPerigee, "orbit") { Told = EventTold.MomentOrDay, Rank = 2, Alert = "Perigee" },
        new(MoonAtApogee, "orbit") { Told = EventTold.MomentOrDay, Alert = "Apogee", Story = nameof(MoonAtApogee) },
        new(Supermoon, "moon-full") { Told = EventTold.MomentOrDay, ShortName = Unnamed, Alert = null },
        new(Micromoon, "moon-full") { Told = EventTold.MomentOrDay, ShortName = Unnamed, Alert = null },

        // For days.
        new(MeteorShower, "meteor") { Told = EventTold.Days, Seen = EventSeen.ForSeason, Names = NamedObjects.First, NightPicture = nameof(MeteorShower) },
        new(MeteorShowerPeak, "meteor")
        {
            Told = EventTold.Days, Rank = 4, IsReminded = true, Names = NamedObjects.First, NightPicture = nameof(MeteorShower),
        },
        new(DSOWellPlaced, "galaxy") { Told = EventTold.Days, ShortName = Unnamed, Alert = null },
        News(HighestPoint, "culmination") with { Told = EventTold.Days },

        News(Custom, "star"),
        News(Transit, "eclipse"),
        News(OrbitInsertion, "orbit"),
        News(NewPhotoReleased, "photo"),
        News(Discovery, "telescope"),
        News(Anniversary, "calendar"),
        News(SpacecraftFailure, "warning"),
        News(SpacecraftFlyby, "satellite"),
        News(SpacecraftLanding, "satellite"),
        News(SpacecraftLastContact, "satellite"),
        News(SpacecraftLaunch, "rocket"),

        Pass(Rise, "rise"),
        Pass(Set, "set"),
        Pass(Culmination, "culmination"),
        Pass(AboveHorizon, "rise") with { Rank = 1, ShortName = "ISSAboveHorizon", Alert = "ISS", NightPicture = "ISS" },
    ];

    /// <summary>
    /// Must stay below _all: static fields are initialised from top to bottom, and above it
    /// ByNumber would find null and throw. Kind casts to uint before it looks here, so a negative
    /// number also fails the range check and gets Custom's row, which therefore has to exist.
    /// </summary>
    private static readonly EventKind?[] _byNumber = ByNumber();

    /// <summary>
    /// In the order of the table, not by number.
    /// </summary>
    public static IReadOnlyList<EventKind> All => _all;

    /// <summary>The row of a kind. Without one it is news like any other.</summary>
    public static EventKind Kind(this CalendarEventType type) =>
        (uint)type < (uint)_byNumber.Length && _byNumber[(int)type] is { } kind ? kind : _byNumber[(int)Custom]!;

    /// <summary>
    /// The method's own name serves as the family's name for Story, Scheme and NightPicture; the
    /// penumbral row then puts its own Scheme in place.
    /// </summary>
    private static EventKind LunarEclipse(CalendarEventType type) => Eclipse(type, EventSeen.LunarEclipse, nameof(LunarEclipse));
    private static EventKind SolarEclipse(CalendarEventType type) => Eclipse(type, EventSeen.SolarEclipse, nameof(SolarEclipse));

    /// <summary>
    /// ShortName isn't set, so it stays the type's: AnnularSolarEclipse keeps that as its short
    /// name but has the Story "SolarEclipse". Seen is what IsLunarEclipse and IsSolarEclipse test.
    /// </summary>
    private static EventKind Eclipse(CalendarEventType type, EventSeen seen, string name) => new(type, "eclipse")
    {
        Told = EventTold.Hours,
        Seen = seen,
        Rank = 5,
        IsReminded = true,
        Alert = "DefaultTime",
        Story = name,
        Scheme = name,
        NightPicture = name,
    };

    /// <summary>
    /// Alert is set to null on purpose, as its default would be the type's name. Rank stays 0,
    /// which leaves Story null too.
    /// </summary>
    private static EventKind News(CalendarEventType type, string icon) => new(type, icon) { Seen = EventSeen.Unsought, ShortName = Unnamed, Alert = null };

    /// <summary>
    /// Rank stays 0 here, so there is no Story. AboveHorizon raises it to 1 afterwards and so gets
    /// the Story "AboveHorizon", because that default is worked out when it is read.
    /// </summary>
    private static EventKind Pass(CalendarEventType type, string icon) =>
        new(type, icon) { Told = EventTold.Hours, Seen = EventSeen.Pass, IsReminded = true, NightPicture = type.ToString() };

    private static EventKind?[] ByNumber()
    {
        // One more than the highest number, so that the highest is still a valid index: types 0, 2
        // and 5 would need six places, with null at 1, 3 and 4.
        var kinds = new EventKind?[_all.Max(static kind => (int)kind.Type) + 1];
        // Of two rows with the same type the later one would win here, while All would still list
        // both.
        foreach (var kind in _all)
            kinds[(int)kind.Type] = kind;
        return kinds;
    }
}
