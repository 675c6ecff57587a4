using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>The places of a city in the lists of the languages.</summary>
public sealed class LocationTranslationsSortIds
{
    [PrimaryKey]
    public int id { get; set; }
    public int de { get; set; }
    public int es { get; set; }
    public int fr { get; set; }
    public int it { get; set; }
    public int ja { get; set; }
    public int ko { get; set; }
    public int nl { get; set; }
    public int ru { get; set; }
    public int zh_CN { get; set; }
    public int zh_TW { get; set; }
    public int pt { get; set; }

    /// <summary>By the name of the column, such as "zh_CN"; 0 for any other text.</summary>
    public int Get(string? lang) => lang switch
    {
        "de" => de,
        "es" => es,
        "fr" => fr,
        "it" => it,
        "ja" => ja,
        "ko" => ko,
        "nl" => nl,
        "ru" => ru,
        "zh_CN" => zh_CN,
        "zh_TW" => zh_TW,
        "pt" => pt,
        _ => 0,
    };

    /// <summary>Ignores a language without a column.</summary>
    public void Set(string? lang, int value)
    {
        switch (lang)
        {
            case "de":
                de = value;
                break;
            case "es":
                es = value;
                break;
            case "fr":
                fr = value;
                break;
            case "it":
                it = value;
                break;
            case "ja":
                ja = value;
                break;
            case "ko":
                ko = value;
                break;
            case "nl":
                nl = value;
                break;
            case "ru":
                ru = value;
                break;
            case "zh_CN":
                zh_CN = value;
                break;
            case "zh_TW":
                zh_TW = value;
                break;
            case "pt":
                pt = value;
                break;
        }
    }
}
