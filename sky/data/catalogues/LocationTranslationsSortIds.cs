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
}
