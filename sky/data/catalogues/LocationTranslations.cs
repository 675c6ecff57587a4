using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>The names of a city.</summary>
public sealed class LocationTranslations
{
    [PrimaryKey]
    public int id { get; set; }
    public string? de { get; set; }
    public string? es { get; set; }
    public string? fr { get; set; }
    public string? it { get; set; }
    public string? ja { get; set; }
    public string? ko { get; set; }
    public string? nl { get; set; }
    public string? ru { get; set; }
    public string? zh_CN { get; set; }
    public string? zh_TW { get; set; }
    public string? pt { get; set; }

    /// <summary>By the name of the column, such as "zh_CN"; null for any other text.</summary>
    public string? Get(string? lang) => lang switch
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
        _ => null,
    };

    /// <summary>Ignores a language without a column.</summary>
    public void Set(string? lang, string? value)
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
