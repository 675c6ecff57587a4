namespace Ostrel.Sky;

/// <summary>Brings the satellites into the registry's own table.</summary>
public interface ISatellitesLoader
{
    /// <summary>The Earth.</summary>
    SolarObject? ParentObject { get; set; }

    /// <summary>The same table as the registry's.</summary>
    Dictionary<int, SkyObject>? Satellites { get; set; }
    void InitialLoad();

    /// <summary>Renews the satellite that is known already, else adds it; answers the one in the table.</summary>
    SkyObject? MergeSatellite(SkyObject satellite);
}
