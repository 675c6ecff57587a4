/*
 * Registers builders for the materials, the star texture and the templates of constellations under
 * resource paths, and puts the objects that use them into the sky scene. Builders ask for each
 * other's results by path, so a path in an attribute and the one in a Load call must stay the
 * same. The scene step loads the templates and hands them to ConstellationsScript and
 * AsterismScript, which make figures, graphs and borders from them later.
 */
using System.Collections;

namespace Ostrel.Sky;

/// <summary>Builds the constellations of the sky and what they are made from.</summary>
internal static class ConstellationScene
{
    /// <summary>
    /// Shared by the attributes of the builders and by Build, which keeps both sides on the same
    /// path.
    /// </summary>
    private const string Figure = "Templates/Constellations/Figure", Graph = "Templates/Constellations/Graph", Boundary = "Templates/Constellations/Boundary";

    [Resource("Materials/ConstellationStar")]
    private static Material Stars()
    {
        // Vertices of both kinds of graph use this material. Its texture comes from StarPictures,
        // by way of the path in that method's attribute.
        var material = new Material(Shader.Find("constellation-star"));
        material.Set("_MainTex", Resources.Load<Texture>("Textures/ConstellationStars"));
        return material;
    }

    [Resource("Materials/ConstellationBackground")]
    private static Material Background() => new(Shader.Find("constellation-star+BACKGROUND"));

    [Resource("Textures/ConstellationStars")]
    private static Texture? StarPictures() => TextureLoader.LoadMipMappedTexture("Textures/Stars/Main/");

    [Resource("Materials/ConstellationDots")]
    private static Material Dots() => new(Shader.Find("constellation-dots"));

    [Resource("Materials/ConstellationBoundary")]
    private static Material Borders() => new(Shader.Find("segment-line"));

    [Resource("Materials/ConstellationArt")]
    private static Material Art()
    {
        Shader.Find("constellation-art+DAY");
        return new(Shader.Find("constellation-art"));
    }

    [Resource(Figure)]
    private static void BuildFigure(SceneObject root)
    {
        // The picture has an object of its own below the root, so the figure can switch it off or
        // place it apart from the root, which carries the script.
        var image = new SceneObject("Image", root).Add<MeshRenderer>();
        image.SharedMaterial = Resources.Load<Material>("Materials/ConstellationArt");
        root.Add<NxProConstellationSceneObject>().Image = image;
    }

    [Resource(Graph)]
    private static void BuildGraph(SceneObject root)
    {
        // Later ones are drawn over earlier ones.
        new SceneObject("Lines", root).Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/ConstellationDots");
        new SceneObject("Vertices", root).Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/ConstellationStar");
        root.Add<NxProStarGraph>();
    }

    /// <summary>The form that one can fly round.</summary>
    [Resource("Templates/Constellations/PlainGraph")]
    private static void BuildPlainGraph(SceneObject root)
    {
        new SceneObject("FakeStars", root).Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/ConstellationBackground");
        // Lines are drawn here with the material of the borders, whereas BuildGraph takes the
        // dotted one.
        new SceneObject("Lines", root).Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/ConstellationBoundary");
        new SceneObject("Vertices", root).Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/ConstellationStar");
        root.Add<StarGraph>();
    }

    [Resource(Boundary)]
    private static void BuildBoundary(SceneObject root)
    {
        // The renderer is added before the script, whose Renderer property looks for one on the
        // same object and would otherwise add one that lacks this material.
        root.Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/ConstellationBoundary");
        root.Add<ConstellationBoundary>();
    }

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var root = new SceneObject("Constellations") { Layer = SkyLayers.Solar };
        // ConstellationsScript looks for this object by name when it is created, and makes no
        // borders if it isn't found.
        _ = new SceneObject("Boundaries", root);
        var constellations = root.Add<ConstellationsScript>();
        (constellations.BaseTemplate, constellations.GraphTemplate, constellations.BoundaryTemplate) =
            (Resources.Load<Template>(Figure), Resources.Load<Template>(Graph), Resources.Load<Template>(Boundary));
        yield return null;

        // Uses the same graph template as the constellations do, one step of the scene later.
        new SceneObject("Asterisms") { Layer = SkyLayers.Solar }.Add<AsterismScript>().GraphTemplate = Resources.Load<Template>(Graph);
    }
}
