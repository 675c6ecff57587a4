using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.Settings;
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

    public void Copy(TimelapseMetadata other) => this = other;

    public void FillFromJson(JsonNode metaJson)
    {
        HasCurve = metaJson.Flag("HasCurve");
        CurveType = metaJson.Choice<SkyCurveType>("CurveType");
        CurvePointMark = metaJson.Choice<PointMark>("CurvePointMark");
        CurvePointFrequency = metaJson.Choice<PointFrequency>("CurvePointFrequency");
        CurveUnderHorizon = metaJson.Flag("CurveUnderHorizon");
        CurveShowLine = metaJson.Flag("CurveShowLine");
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
