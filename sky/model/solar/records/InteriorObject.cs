namespace Ostrel.Sky;

/// <summary>A shell inside a body, as it is seen where the body is cut open.</summary>
public sealed class InteriorObject
{
    public string Name { get; set; } = "";
    public int ParentID { get; set; }

    /// <summary>From the surface inward.</summary>
    public int Layer { get; set; }
    public float Radius { get; set; }
    public float Angle { get; set; }
}
