/*
 * Holds one value per language as a table row keyed by city id, so that the same set of columns
 * serves both translated names and sort positions. Get and Set reach a property by its column
 * name. A further language needs a property and a case in both methods, since nothing here ties
 * the three together.
 */
using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>A value for a city in each language that has a column of its own.</summary>
public abstract class LocationColumns<T>
{
    /// <summary>
    /// The city's own id, by which SQLiteLocationsDB joins these rows to Location.
    /// </summary>
    [PrimaryKey]
    public int Id { get; set; }
    public T? De { get; set; }
    public T? Es { get; set; }
    public T? Fr { get; set; }
    public T? It { get; set; }
    public T? Ja { get; set; }
    public T? Ko { get; set; }
    public T? Nl { get; set; }
    public T? Ru { get; set; }

    /// <summary>
    /// The column has an underscore that the property lacks; Get and Set use the column's spelling.
    /// </summary>
    [Column("zh_CN")]
    public T? ZhCN { get; set; }

    [Column("zh_TW")]
    public T? ZhTW { get; set; }

    public T? Pt { get; set; }

    /// <summary>By the name of the column, such as "zh_CN"; nothing for any other text.</summary>
    public T? Get(string? lang) => lang switch
    {
        "de" => De,
        "es" => Es,
        "fr" => Fr,
        "it" => It,
        "ja" => Ja,
        "ko" => Ko,
        "nl" => Nl,
        "ru" => Ru,
        "zh_CN" => ZhCN,
        "zh_TW" => ZhTW,
        "pt" => Pt,
        _ => default,
    };

    /// <summary>Ignores a language without a column.</summary>
    public void Set(string? lang, T? value)
    {
        // The match is exact: "zh_CN" sets ZhCN, while "zh-CN" or "DE" changes nothing.
        switch (lang)
        {
            case "de":
                De = value;
                break;
            case "es":
                Es = value;
                break;
            case "fr":
                Fr = value;
                break;
            case "it":
                It = value;
                break;
            case "ja":
                Ja = value;
                break;
            case "ko":
                Ko = value;
                break;
            case "nl":
                Nl = value;
                break;
            case "ru":
                Ru = value;
                break;
            case "zh_CN":
                ZhCN = value;
                break;
            case "zh_TW":
                ZhTW = value;
                break;
            case "pt":
                Pt = value;
                break;
        }
    }
}
