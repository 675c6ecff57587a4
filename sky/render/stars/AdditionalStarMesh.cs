using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A star mesh that begins empty and takes the stars that a catalogue update brings.</summary>
public sealed class AdditionalStarMesh : StarMesh
{
    private readonly StarQuads _quads = new();
    private Mesh? _mesh;

    public override bool IsSorted => false;
    public override Mesh? SharedMesh => Renderer.Mesh ??= _mesh = new Mesh { Name = SceneObject.Name };

    protected override void OnDestroy()
    {
        _mesh?.Dispose();
        base.OnDestroy();
    }

    public void AddStar(Star star)
    {
        _quads.Add((Vector3)SkyUtils.RaDecToWorld(star.Ra, star.Dec), star.Magnitude, star.Bv);
        _quads.WriteTo(SharedMesh!);
    }
}
