namespace Ostrel;

/// <summary>A mesh and its material, loaded together. Both belong to the receiver.</summary>
public sealed record LodMeshAndMaterial(LodResource<Mesh> LodMesh, LodResource<Material> LodMaterial) : IDisposable
{
    public void Dispose()
    {
        LodMesh.Dispose();
        LodMaterial.Dispose();
    }
}
