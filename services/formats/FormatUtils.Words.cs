namespace Ostrel;

// What stands between words, and between a number and its unit.
public static partial class FormatUtils
{
    /// <summary>Between a name and what it introduces.</summary>
    public static string Colon => Localization.ActiveLanguage switch
    {
        "fr" => "\u00A0: ",
        "ja" or "zh_CN" or "zh_TW" => "：",
        _ => ": ",
    };

    /// <summary>Between the names of a list.</summary>
    public static string ListSeparator => Localization.ActiveLanguage is "ja" or "zh_CN" or "zh_TW" ? "、" : ", ";

    /// <summary>Between parts of a line that aren't a list, as a place and its country. Chinese has another comma for lists.</summary>
    public static string PartSeparator => Localization.ActiveLanguage is "zh_CN" or "zh_TW" ? "，" : ListSeparator;

    /// <summary>Between two words. Japanese and Chinese have no blanks.</summary>
    public static string WordSeparator => Localization.ActiveLanguage is "ja" or "zh_CN" or "zh_TW" ? "" : " ";

    /// <summary>The age of the Moon: "15.9 days". Less than two are one in French and Portuguese, and Japanese has only the number.</summary>
    /// <param name="v">Days.</param>
    /// <param name="pattern">Of the number.</param>
    public static string FormatDays(double v, string pattern) => Localization.ActiveLanguage switch
    {
        "ja" => v.ToString(pattern, Numbers),
        "fr" or "pt" when v < 2 => With(v, pattern, "COMMON_TIME_DAYS").TrimEnd('s'),
        _ => With(v, pattern, "COMMON_TIME_DAYS"),
    };

    /// <summary>Letters stand apart from the number, East Asian signs don't.</summary>
    public static string WithUnit(string number, string unit) => unit is [>= '\u3040', ..] ? number + unit : number + " " + unit;
}
