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
}
