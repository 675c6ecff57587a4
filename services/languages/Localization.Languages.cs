using System.Globalization;

namespace Ostrel;

public static partial class Localization
{
    private const string LanguageKey = "UserSelectedLanguage";

    private static string? _activeLanguage;

    public static IReadOnlyList<string> SupportedLanguages { get; } =
        [.. Ostrel.SupportedLanguages.All.Select(code => FixLanguage(code.Replace('-', '_')))];

    /// <summary>The same languages as their speakers call them.</summary>
    public static IReadOnlyList<string> LanguageNames { get; } =
        ["English", "Deutsch", "Español", "Français", "Italiano", "日本語", "한국어", "Nederlands", "Русский", "简体中文", "繁體中文", "Português"];

    /// <summary>The language of the next start. Until then the present one stays, or old and new texts would mix.</summary>
    public static string NextLanguage
    {
        get => Supported(FixLanguage(PreferencesEx.GetString(LanguageKey, SystemLanguage))) ?? DefaultLanguage;
        set => PreferencesEx.SetString(LanguageKey, value);
    }

    /// <summary>The language that is shown. What is written is kept for the next start as it was given, "fr_CA" too.</summary>
    public static string ActiveLanguage
    {
        get => string.IsNullOrEmpty(_activeLanguage) ? Resolve() : _activeLanguage;
        set
        {
            if (value == _activeLanguage)
                return;
            _activeLanguage = Supported(FixLanguage(value));
            PreferencesEx.SetString(LanguageKey, value);
            Forget();
        }
    }

    /// <summary>"en_US"; "zh_TW" for all that write the traditional signs; empty where the system has no language.</summary>
    /// <remarks>Of several that the user reads, the first that we speak.</remarks>
    public static string SystemLanguage
    {
        get
        {
            var wanted = SystemCulture.Languages.Select(CodeOf).ToArray();
            var language = wanted.FirstOrDefault(static code => Supported(code) != null) ?? wanted[0];
            if (language.Length > 0)
                CrashReporterHelper.SetCustomKey("systemLanguage", language);
            return language;
        }
    }

    /// <summary>Folds the kinds of Chinese into the two that are written.</summary>
    public static string FixLanguage(string language) => language switch
    {
        "zh" or "zh_HK" or "zh_MO" or "zh_TW" => "zh_TW",
        _ => language.StartsWith("zh_", StringComparison.Ordinal) ? "zh_CN" : language,
    };

    /// <summary>The name under which a language's files are stored.</summary>
    public static string LanguagePath(string? language) =>
        (string.IsNullOrEmpty(language) ? ActiveLanguage : language) is var code && code == "zh_TW" ? "zh" : code;
    public static string ActiveLanguagePath => LanguagePath(ActiveLanguage);

    /// <summary>"zh-TW", as servers want it.</summary>
    public static string FormatLanguage(string language) => language.Replace('_', '-');

    /// <summary>English, and the user's choice is forgotten.</summary>
    public static void SetDefaultLanguage()
    {
        PreferencesEx.DeleteKey(LanguageKey);
        _activeLanguage = DefaultLanguage;
        Forget();
    }

    /// <summary>The language of the system again.</summary>
    public static void ResetActiveLanguages()
    {
        PreferencesEx.DeleteKey(LanguageKey);
        _activeLanguage = null;
        Forget();
    }

    public static void SetCustomLanguageAndRegion(string language, string? region)
    {
        ActiveLanguage = language;
        ActiveRegion = region!;
        _regionCulture = null;
    }

    private static string CodeOf(CultureInfo culture)
    {
        if (culture.Name.Length == 0)
            return "";
        // The script between language and country says the same as the country.
        var country = culture.Name.Contains('-') ? culture.Name[(culture.Name.LastIndexOf('-') + 1)..] : "";
        return FixLanguage(culture.TwoLetterISOLanguageName + "_" + (country.Length == 2 ? country : ""));
    }

    private static bool IsSupported(string language)
    {
        // Asked for every text: an enumerator would cost memory each time.
        for (var i = 0; i < SupportedLanguages.Count; i++)
            if (SupportedLanguages[i] == language)
                return true;
        return false;
    }

    private static string? Supported(string code) => SupportedLanguages.FirstOrDefault(language =>
        code.StartsWith(language, StringComparison.Ordinal) && (code.Length == language.Length || !char.IsLetter(code[language.Length])));

    private static string Resolve()
    {
        var wanted = FixLanguage(PreferencesEx.GetString(LanguageKey, SystemLanguage));
        _activeLanguage = Supported(wanted);
        if (_activeLanguage == null)
            SetDefaultLanguage();
        CrashReporterHelper.SetCustomKey("activeLanguage", _activeLanguage!);
        return _activeLanguage!;
    }
}
