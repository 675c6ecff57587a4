namespace Ostrel.Service;

/// <summary>Tells the framework below of the languages, and the fonts which signs to take.</summary>
public sealed class Languages : ILanguages
{
    public Languages() => Font.Language = Localization.activeLanguage;

    public string? ActiveLanguage => Localization.activeLanguage;
    public string? SystemLanguage => Localization.systemLanguage;
    public string Localize(string key, bool useDefault, string table) => Localization.Localize(key, table, useDefault ? Localization.DefaultLanguage : null);
}
