using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>A value for a city in each language that has a column of its own.</summary>
public abstract class LocationColumns<T>
{
    [PrimaryKey]
    public int id { get; set; }
    public T? de { get; set; }
    public T? es { get; set; }
    public T? fr { get; set; }
    public T? it { get; set; }
    public T? ja { get; set; }
    public T? ko { get; set; }
    public T? nl { get; set; }
    public T? ru { get; set; }
    public T? zh_CN { get; set; }
    public T? zh_TW { get; set; }
    public T? pt { get; set; }

    /// <summary>By the name of the column, such as "zh_CN"; nothing for any other text.</summary>
    public T? Get(string? lang) => lang switch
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
        _ => default,
    };

    /// <summary>Ignores a language without a column.</summary>
    public void Set(string? lang, T? value)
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
