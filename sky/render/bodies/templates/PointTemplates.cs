/*
 * Registers the bodies that are drawn as a single sprite, and what the sprite needs. Both body
 * templates name the surface "Point", which pairs with PointSurface; that one loads the quad and
 * the star material by path, and the material loads its texture in turn. The paths are the only
 * link between these methods, so a changed path must be changed where it is loaded too.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Points: a body with one sprite.</summary>
internal static class PointTemplates
{
    [Resource("Templates/Solar/Point")]
    private static void Point(SceneObject root) => root.Add<PointBody>(body => body.SurfaceNames = ["Point"]);

    [Resource("Templates/Solar/MissionPoint")]
    private static void MissionPoint(SceneObject root) => root.Add<PointBody>(body => body.SurfaceNames = ["Point"]);

    [Resource("Templates/Solar/Surface/PointSurface")]
    private static void PointSurface(SceneObject root)
    {
        // The mesh is the bare quad from below; the look comes from the star material and not from
        // "Materials/SkyPoint", which has another shader.
        var renderer = root.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Resources.Load<Mesh>("Meshes/SkyPoint"), Resources.Load<Material>("Materials/StarlikePoint"));
        root.Add<StarlikeSurface>();
    }

    /// <summary>With the picture of a white star.</summary>
    [Resource("Materials/StarlikePoint")]
    private static Material StarlikeMaterial()
    {
        var material = new Material(Shader.Find("star-point"));
        material.Set("_MainTex", Resources.Load<Texture>("Textures/StarlikePoint"));
        return material;
    }

    /// <summary>
    /// The result may be null, and StarlikeMaterial passes on what it gets without a check.
    /// </summary>
    [Resource("Textures/StarlikePoint")]
    private static Texture? WhiteStar() => TextureLoader.LoadMipMappedTexture("Textures/Stars/Second/");

    [Resource("Materials/SkyPoint")]
    private static Material Material() => new(Shader.Find("sky-point"));

    /// <summary>The shader sets its size on the screen, so the mesh can't tell whether it is in view.</summary>
    [Resource("Meshes/SkyPoint")]
    private static Mesh Quad()
    {
        var mesh = new Mesh { NeverCull = true };
        // The corners span -1 to 1, so the sprite is centred on its object.
        mesh.SetPositions([new Vector3(-1, -1, 0), new Vector3(-1, 1, 0), new Vector3(1, -1, 0), new Vector3(1, 1, 0)]);
        mesh.SetUv0([new Vector2(0, 0), new Vector2(0, 1), new Vector2(1, 0), new Vector2(1, 1)]);
        // The second triangle starts with 2, 1 so that it winds the same way as the first.
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        return mesh;
    }
}
