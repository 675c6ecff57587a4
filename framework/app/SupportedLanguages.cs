namespace Ostrel;

/// <summary>The languages that the program speaks, each with all its string tables.</summary>
public static class SupportedLanguages
{
    public static readonly IReadOnlyList<string> All = ["en", "de", "es", "fr", "it", "ja", "ko", "nl", "ru", "zh_CN", "zh_TW", "pt"];
}
