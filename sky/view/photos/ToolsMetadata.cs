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
    public static ToolsMetadata Usual(double takenJd, bool hasCamera) => MetadataConstructor.Usual(MetadataConstructor.ToolsOf);

    public void Copy(ToolsMetadata other) => this = other;

    public void FillFromJson(JsonNode metaJson)
    {
        Ecliptic = metaJson.Flag("Ecliptic", Ecliptic);
        ObjectCaptions = metaJson.Flag("ObjectCaptions", ObjectCaptions);
        TrajectoryVisible = metaJson.Choice("TrajectoryVisible", TrajectoryVisible);
        TimeMarks = metaJson.Flag("TimeMarks", TimeMarks);
        GridVisible = metaJson.Choice("GridVisible", GridVisible);
        SelectedTool = metaJson.Choice("SelectedTool", SelectedTool);
        CenterCoordinates = metaJson.Choice("CenterCoordinates", CenterCoordinates);
        Horizon = metaJson.Flag("Horizon", Horizon);
        ZenithNadir = metaJson.Flag("ZenithNadir", ZenithNadir);
        CardinalPoints = metaJson.Flag("CardinalPoints", CardinalPoints);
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
