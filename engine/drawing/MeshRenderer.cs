namespace Ostrel;

/// <summary>Draws a mesh at its object's place.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>It belongs to who made it.</summary>
    public Mesh? Mesh { get; set; }

    /// <summary>How many quads of the mesh are drawn, from its beginning; all when negative.</summary>
    public int Quads { get; set; } = -1;

    /// <summary>Draws a point for each quad, or for each vertex of a mesh that has only points, and switches the keyword POINTS.</summary>
    public bool AsPoints { get; set; }

    internal override Mesh? Shape => Mesh;

    internal override int ShownQuads => Quads;

    internal override bool IsShownAsPoints => AsPoints;
}
