using System.Text.Json.Nodes;
using Ostrel.Sky;
using Ostrel.Sky.Data;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>The orbits of what was in a photo's view: years later those of the catalogue lead elsewhere.</summary>
/// <remarks>Entries of the lists belong together by their place: two lists for satellites, three for small bodies.</remarks>
public struct VisibleObjectsMetadata : IMetadata<VisibleObjectsMetadata>
{
    public const string VisibleSatelliteTlesKey = "VisibleSatelliteTles";
    public const string VisibleSatelliteIdsKey = "VisibleSatelliteIds";
    public const string VisibleSSOEphemerisKey = "VisibleSSOEphemeris";
    public const string VisibleSSOTypesKey = "VisibleSSOTypes";
    public const string VisibleSSOIdsKey = "VisibleSSOIds";
    public const string NamedStarIdsKey = "NamedStarIds";
    public const string NamePlacesKey = "NamePlaces";

    // Null until they are read or made.
    public List<Tle>? VisibleSatelliteTles;
    public List<int>? VisibleSatelliteIds;
    public List<Ephemeris>? VisibleSSOEphemeris;

    /// <summary>Each a <see cref="SkyObjectType"/>.</summary>
    public List<int>? VisibleSSOTypes;
    public List<int>? VisibleSSOIds;

    /// <summary>Which stars have names depends also on where the user looked before.</summary>
    public List<int>? NamedStarIds;

    /// <summary>Where each name stands, by three numbers. That of a constellation has several places, and keeps the one that it has found before.</summary>
    public List<int>? NamePlaces;

    public static string FileName => "visible_objects";
    public static bool IsOfCapture => true;

    /// <summary>With lists of its own.</summary>
    public void Copy(VisibleObjectsMetadata other)
    {
        (VisibleSatelliteTles, VisibleSatelliteIds) = ([.. other.VisibleSatelliteTles ?? []], [.. other.VisibleSatelliteIds ?? []]);
        (VisibleSSOEphemeris, VisibleSSOTypes, VisibleSSOIds) =
            ([.. other.VisibleSSOEphemeris ?? []], [.. other.VisibleSSOTypes ?? []], [.. other.VisibleSSOIds ?? []]);
        (NamedStarIds, NamePlaces) = ([.. other.NamedStarIds ?? []], [.. other.NamePlaces ?? []]);
    }

    /// <remarks>What can't be read keeps its place, or the lists would no longer belong together.</remarks>
    public void FillFromJson(JsonNode metaJson)
    {
        VisibleSatelliteTles = Read(metaJson, VisibleSatelliteTlesKey, ReadTle);
        VisibleSatelliteIds = ReadIds(metaJson, VisibleSatelliteIdsKey);
        VisibleSSOEphemeris = Read(metaJson, VisibleSSOEphemerisKey, node => SkyObjectsDataDownloader.ParseEphemeris(node) ?? default);
        VisibleSSOTypes = ReadIds(metaJson, VisibleSSOTypesKey);
        VisibleSSOIds = ReadIds(metaJson, VisibleSSOIdsKey);
        NamedStarIds = ReadIds(metaJson, NamedStarIdsKey);
        NamePlaces = ReadIds(metaJson, NamePlacesKey);
    }

    public readonly JsonObject ToJson()
    {
        var json = new JsonObject();
        if (VisibleSatelliteTles != null && VisibleSatelliteIds != null)
        {
            json[VisibleSatelliteTlesKey] = List(VisibleSatelliteTles, ToNode);
            json[VisibleSatelliteIdsKey] = List(VisibleSatelliteIds, static id => id);
        }

        if (VisibleSSOEphemeris != null && VisibleSSOTypes != null && VisibleSSOIds != null)
        {
            json[VisibleSSOEphemerisKey] = List(VisibleSSOEphemeris, ToNode);
            json[VisibleSSOTypesKey] = List(VisibleSSOTypes, static type => type);
            json[VisibleSSOIdsKey] = List(VisibleSSOIds, static id => id);
        }

        if (NamedStarIds is { Count: > 0 })
            json[NamedStarIdsKey] = List(NamedStarIds, static id => id);
        if (NamePlaces is { Count: > 0 })
            json[NamePlacesKey] = List(NamePlaces, static number => number);
        return json;
    }

    private static List<T> Read<T>(JsonNode json, string key, Func<JsonNode?, T> read) => MetadataNode.Member(json, key) switch
    {
        null => [],
        JsonArray array => [.. array.Select(read)],
        _ => throw new FormatException($"{key} is no list"),
    };

    /// <summary>Anything but a list counts as an empty one.</summary>
    private static List<int> ReadIds(JsonNode json, string key) =>
        MetadataNode.Member(json, key) is JsonArray array ? [.. array.Select(static id => JsonHelper.ParseInt(id) ?? 0)] : [];

    private static Tle ReadTle(JsonNode? node) => node.Text("tle1") is { Length: > 0 } line1 && node.Text("tle2") is { Length: > 0 } line2
        ? new(line1, line2, Date(node.Member("min")), Date(node.Member("max"))) : default;

    // A server sends dates as texts; here they are numbers and nothing else.
    private static double? Date(JsonNode? node) => node?.GetValueKind() == System.Text.Json.JsonValueKind.Number ? JsonHelper.ParseDouble(node) : null;

    private static JsonArray List<T>(List<T> values, Func<T, JsonNode?> toNode) => [.. values.Select(toNode)];

    private static JsonObject ToNode(Tle tle) =>
        new() { ["tle1"] = tle.Line1 ?? "", ["tle2"] = tle.Line2 ?? "", ["min"] = tle.MinJd, ["max"] = tle.MaxJd };

    private static JsonObject ToNode(Ephemeris e) => new()
    {
        ["JD"] = e.JD,
        ["EC"] = e.EC,
        ["QR"] = e.QR,
        ["IN"] = e.IN,
        ["OM"] = e.OM,
        ["W"] = e.W,
        ["Tp"] = e.Tp,
        ["N"] = e.N,
        ["MA"] = e.MA,
        ["TA"] = e.TA,
        ["A"] = e.A,
        ["AD"] = e.AD,
        ["PR"] = e.PR,
    };
}
