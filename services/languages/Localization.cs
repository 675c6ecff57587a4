namespace Ostrel;

/// <summary>Translates keys into the user's language. A text that is nowhere is its own key, so that a gap is seen and nothing fails.</summary>
/// <remarks>Safe from any thread, though meant for the main one.</remarks>
public static partial class Localization
{
    public const string DefaultLanguage = "en";
    private const string MainTable = "main";

    static Localization() => Engine.OnReset(Reset);

    public static ILocalizationModifier? LocalizationModifier { get; set; }

    /// <summary>Shows the keys instead of the texts, for translators.</summary>
    public static bool UseTags { get; set; }

    /// <summary>The text in the active language, or in English.</summary>
    public static string? Localize(string stringToLocalize, bool useDefault, string? translationsID = null) =>
        Localize(stringToLocalize, translationsID, useDefault ? DefaultLanguage : null);

    /// <param name="stringToLocalize">The key.</param>
    /// <param name="translationsID">The table; "main" without a name.</param>
    /// <param name="language">The active one without a name.</param>
    public static string Localize(string stringToLocalize, string? translationsID = null, string? language = null)
    {
        if (UseTags)
            return stringToLocalize;
        if (string.IsNullOrEmpty(language))
            language = ActiveLanguage;
        if (!IsSupported(language))
            return stringToLocalize;
        var table = string.IsNullOrEmpty(translationsID) ? MainTable : translationsID;

        string? mapped = null;
        if (LocalizationModifier is { } modifier)
        {
            if (!modifier.MapTag(stringToLocalize, table, out mapped))
                mapped = null;
            if (modifier.Localize(mapped ?? stringToLocalize, table, language, nullIfFail: true) is { } replaced)
                return replaced;
        }

        var texts = GetTranslations(table, language);
        if (mapped != null)
        {
            if (texts != null && texts.TryGetValue(mapped, out var text))
                return text;
            Log.Error($"Localization.Localize: Mapped tag is found nowhere: {mapped} original tag: {stringToLocalize}");
        }
        if (texts != null && texts.TryGetValue(stringToLocalize, out var own))
            return own;

        // New texts are there in English first.
        return language != DefaultLanguage
            && GetTranslations(table, DefaultLanguage)?.TryGetValue(stringToLocalize, out var english) == true ? english : stringToLocalize;
    }

    private static void Reset()
    {
        LocalizationModifier = null;
        UseTags = false;
        _activeLanguage = null;
        _activeRegion = null;
        _regionCulture = null;
        Forget();
    }
}
