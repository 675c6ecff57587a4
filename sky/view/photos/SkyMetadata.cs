using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>How bright the sky of a photo is, and what is seen in it.</summary>
public struct SkyMetadata : IMetadata<SkyMetadata>
{
    public bool NightMode;
    public float LimitMagnitude;
    public float Brightness;
    public DSOModeType DSOMode;
    public bool AtmosphereVisible;
    public SatelliteModeType ArtificialSatellites;
    public float MilkyWayBrightness;
    public bool OrreryMode;
    public float OrreryScale;

    /// <summary>Of the place, 0 where it didn't count.</summary>
    public float LightPollution;
    public bool SimulateLightSpeed;

    public static string FileName => "sky";
    public static SkyMetadata Usual(double takenJd, bool hasCamera) => MetadataConstructor.Usual(MetadataConstructor.SkyOf);

    public void Copy(SkyMetadata other) => this = other;

    public void FillFromJson(JsonNode metaJson)
    {
        NightMode = metaJson.Flag("NightMode", NightMode);
        LimitMagnitude = metaJson.Float("LimitMagnitude", LimitMagnitude);
        Brightness = metaJson.Float("Brightness", Brightness);
        DSOMode = metaJson.Choice("DSOMode", DSOMode);
        AtmosphereVisible = metaJson.Flag("AtmosphereVisible", AtmosphereVisible);
        ArtificialSatellites = ReadSatellites(metaJson);
        MilkyWayBrightness = metaJson.Float("MilkyWayBrightness", MilkyWayBrightness);
        OrreryMode = metaJson.Flag("OrreryMode", OrreryMode);
        OrreryScale = metaJson.Float("OrreryScale", OrreryScale);
        LightPollution = metaJson.Float("LightPollution", LightPollution);
        SimulateLightSpeed = metaJson.Flag("SimulateLightSpeed", SimulateLightSpeed);
    }

    public readonly JsonObject ToJson() => new()
    {
        ["NightMode"] = NightMode,
        ["LimitMagnitude"] = LimitMagnitude,
        ["Brightness"] = Brightness,
        ["DSOMode"] = (int)DSOMode,
        ["AtmosphereVisible"] = AtmosphereVisible,
        ["ArtificialSatellites"] = (int)ArtificialSatellites,
        ["MilkyWayBrightness"] = MilkyWayBrightness,
        ["OrreryMode"] = OrreryMode,
        ["OrreryScale"] = OrreryScale,
        ["LightPollution"] = LightPollution,
        ["SimulateLightSpeed"] = SimulateLightSpeed,
    };

    // An earlier form had two flags in place of the choice.
    private readonly SatelliteModeType ReadSatellites(JsonNode metaJson) => MetadataNode.Member(metaJson, "SatelliteOrreryMode") == null
        ? metaJson.Choice("ArtificialSatellites", ArtificialSatellites)
        : !metaJson.Flag("ArtificialSatellites") ? SatelliteModeType.Off
        : metaJson.Flag("SatelliteOrreryMode") ? SatelliteModeType.Orrery : SatelliteModeType.Normal;
}
