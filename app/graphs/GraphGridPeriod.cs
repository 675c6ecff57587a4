namespace Ostrel.NoctovaPro;

/// <summary>The longest window, in days, for which a kind of time grid serves.</summary>
public enum GraphGridPeriod
{
    Day = 1,
    Month = 30,
    Year = 365,
    ThreeYears = 1095,
}
