using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The glow round the Moon: two halos behind its ground and a faint disc before it.</summary>
internal static class MoonHaloTemplate
{
    private const int HaloQueue = 1999, DiscQueue = 2010;
    private const int PictureSide = 256;

    [Resource("Templates/Solar/Surface/MoonHaloSurface")]
    private static void Halo(SceneObject root)
    {
        var disc = Quad(root, Picture("Textures/Planets/Sprites/Moon-disc", DiscQueue));
        var halo = Quad(new SceneObject("Halo", root), Picture("Textures/Planets/Sprites/Moon-halo", HaloQueue));
        var small = Quad(new SceneObject("SmallHalo", root), new Material(Shader.Find("moon-aureole")) { Queue = HaloQueue });
        root.Add<MoonHaloSurface>(surface => (surface.meshRenderer, surface.Halo, surface.SmallHalo) = (disc, halo, small));
    }

    [Resource("Textures/Planets/Sprites/Moon-disc")]
    private static Texture Disc() => Picture("moon disc", static r => Math.Clamp((1 - r) * 24, 0, 1));

    // It reaches far below what is seen at its edge, so that none shows.
    [Resource("Textures/Planets/Sprites/Moon-halo")]
    private static Texture LargeHalo() => Picture("moon halo", static r => MathF.Pow(1 - r, 1.6f));

    [Resource("Meshes/MoonHalo")]
    private static Mesh Plane()
    {
        var mesh = new Mesh { Name = "moon halo" };
        mesh.SetPositions(MeshHelper.CreateVertices());
        mesh.SetUv0(MeshHelper.CreateUVs(0, 1, 1, -1));
        mesh.SetTriangles(MeshHelper.CreateIndices());
        return mesh;
    }

    private static Material Picture(string picture, int queue)
    {
        var material = new Material(Shader.Find("sky-picture")) { Queue = queue };
        material.Keyword("ADD", true);
        material.Set("_MainTex", Resources.Load<Texture>(picture));

        // The pictures hold half of the light.
        material.Set("_Brightness", 2f);
        return material;
    }

    private static MeshRenderer Quad(SceneObject parent, Material material) => parent.Add<MeshRenderer>(renderer =>
    {
        renderer.Mesh = Resources.Load<Mesh>("Meshes/MoonHalo");
        renderer.Own(material);
    });

    /// <param name="light">By the distance from the middle, 1 at the edge.</param>
    private static Texture Picture(string name, Func<float, float> light)
    {
        var texture = new Texture(PictureSide, PictureSide, PixelFormat.Rgba8) { Name = name, Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var i = 0; i < PictureSide * PictureSide; i++)
        {
            var place = new Vector2((i % PictureSide) + 0.5f, (i / PictureSide) + 0.5f) / PictureSide;
            pixels.Slice(i * 4, 4).Fill((byte)(255 * light(Math.Min(1, Vector2.Distance(place, new Vector2(0.5f)) * 2))));
        }
        texture.Upload();
        return texture;
    }
}
