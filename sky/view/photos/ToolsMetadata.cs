using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>The lines, marks and tools in a photo.</summary>
public struct ToolsMetadata : IMetadata<ToolsMetadata>
{
    public bool Ecliptic;
    public bool ObjectCaptions;
    public TrajectoryVisibility TrajectoryVisible;
    public bool TimeMarks;
    public GridVisibility GridVisible;
    public SelectedToolType SelectedTool;
    public CenterCoordinatesType CenterCoordinates;
    public bool Horizon;
    public bool ZenithNadir;
    public bool CardinalPoints;

    public static string FileName => "tools";

    public void Copy(ToolsMetadata other) => this = other;

    public void FillFromJson(JsonNode metaJson)
    {
        Ecliptic = metaJson.Flag("Ecliptic");
        ObjectCaptions = metaJson.Flag("ObjectCaptions");
        TrajectoryVisible = metaJson.Choice<TrajectoryVisibility>("TrajectoryVisible");
        TimeMarks = metaJson.Flag("TimeMarks");
        GridVisible = metaJson.Choice<GridVisibility>("GridVisible");
        SelectedTool = metaJson.Choice<SelectedToolType>("SelectedTool");
        CenterCoordinates = metaJson.Choice<CenterCoordinatesType>("CenterCoordinates");
        Horizon = metaJson.Flag("Horizon");
        ZenithNadir = metaJson.Flag("ZenithNadir");
        CardinalPoints = metaJson.Flag("CardinalPoints");
    }

    public readonly JsonObject ToJson() => new()
    {
        ["Ecliptic"] = Ecliptic,
        ["ObjectCaptions"] = ObjectCaptions,
        ["TrajectoryVisible"] = (int)TrajectoryVisible,
        ["TimeMarks"] = TimeMarks,
        ["GridVisible"] = (int)GridVisible,
        ["SelectedTool"] = (int)SelectedTool,
        ["CenterCoordinates"] = (int)CenterCoordinates,
        ["Horizon"] = Horizon,
        ["ZenithNadir"] = ZenithNadir,
        ["CardinalPoints"] = CardinalPoints,
    };
}
