namespace Ostrel;

/// <summary>One mesh, texture or template.</summary>
public abstract record LodSimpleResourceLoadParams : LodResourceLoadParams
{
    /// <summary>A whole path or address in place of the one made from the name. Other levels aren't tried.</summary>
    public string? CustomFullName { get; set; }
}
