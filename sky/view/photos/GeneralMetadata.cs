using System.Numerics;
using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>Where, when and how a photo was taken.</summary>
public struct GeneralMetadata : IMetadata<GeneralMetadata>
{
    /// <summary>Degrees and metres.</summary>
    public double Latitude, Longitude, Altitude;

    /// <summary>A <see cref="Location.Type"/>.</summary>
    public int LocationType;

    /// <summary>Above 0 a city of the list, -1 a place made from coordinates.</summary>
    public int LocationId;
    public string? TimeZoneId;
    public double Jd;

    /// <summary>The middle of the picture: hours and degrees.</summary>
    public Vector2 RaDec;

    /// <summary>The zoom, as the viewer counts it.</summary>
    public float Scale;

    /// <summary>Degrees by which names were turned.</summary>
    public double ZAngleForCaptions;
    public Quaternion Rotation;
    public PhotoType Type;
    public bool IsPortrait;

    /// <summary>Device pixels a point, by which names and lines have their size; 0 in photos that don't tell it.</summary>
    public float PixelScale;

    /// <summary>Of the window, by which the smaller things have theirs; 0 as above.</summary>
    public float WindowScale;

    public static string FileName => "general";
    public static bool IsOfCapture => true;
    public static GeneralMetadata Usual(double takenJd, bool hasCamera) => MetadataConstructor.UsualGeneral(takenJd, hasCamera);

    public void Copy(GeneralMetadata other) => this = other;

    public void FillFromJson(JsonNode metaJson)
    {
        (Latitude, Longitude) = (metaJson.Double("Latitude", Latitude), metaJson.Double("Longitude", Longitude));
        Altitude = metaJson.Double("Altitude", Altitude);
        (LocationType, LocationId) = (metaJson.Int("LocationType", LocationType), metaJson.Int("LocationId", LocationId));
        TimeZoneId = JsonHelper.ParseString(MetadataNode.Member(metaJson, "TimeZoneId")) ?? TimeZoneId;
        Jd = metaJson.Double("Jd", Jd);
        if (MetadataNode.Member(metaJson, "RaDec") is { } direction)
            RaDec = new(direction.Float("x"), direction.Float("y"));
        (Scale, ZAngleForCaptions) = (metaJson.Float("Scale", Scale), metaJson.Double("ZAngleForCaptions", ZAngleForCaptions));
        if (MetadataNode.Member(metaJson, "Rotation") is { } turn)
            Rotation = new(turn.Float("x"), turn.Float("y"), turn.Float("z"), turn.Float("w"));
        (PixelScale, WindowScale) = (metaJson.Float("PixelScale", PixelScale), metaJson.Float("WindowScale", WindowScale));
        Type = metaJson.Choice("Type", Type);
        IsPortrait = metaJson.Flag("IsPortrait", IsPortrait);
    }

    public readonly JsonObject ToJson() => new()
    {
        ["Latitude"] = Latitude,
        ["Longitude"] = Longitude,
        ["Altitude"] = Altitude,
        ["LocationType"] = LocationType,
        ["LocationId"] = LocationId,
        ["TimeZoneId"] = TimeZoneId,
        ["Jd"] = Jd,
        ["RaDec"] = new JsonObject { ["x"] = RaDec.X, ["y"] = RaDec.Y },
        ["Scale"] = Scale,
        ["ZAngleForCaptions"] = ZAngleForCaptions,
        ["Rotation"] = new JsonObject { ["x"] = Rotation.X, ["y"] = Rotation.Y, ["z"] = Rotation.Z, ["w"] = Rotation.W },
        ["Type"] = (int)Type,
        ["IsPortrait"] = IsPortrait,
        ["PixelScale"] = PixelScale,
        ["WindowScale"] = WindowScale,
    };
}
