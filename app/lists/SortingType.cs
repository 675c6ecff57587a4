/*
 * The orders of a list, numbered unlike the kept tabs, where "0" is Type.
 */
namespace Ostrel.NoctovaPro;

public enum SortingType
{
    Relevant = 0,
    Alphabetical = 1,
    Date = 2,
    Magnitude = 3,
    Type = 4,
}
