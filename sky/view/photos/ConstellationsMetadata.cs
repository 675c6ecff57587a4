using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>The settings of constellations in a photo.</summary>
public struct ConstellationsMetadata : IMetadata<ConstellationsMetadata>
{
    public bool ConstellationImageVisible;
    public bool ConstellationGraphVisible;
    public bool ConstellationBoundaryVisible;
    public bool MagnifyStarsWhenConstellationSelected;
    public ConstellationVisibility ConstellationVisible;
    public float ConstellationImageBrightness;

    public static string FileName => "constellations";
    public static ConstellationsMetadata Usual(double takenJd, bool hasCamera) => MetadataConstructor.Usual(MetadataConstructor.ConstellationsOf);

    public void Copy(ConstellationsMetadata other) => this = other;

    public void FillFromJson(JsonNode metaJson)
    {
        ConstellationImageVisible = metaJson.Flag("ConstellationImageVisible", ConstellationImageVisible);
        ConstellationGraphVisible = metaJson.Flag("ConstellationGraphVisible", ConstellationGraphVisible);
        ConstellationBoundaryVisible = metaJson.Flag("ConstellationBoundaryVisible", ConstellationBoundaryVisible);
        MagnifyStarsWhenConstellationSelected = metaJson.Flag("MagnifyStarsWhenConstellationSelected", MagnifyStarsWhenConstellationSelected);
        ConstellationVisible = metaJson.Choice("ConstellationVisible", ConstellationVisible);
        ConstellationImageBrightness = metaJson.Float("ConstellationImageBrightness", ConstellationImageBrightness);
    }

    public readonly JsonObject ToJson() => new()
    {
        ["ConstellationImageVisible"] = ConstellationImageVisible,
        ["ConstellationGraphVisible"] = ConstellationGraphVisible,
        ["ConstellationBoundaryVisible"] = ConstellationBoundaryVisible,
        ["MagnifyStarsWhenConstellationSelected"] = MagnifyStarsWhenConstellationSelected,
        ["ConstellationVisible"] = (int)ConstellationVisible,
        ["ConstellationImageBrightness"] = ConstellationImageBrightness,
    };
}
