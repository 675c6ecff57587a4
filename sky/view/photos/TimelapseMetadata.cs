using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.SkyCurves;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>The sky curve of a photo.</summary>
public struct TimelapseMetadata : IMetadata<TimelapseMetadata>
{
    public bool HasCurve;
    public SkyCurveType CurveType;
    public PointMark CurvePointMark;
    public PointFrequency CurvePointFrequency;
    public bool CurveUnderHorizon;
    public bool CurveShowLine;

    public static string FileName => "timelapse";
    public static TimelapseMetadata Usual(double takenJd, bool hasCamera) => MetadataConstructor.Usual(MetadataConstructor.CurveOf);

    public void Copy(TimelapseMetadata other) => this = other;

    public void FillFromJson(JsonNode metaJson)
    {
        HasCurve = metaJson.Flag("HasCurve", HasCurve);
        CurveType = metaJson.Choice("CurveType", CurveType);
        CurvePointMark = metaJson.Choice("CurvePointMark", CurvePointMark);
        CurvePointFrequency = metaJson.Choice("CurvePointFrequency", CurvePointFrequency);
        CurveUnderHorizon = metaJson.Flag("CurveUnderHorizon", CurveUnderHorizon);
        CurveShowLine = metaJson.Flag("CurveShowLine", CurveShowLine);
    }

    public readonly JsonObject ToJson() => new()
    {
        ["HasCurve"] = HasCurve,
        ["CurveType"] = (int)CurveType,
        ["CurvePointMark"] = (int)CurvePointMark,
        ["CurvePointFrequency"] = (int)CurvePointFrequency,
        ["CurveUnderHorizon"] = CurveUnderHorizon,
        ["CurveShowLine"] = CurveShowLine,
    };
}
