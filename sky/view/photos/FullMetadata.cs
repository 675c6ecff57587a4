using System.Text.Json.Nodes;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>All that a photo knows of its sky: enough to draw it again.</summary>
public struct FullMetadata(GeneralMetadata general, ConstellationsMetadata constellations, SkyMetadata sky, ToolsMetadata tools,
    TimelapseMetadata timelapse, ArMetadata ar, VisibleObjectsMetadata visibleObjects, OtherMetadata other) : IMetadata<FullMetadata>
{
    public GeneralMetadata General = general;
    public ConstellationsMetadata Constellations = constellations;
    public SkyMetadata Sky = sky;
    public ToolsMetadata Tools = tools;
    public TimelapseMetadata Timelapse = timelapse;
    public ArMetadata Ar = ar;
    public VisibleObjectsMetadata VisibleObjects = visibleObjects;
    public OtherMetadata Other = other;

    public static string? FileName => null;

    public void Copy(FullMetadata other) => this = other;

    /// <summary>Each part has a file of its own.</summary>
    public readonly void FillFromJson(JsonNode metaJson) { }

    public readonly JsonObject ToJson() => [];
}
