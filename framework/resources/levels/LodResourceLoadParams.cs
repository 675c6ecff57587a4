namespace Ostrel;

/// <summary>What to load. What is set here goes before the arguments of the call; the loader works on a copy.</summary>
public abstract record LodResourceLoadParams
{
    public string? Name { get; set; }

    public int? Lod { get; set; }

    public ResourceSourceType? SourceType { get; set; }
}
