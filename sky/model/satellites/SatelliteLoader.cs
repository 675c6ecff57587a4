namespace Ostrel.Sky;

/// <summary>Keeps the registry's table of satellites: one that is known already takes new elements and stays the same object for all who hold it.</summary>
/// <remarks>All satellites come from the catalogue; there is no list on a server that could be asked for more.</remarks>
public class SatelliteLoader : ISatellitesLoader
{
    public SolarObject? ParentObject { get; set; }
    public Dictionary<int, SkyObject>? Satellites { get; set; }

    public virtual void InitialLoad() { }

    public SkyObject? MergeSatellite(SkyObject satellite)
    {
        if (satellite is not Satellite newer || Satellites is not { } table || ParentObject is not { } earth) return null;
        if (!table.TryGetValue(newer.id, out var held) || held is not Satellite known) return table[newer.id] = newer;
        // The hourly reading mostly brings the same elements again, and new ones end what was computed with the old.
        if ((known.Tle1, known.Tle2, known.ModelId, known.StdMagnitude) != (newer.Tle1, newer.Tle2, newer.ModelId, newer.StdMagnitude)) known.UpdateData(newer, earth);
        return known;
    }
}
