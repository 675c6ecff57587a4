/*
 * Loads one star texture at the start, shares it among the meshes from the template and limits how
 * many stars each mesh draws. With each update Backdrop places the whole field by the viewer and
 * the Sun.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The bright stars behind the small solar system.</summary>
[Order(-200)]
public sealed class SpaceStars : Component
{
    /// <summary>Points for each unit of half size: as in a dark sky.</summary>
    private const float Size = 1.5f;

    private static readonly PropertyId _mainTexId = "_MainTex";

    private Texture? _texture;
    private SolarObject? _sun;

    // Set in the template.
    public SpaceViewer Viewer { get; set; } = null!;
    public IReadOnlyList<StarMesh> Stars { get; set; } = [];

    protected override void OnCreate() => _sun = ServiceInitializer.Instance<IObjects>()?.Sun;

    protected override void OnStart()
    {
        _texture = TextureLoader.LoadMipMappedTexture("Textures/Stars/Main/");
        _texture?.Name = "SpaceStarMain";
        foreach (var mesh in Stars)
        {
            mesh.Renderer.Material?.Set(_mainTexId, _texture);
            mesh.Scale = Size * Utils.PixelScale(0);
            // CountVisible is given the mesh's scale, so the scale must be set first. Without a
            // shared mesh the quad count stays as it was.
            if (mesh.SharedMesh is { } shared)
                mesh.Renderer.Quads = StarSize.CountVisible(shared.Normals, SpaceViewer.FaintestStar, StarSize.Power(1), mesh.Scale);
        }
    }

    protected override void OnUpdate() => Backdrop.Place(SceneObject, Viewer, _sun, QuaternionD.Identity);

    protected override void OnDestroy()
    {
        // The materials let go of the texture before it is disposed, so none is left pointing to a
        // dead one.
        foreach (var mesh in Stars)
            mesh.Renderer.Material?.Set(_mainTexId, (Texture?)null);
        _texture?.Dispose();
    }
}
