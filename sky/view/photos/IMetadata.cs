using System.Text.Json.Nodes;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>A part of what a photo knows of its sky. A fresh one is all zeros.</summary>
/// <typeparam name="T">The record itself.</typeparam>
public interface IMetadata<T> where T : struct, IMetadata<T>
{
    /// <summary>Of its file, without the ending; null for what has no file of its own.</summary>
    static abstract string? FileName { get; }

    /// <summary>It tells of the moment at which the photo was taken: what is stored is never written again.</summary>
    static virtual bool IsOfCapture => false;

    void Copy(T other);

    /// <summary>Takes what is there; what is missing is 0, no or none.</summary>
    /// <exception cref="FormatException">A choice can't be read. What was read before it stays.</exception>
    void FillFromJson(JsonNode metaJson);

    JsonObject ToJson();
}
