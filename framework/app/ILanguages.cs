namespace Ostrel;

/// <summary>What the framework asks of the languages, which live above it.</summary>
public interface ILanguages
{
    /// <summary>"en", "zh_TW"; null before it is settled.</summary>
    string? ActiveLanguage { get; }
    string? SystemLanguage { get; }

    /// <summary>The text of a key in a table; the key itself when there is none.</summary>
    string Localize(string key, bool useDefault, string table);
}
