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

    /// <summary>By what its copies had their places; null in photos that don't tell it, and for a body that was chosen later.</summary>
    public CurveLayout? Layout;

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
        if (MetadataNode.Member(metaJson, "Layout") is { } layout)
        {
            var marked = (MetadataNode.Member(layout, "Marked") as JsonArray)?.Select(static it => (long)(JsonHelper.ParseDouble(it) ?? 0)).ToList();
            var read = new CurveLayout(layout.Double("Jd"), layout.Double("Scale"), layout.Double("CopySize"), layout.Flag("IsLine"), marked);
            Layout = read is { Jd: > 0, Scale: > 0, CopySize: > 0 } ? read : null;
        }
    }

    public readonly JsonObject ToJson() => new()
    {
        ["HasCurve"] = HasCurve,
        ["CurveType"] = (int)CurveType,
        ["CurvePointMark"] = (int)CurvePointMark,
        ["CurvePointFrequency"] = (int)CurvePointFrequency,
        ["CurveUnderHorizon"] = CurveUnderHorizon,
        ["CurveShowLine"] = CurveShowLine,
        ["Layout"] = Layout is not { } layout ? null : new JsonObject
        {
            ["Jd"] = layout.Jd,
            ["Scale"] = layout.Scale,
            ["CopySize"] = layout.CopySize,
            ["IsLine"] = layout.IsLine,
            ["Marked"] = new JsonArray([.. (layout.Marked ?? []).Select(static second => JsonValue.Create(second))]),
        },
    };
}
