namespace Ostrel.NoctovaPro;

/// <summary>Where a row of the search stood.</summary>
public enum SearchItemType
{
    Ordinary = 0,
    Recent = 1,
    Featured = 2,
}
