using System.Text.Json.Nodes;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>Whether a camera's picture stands behind the sky.</summary>
public struct ArMetadata : IMetadata<ArMetadata>
{
    public bool ARMode;

    public static string FileName => "ar";
    public static ArMetadata Usual(double takenJd, bool hasCamera) => new() { ARMode = hasCamera };

    public void Copy(ArMetadata other) => this = other;

    public void FillFromJson(JsonNode metaJson)
    {
        ARMode = metaJson.Flag("ARMode", ARMode);
    }

    public readonly JsonObject ToJson() => new()
    {
        ["ARMode"] = ARMode,
    };
}
