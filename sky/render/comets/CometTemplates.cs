/*
 * Builds a point-like comet in code: the body, its surface with two tail ribbons, their materials
 * and their pictures. The builders are tied to resource paths and reach one another by them: Tail
 * loads a material, Look loads the texture of the same name, and Picture paints that texture pixel
 * by pixel.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Comets that are too small for a globe: a point with two tails.</summary>
internal static class CometTemplates
{
    private const int TailQueue = 2005, PictureWidth = 64, PictureHeight = 512;

    // The head's place on the ribbon, as a share of its length.
    internal const float Head = 40 / 1024f;

    [Resource("Templates/Solar/CometPoint")]
    private static void CometPoint(SceneObject root) => root.Add<PointBody>(body => body.SurfaceNames = ["CometPointTail"]);

    [Resource("Templates/Solar/Surface/CometPointTailSurface")]
    private static void Surface(SceneObject root)
    {
        var renderer = root.Add<MeshRenderer>(it =>
            (it.Mesh, it.SharedMaterial) = (Resources.Load<Mesh>("Meshes/SkyPoint"), Resources.Load<Material>("Materials/StarlikePoint")));
        var (dust, gas) = (Tail(root, "Dust"), Tail(root, "Gas"));
        // The gas tail keeps this end width, as CometTailSurface sets only that of the dust tail;
        // it also goes into the sideways bend of the dust.
        gas.Xscale = 1.6f;
        root.Add<NxProCometTailSurface>(surface =>
        {
            (surface.MeshRenderer, surface.DustTail, surface.GasTail) = (renderer, dust, gas);
            (surface.DustColor, surface.GasColor) = (new(1, 0.93f, 0.8f), new(0.55f, 0.78f, 1));
        });
    }

    [Resource("Textures/Comets/Dust")]
    private static Texture Dust() =>
        Picture("dust tail", static (across, along) =>
            Bell(across, 0.12f + (0.28f * MathF.Sqrt(along))) * ((1.05f * MathF.Exp(-2.8f * along)) + (0.2f * MathF.Exp(-25 * along))));

    // Thin rays within a faint stream.
    [Resource("Textures/Comets/Gas")]
    private static Texture Gas() => Picture("gas tail", static (across, along) =>
        Bell(across, 0.07f + (0.16f * along)) * MathF.Exp(-2.4f * along) * (0.8f + (0.24f * MathF.Sin((across * 46) + (along * 3)))));

    /// <summary>
    /// Starts inactive; SetAlpha turns a tail on once its opacity is above 0.
    /// </summary>
    private static CometMesh Tail(SceneObject root, string name) =>
        new SceneObject(name, root) { Active = false }.Add<CometMesh>(mesh => mesh.Material = Resources.Load<Material>("Materials/Comets/" + name));

    [Resource("Materials/Comets/Dust")]
    private static Material DustLook() => Look("Dust");

    [Resource("Materials/Comets/Gas")]
    private static Material GasLook() => Look("Gas");

    private static Material Look(string name)
    {
        var material = new Material(Shader.Find("sky-picture")) { Queue = TailQueue };
        material.Keyword("ADD", true);
        material.Set("_MainTex", Resources.Load<Texture>("Textures/Comets/" + name));
        return material;
    }

    /// <summary>
    /// The second factor brings the light to 0 at the edges: it is full up to 0.375 from the
    /// middle, 0.4 at 0.45 and nothing at 0.5.
    /// </summary>
    private static float Bell(float across, float width) => MathF.Exp(-across * across / (width * width)) * Math.Clamp((0.5f - Math.Abs(across)) * 8, 0, 1);

    /// <param name="light">By the place across, -0.5 to 0.5, and along from the head, 0 to 1.</param>
    private static Texture Picture(string name, Func<float, float, float> light)
    {
        var texture = new Texture(PictureWidth, PictureHeight, PixelFormat.Rgba8) { Name = name, Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var i = 0; i < PictureWidth * PictureHeight; i++)
        {
            var (across, along) = ((((i % PictureWidth) + 0.5f) / PictureWidth) - 0.5f, ((i / PictureWidth) + 0.5f) / PictureHeight);
            // Head is row 40 of the ribbon's 1024 steps, the same place as CometMesh's vertex 120
            // = 3 * 40. Before it the light rises with the square, to a quarter at half way; over
            // the last third it falls to 0.
            var (front, end) = (Math.Clamp(along / Head, 0, 1), Math.Clamp((1 - along) * 3, 0, 1));
            // All four channels get the same value, so the picture has no hue of its own;
            // DustColor and GasColor bring it.
            pixels.Slice(i * 4, 4).Fill((byte)(255 * Math.Clamp(light(across, Math.Max(0, along - Head)) * front * front * end, 0, 1)));
        }
        texture.Upload();
        return texture;
    }
}
