/*
 * Builds the scene object, picture, mesh and materials that MoonHaloSurface works with. The
 * methods marked as resources are tied together by path: Disc loads the picture that DiscPicture
 * draws, and Quad loads the mesh from Plane, so a path has to be changed in both places.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The glow round the Moon: two halos behind its disc, and a faint disc that lies over its ground.</summary>
internal static class MoonHaloTemplate
{
    private const int HaloQueue = 1999, DiscQueue = 2010;
    private const int PictureSide = 256;

    [Resource("Templates/Solar/Surface/MoonHaloSurface")]
    private static void Halo(SceneObject root) => root.Add<MoonHaloSurface>(surface =>
    {
        // The faint disc sits on the root, which MoonHaloSurface turns to the camera. The halos
        // are children: they turn with it, yet can be scaled and shifted on their own.
        surface.MeshRenderer = Quad(root, Disc());
        surface.Halo = Quad(new SceneObject("Halo", root), Glow(wide: 2, fall: 1.6f, peak: 0));
        surface.SmallHalo = Quad(new SceneObject("SmallHalo", root), Glow(wide: 1.8f, fall: 3, peak: 4.8f));
    });

    [Resource("Textures/Planets/Sprites/Moon-disc")]
    private static Texture DiscPicture()
    {
        var texture = new Texture(PictureSide, PictureSide, PixelFormat.Rgba8) { Name = "moon disc", Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var i = 0; i < PictureSide * PictureSide; i++)
        {
            // Half a pixel is added to measure from pixel centres, which keeps the disc symmetric.
            var place = new Vector2((i % PictureSide) + 0.5f, (i / PictureSide) + 0.5f) / PictureSide;
            // All four bytes of a pixel get the same value, so alpha matches the colour. It is 255
            // up to 23/24 of the radius and falls to 0 at the edge, a soft rim of about 5 of 128
            // pixels.
            pixels.Slice(i * 4, 4).Fill((byte)(255 * Math.Clamp((1 - (Vector2.Distance(place, new Vector2(0.5f)) * 2)) * 24, 0, 1)));
        }
        texture.Upload();
        return texture;
    }

    [Resource("Meshes/MoonHalo")]
    private static Mesh Plane()
    {
        var mesh = new Mesh { Name = "moon halo" };
        mesh.SetPositions(MeshHelper.CreateVertices());
        mesh.SetUv0(MeshHelper.CreateUVs(0, 1, 1, -1));
        mesh.SetTriangles(MeshHelper.CreateIndices());
        return mesh;
    }

    private static Material Disc()
    {
        var material = new Material(Shader.Find("sky-picture")) { Queue = DiscQueue };
        material.Keyword("ADD", true);
        material.Set("_MainTex", Resources.Load<Texture>("Textures/Planets/Sprites/Moon-disc"));
        material.Set("_Brightness", 2f);
        return material;
    }

    private static Material Glow(float wide, float fall, float peak)
    {
        // Each halo needs a material of its own, as MoonHaloSurface writes a different colour and
        // phase to each and disposes of them one by one.
        var material = new Material(Shader.Find("moon-aureole")) { Queue = HaloQueue };
        material.Set("_Wide", wide);
        material.Set("_Fall", fall);
        material.Set("_Peak", peak);
        return material;
    }

    private static MeshRenderer Quad(SceneObject parent, Material material) => parent.Add<MeshRenderer>(renderer =>
    {
        renderer.Mesh = Resources.Load<Mesh>("Meshes/MoonHalo");
        renderer.Own(material);
    });
}
