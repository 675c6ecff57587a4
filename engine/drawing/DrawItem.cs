namespace Ostrel;

/// <summary>One triangle group of one renderer.</summary>
internal struct DrawItem
{
    public Renderer Renderer;
    public Mesh Shape;
    public int Triangles;
    public DepthGroup? Group;
    public Look Look;

    /// <summary>0: drawn alone. Negative: another item draws it too.</summary>
    public int BatchedIndices;
    public int FirstIndex;
}
