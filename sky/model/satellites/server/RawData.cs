namespace Ostrel.Sky.Satellites;

/// <summary>The elements of a satellite as plain data.</summary>
/// <param name="Id">The registry's number.</param>
/// <param name="NoradId">That of the public catalogue.</param>
/// <param name="CospardID">The international designator; empty for what was merged.</param>
/// <param name="Tle1">The first line of elements.</param>
/// <param name="Tle2">The second one.</param>
/// <param name="MinValidJd">Julian dates between which they hold.</param>
/// <param name="MaxValidJd">The later one.</param>
public readonly record struct RawData(int Id, int NoradId, string CospardID, string Tle1, string Tle2, double? MinValidJd, double? MaxValidJd)
{
    public string? Name { get; init; }
}
