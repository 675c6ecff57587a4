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

    /// <summary>For what a photo doesn't tell, since a file of it is gone or older than a setting: the values of a new profile.</summary>
    /// <param name="takenJd">When it was taken.</param>
    /// <param name="hasCamera">It has a camera's picture.</param>
    static virtual T Usual(double takenJd, bool hasCamera) => default;

    void Copy(T other);

    /// <summary>Takes what is there; what is missing stays as it is.</summary>
    /// <exception cref="FormatException">A choice can't be read. What comes after it stays as it is.</exception>
    void FillFromJson(JsonNode metaJson);

    JsonObject ToJson();
}
