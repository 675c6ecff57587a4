/*
 * Maps names of object kinds, names of event types and phases of the Moon to icon names. The three
 * tables are filled once, when the class is first used; Events is derived from EventKinds.All,
 * while the other two are written out here. Indexing with a key that a table lacks throws.
 */
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>Which icon of the interface stands for which kind.</summary>
internal static class TypeIcons
{
    /// <summary>
    /// Keys are compared with case: "Sun" is found, "sun" isn't.
    /// </summary>
    public static IReadOnlyDictionary<string, string> Objects { get; } = new Dictionary<string, string>
    {
        ["Sun"] = "sun",
        ["Saturn"] = "planet",
        ["Moon"] = "moon",
        ["PlanetsMoon"] = "orbit",
        ["Dwarf"] = "dwarf",
        ["Planet"] = "disc",
        ["Constellation"] = "constellation",
        ["Asterism"] = "asterism",
        ["Galaxy"] = "galaxy",
        ["StarCluster"] = "star-cluster",
        ["Nebula"] = "nebula",
        ["Star"] = "star",
        ["MeteorShower"] = "meteor",
        ["Satellite"] = "satellite",
        ["SatelliteGroup"] = "satellite-group",
        ["Asteroid"] = "asteroid",
        ["Comet"] = "comet",
        ["Mission"] = "rocket",
        ["UFO"] = "ufo",
    };

    /// <summary>
    /// A new entry in EventKinds.All shows up here by itself. Two entries of the same Type make
    /// ToDictionary throw, and as this runs in static initialisation, the other tables can't be
    /// reached then either.
    /// </summary>
    public static IReadOnlyDictionary<string, string> Events { get; } =
        EventKinds.All.ToDictionary(static kind => kind.Type.ToString(), static kind => kind.Icon);

    /// <summary>As they look from the northern half of the Earth.</summary>
    public static IReadOnlyDictionary<MoonPhase, string> MoonPhases { get; } = new Dictionary<MoonPhase, string>
    {
        [MoonPhase.Full] = "moon-full",
        [MoonPhase.WaningGibbous] = "moon-waning-gibbous",
        [MoonPhase.LastQuarter] = "moon-last-quarter",
        [MoonPhase.WaningCrescent] = "moon-waning-crescent",
        [MoonPhase.New] = "moon-new",
        [MoonPhase.WaxingCrescent] = "moon-waxing-crescent",
        [MoonPhase.FirstQuarter] = "moon-first-quarter",
        [MoonPhase.WaxingGibbous] = "moon-waxing-gibbous",
    };
}
