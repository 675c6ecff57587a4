using System.Text.Json.Nodes;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>The object that is chosen in a photo, and whether the user likes it.</summary>
public struct OtherMetadata : IMetadata<OtherMetadata>
{
    public SkyObjectType SelectedType;
    public int SelectedId;
    public bool IsFavorite;

    public static string FileName => "other";

    public readonly bool HasSelectedObject => SelectedType != SkyObjectType.None;

    public void Copy(OtherMetadata other) => this = other;

    public void FillFromJson(JsonNode metaJson)
    {
        SelectedType = metaJson.Choice("SelectedType", SelectedType);
        SelectedId = metaJson.Int("SelectedId", SelectedId);
        IsFavorite = metaJson.Flag("IsFavorite", IsFavorite);
    }

    public readonly JsonObject ToJson() => new()
    {
        ["SelectedType"] = (int)SelectedType,
        ["SelectedId"] = SelectedId,
        ["IsFavorite"] = IsFavorite,
    };
}
