using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace Ostrel.Sky;

public sealed partial class EllipticalObjectsLoader
{
    private const double DaysPerYear = 365.25;

    /// <returns>Whether there was anything to store.</returns>
    private static bool ParseData()
    {
        var (ephemeris, info) = (Utils.ReadAllTextSafe(EphemerisFile), Utils.ReadAllTextSafe(InfoFile));
        if (string.IsNullOrEmpty(ephemeris) || string.IsNullOrEmpty(info))
        {
            Log.Error($"EllipticalObjectsLoader.ParseData: Can't read server objects. Ephemeris: {EphemerisFile} info: {InfoFile}");
            return false;
        }
        try
        {
            var orbits = Documents(ephemeris, "Can't parse ephemeris data");
            var descriptions = Documents(info, "Can't parse info data");
            var known = ObjectsDB.EllipticalObjects.ToDictionary(static body => body.Id);
            var bodies = descriptions.Select(description => Read(description.Key, description.Value, orbits)).OfType<EllipticalObject>().ToList();
            foreach (var body in bodies)
                if (known.TryGetValue(body.Id, out var before))
                    (body.HasModel, body.HasTexture) = (before.HasModel, before.HasTexture);

            // An empty list would take back every body that the server has ever sent.
            if (bodies.Count > 0)
                ObjectsDB.UpdateEllipticalsFromServer(bodies, null);
            return bodies.Count > 0;
        }
        catch (Exception e) when (e is FormatException or ArgumentException or SqliteException)
        {
            Log.Error($"EllipticalObjectsLoader.ParseData: Can't parse server objects. Ephemeris: {EphemerisFile} info: {InfoFile}. Exception: {e.Message}");
            return false;
        }
    }

    /// <summary>The answer of a view, by the names of its documents.</summary>
    private static Dictionary<string, JsonObject> Documents(string text, string failure)
    {
        JsonArray? rows;
        try
        {
            rows = (JsonNode.Parse(text) as JsonObject)?["rows"] as JsonArray;
        }
        catch (JsonException e)
        {
            throw new FormatException(failure, e);
        }
        if (rows == null)
            throw new FormatException(failure);
        var documents = new Dictionary<string, JsonObject>();
        foreach (var row in rows)
            if ((row as JsonObject)?["value"] is JsonObject document && Text(document["_id"]) is { } id)
                documents[id] = document;
        return documents;
    }

    private static EllipticalObject? Read(string id, JsonObject info, Dictionary<string, JsonObject> orbits)
    {
        if (!orbits.TryGetValue(id, out var orbit))
        {
            Log.Error($"EllipticalObjectsLoader.ParseData: No orbit ephemeris for {Text(info["name"])}");
            return null;
        }
        try
        {
            return Read(info, orbit["elements"] as JsonObject);
        }
        catch (Exception e) when (e is FormatException or ArgumentException)
        {
            Log.Error("EllipticalObjectsLoader.ParseData: Can't parse elliptical info. " +
                $"Name: {id} info: {InfoFile}. Exception: {e.Message} {info.ToJsonString()}");
            return null;
        }
    }

    /// <summary>Null for what isn't a small body, or has no orbit.</summary>
    private static EllipticalObject? Read(JsonObject info, JsonObject? elements)
    {
        var type = Text(info["subtype"]) switch
        {
            "asteroid" => SkyObjectType.Asteroid,
            "comet" => SkyObjectType.Comet,
            "dwarf" => SkyObjectType.Dwarf,
            _ => SkyObjectType.None,
        };
        if (type == SkyObjectType.None || elements == null)
            return null;
        var body = new EllipticalObject
        {
            Id = Whole(info, "spk_id"),
            Type = type,
            Name = Needed(info, "name"),
            Info = Needed(info, "info").Replace("\\t", "\t", StringComparison.Ordinal).Replace("\\n", "\n", StringComparison.Ordinal),
            DescriptionURL = Needed(info, "info_url"),
            Radius = (float)Number(info, "radius", 0),
            Albedo = (float)Number(info, "albedo", 0),
            Config = (info["config"] as JsonObject)?.ToJsonString() ?? "null",
            FromServer = true,
            Epoch = Number(elements, "JD"),
            Period = Number(elements, "PR") / DaysPerYear,
            SemiMajorAxis = Number(elements, "A"),
            Eccentricity = Number(elements, "EC"),
            Inclination = Number(elements, "IN"),
            AscendingNode = Number(elements, "OM"),
            ArgOfPericenter = Number(elements, "W"),
            MeanAnomaly = Number(elements, "MA"),
            PericenterDistance = Number(elements, "QR"),
            TimeOfPericenter = Number(elements, "Tp"),
            MeanMotion = Number(elements, "N"),
            TrueAnomaly = Number(elements, "TA"),
            ApocenterDistance = Number(elements, "AD"),
        };
        if (info["comet_observation_jd"] == null)
            return body;
        body.CometObservationJD = Number(info, "comet_observation_jd");
        body.CometLinearComaDiameter = (float)Number(info, "comet_coma_diameter");
        body.CometAngularComaDiameter = (float)Number(info, "comet_coma_angular", 0);
        body.CometMagnitude = (float)Number(info, "comet_magnitude");
        return body;
    }

    private static string? Text(JsonNode? node) => node is JsonValue value && value.TryGetValue<string>(out var text) ? text : null;
    private static string Needed(JsonObject from, string name) => Text(from[name]) ?? throw new FormatException($"\"{name}\" isn't a text");
    private static double Number(JsonObject from, string name, double missing) => from[name] == null ? missing : Number(from, name);

    /// <summary>Observatories write their numbers as texts.</summary>
    private static double Number(JsonObject from, string name) =>
        double.TryParse(from[name]?.ToString(), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number)
            ? number : throw new FormatException($"\"{name}\" isn't a number");

    private static int Whole(JsonObject from, string name) =>
        Number(from, name) is >= 0 and <= int.MaxValue and var number ? (int)number : throw new FormatException($"\"{name}\" isn't the number of a body");
}
