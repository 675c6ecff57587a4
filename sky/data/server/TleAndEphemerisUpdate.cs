/*
 * Sorts the server's answer about elements into two dictionaries, which the downloader then writes
 * to the catalogue. Parse runs the four lists through Read, which skips entries without an id or
 * complete elements.
 */
using System.Text.Json.Nodes;

namespace Ostrel.Sky.Data;

/// <summary>Fresh elements of everything that moves by them.</summary>
/// <param name="Tle">Of satellites; null when there was no list.</param>
/// <param name="Ephemeris">Of small bodies; null when there was none of their lists.</param>
public sealed record TleAndEphemerisUpdate(IReadOnlyDictionary<int, Tle>? Tle, IReadOnlyDictionary<(SkyObjectType Type, int Id), Ephemeris>? Ephemeris)
{
    /// <summary>
    /// Serves both as the tags of the request and, by position, as the keys in Parse, so the order
    /// matters. The downloader waits for all four tags before Parse looks them up.
    /// </summary>
    public static readonly string[] Lists = ["satellites", "dwarfs", "asteroids", "comets"];

    public static TleAndEphemerisUpdate Parse(IReadOnlyDictionary<string, JsonNode?> answer)
    {
        Dictionary<int, Tle>? sets = null;
        Read(answer[Lists[0]], "elements", SkyObjectsDataDownloader.ParseTle, () => sets = [], (id, set) => sets![id] = set);
        Dictionary<(SkyObjectType, int), Ephemeris>? elements = null;
        foreach (var (list, type) in (ReadOnlySpan<(string, SkyObjectType)>)[(Lists[1], SkyObjectType.Dwarf),
            (Lists[2], SkyObjectType.Asteroid), (Lists[3], SkyObjectType.Comet)])
            Read(answer[list], "ephemerisElements", SkyObjectsDataDownloader.ParseEphemeris, () => elements ??= [], (id, set) => elements![(type, id)] = set);
        return new(sets, elements);
    }

    /// <summary>
    /// Begin runs as soon as there is an array, so an empty list gives an empty dictionary, not
    /// null. For an id that comes twice the later value stays.
    /// </summary>
    private static void Read<T>(JsonNode? list, string key, Func<JsonNode?, T?> parse, Action begin, Action<int, T> add) where T : struct
    {
        if (list is not JsonArray array)
            return;
        begin();
        foreach (var node in array)
            if (node.Whole("id") is { } id && parse(node.Member(key)) is { } value)
                add(id, value);
    }
}
