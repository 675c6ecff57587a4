using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Takes a picture of a nebula's body in every frame.</summary>
public sealed class TomographyCamera : Component
{
    public Material? material { get; set; }
    public Mesh? mesh { get; set; }
    public RenderTarget? renderTexture { get => Eye.Target; set => Eye.Target = value; }

    /// <summary>There is a picture.</summary>
    public bool isReady { get; set; }

    private Camera Eye => field ??= SceneObject.Get<Camera>()!;

    // It isn't part of the sky.
    protected override void OnLateUpdate() => (SceneObject.Position, SceneObject.Rotation) = (new(0, 0, -2), Quaternion.Identity);

    protected override void OnDrawn(Camera camera)
    {
        if (camera != Eye || material == null || mesh == null)
            return;
        Gpu.Draw(mesh, Matrix4.Identity, material, 0, camera);
        isReady = true;
    }
}
