namespace Ostrel;

/// <summary>One triangle group of one renderer. There are thousands in a frame: what many have alike stands elsewhere.</summary>
internal struct DrawItem
{
    public Renderer Renderer;
    public Mesh Shape;
    public DepthGroup? Group;
    public int Triangles;

    /// <summary>Place in the list of looks.</summary>
    public int Look;

    /// <summary>0: drawn alone. Negative: another item draws it too.</summary>
    public int BatchedIndices;
    public int FirstIndex;
}
