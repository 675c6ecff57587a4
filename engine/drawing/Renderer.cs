namespace Ostrel;

/// <summary>What a camera can draw.</summary>
public abstract class Renderer : Component
{
    /// <summary>The material as given, for all who use it.</summary>
    public Material? SharedMaterial { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>This renderer's own copy, made at the first read and freed with it.</summary>
    public Material? Material { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>One for each triangle group of a mesh.</summary>
    public IList<Material?> SharedMaterials => throw new NotImplementedException();

    /// <summary>In the world.</summary>
    public abstract Bounds Bounds { get; }
}
