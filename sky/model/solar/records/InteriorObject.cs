namespace Ostrel.Sky;

/// <summary>A shell inside a body, as it is seen where the body is cut open.</summary>
public sealed class InteriorObject
{
    public string name { get; set; } = "";
    public int parentID { get; set; }

    /// <summary>From the surface inward.</summary>
    public int layer { get; set; }
    public float radius { get; set; }
    public float angle { get; set; }
}
