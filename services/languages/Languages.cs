namespace Ostrel.Service;

/// <summary>Tells the framework below of the languages, and the fonts which signs to take.</summary>
public sealed class Languages : ILanguages
{
    public Languages() => Font.Language = Localization.ActiveLanguage;

    public string? ActiveLanguage => Localization.ActiveLanguage;
    public string? SystemLanguage => Localization.SystemLanguage;
    public string Localize(string key, bool useDefault, string table) => Localization.Localize(key, table, useDefault ? Localization.DefaultLanguage : null);
}
