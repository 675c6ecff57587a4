using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Takes a picture of a nebula's body in every frame.</summary>
public sealed class TomographyCamera : Component
{
    public Material? Material { get; set; }
    public Mesh? Mesh { get; set; }
    public RenderTarget? RenderTexture { get => Eye.Target; set => Eye.Target = value; }

    /// <summary>There is a picture.</summary>
    public bool IsReady { get; set; }

    private Camera Eye => field ??= SceneObject.Get<Camera>()!;

    // It isn't part of the sky.
    protected override void OnLateUpdate() => (SceneObject.Position, SceneObject.Rotation) = (new(0, 0, -2), Quaternion.Identity);

    protected override void OnDrawn(Camera camera)
    {
        if (camera != Eye || Material == null || Mesh == null)
            return;
        Gpu.Draw(Mesh, Matrix4.Identity, Material, 0, camera);
        IsReady = true;
    }
}
