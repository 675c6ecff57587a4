namespace Ostrel;

/// <summary>Replaces texts of the shipped tables: by other keys, or by tables that were downloaded.</summary>
public interface ILocalizationModifier
{
    /// <summary>Which key stands for another now changed.</summary>
    event Action? OnMappingUpdated;

    bool MapTag(string tag, string table, out string? mappedTag);

    /// <summary>The replacing text; else null, or the key itself without <paramref name="nullIfFail"/>.</summary>
    string? Localize(string tag, string table, string language, bool nullIfFail);
}
