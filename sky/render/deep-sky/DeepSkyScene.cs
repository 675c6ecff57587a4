using System.Collections;

namespace Ostrel.Sky;

/// <summary>Builds the layer of deep-sky objects and what they are drawn with.</summary>
internal static class DeepSkyScene
{
    private const string Signs = "Textures/DSO/Signs/";

    [Resource("Materials/DeepSkyPicture")]
    private static Material Picture()
    {
        var material = new Material(Shader.Find("sky-picture+ADD+MASK"));
        material.Set("_Brightness", 0);
        return material;
    }

    /// <summary>For what is dark and hides the glow behind it.</summary>
    [Resource("Materials/DeepSkyCover")]
    private static Material Cover()
    {
        var material = new Material(Shader.Find("sky-picture+COVER+MASK")) { Queue = 1201 };
        material.Set("_Brightness", 0);
        return material;
    }

    [Resource("Materials/DeepSkyPoint")]
    private static Material Point()
    {
        var material = new Material(Shader.Find("sky-picture+ADD"));
        material.Set("_Brightness", 0);
        return material;
    }

    [Resource("Materials/DeepSkyModel")]
    private static Material Stars() => new(Shader.Find("dso-model+POINTS"));

    /// <summary>In the place of its points.</summary>
    [Resource("Materials/DeepSkyModelPicture")]
    private static Material ModelPicture() => new(Shader.Find("sprite")) { Queue = 1200 };

    [Resource("Materials/DeepSkySign")]
    private static Material Sign() => new(Shader.Find("sky-picture")) { Queue = 2700 };

    [Resource("Materials/DeepSkyOutline")]
    private static Material Outline() => new(Shader.Find("outline"));

    /// <summary>One unit wide, and turned to who looks along its z.</summary>
    [Resource("Meshes/SkyPicture")]
    private static Mesh Quad()
    {
        var mesh = new Mesh();
        mesh.SetPositions(MeshHelper.CreateVertices());
        mesh.SetUv0(MeshHelper.CreateUVs(0, 1, 1, -1));
        mesh.SetTriangles(MeshHelper.CreateIndices());
        mesh.ComputeBounds();
        return mesh;
    }

    [Resource("Templates/DSO/Image")]
    private static void Image(SceneObject root)
    {
        Draw(root, "Meshes/SkyPicture", "Materials/DeepSkyPicture");
        var drawing = root.Add<NxProDeepSpaceImageSceneObject>();
        drawing.Point = Point(root);
        drawing.EllipseMeshRenderer = Draw(new SceneObject("Outline", root), "Meshes/SkyPoint", "Materials/DeepSkyOutline");
        drawing.IconMeshRenderer = Draw(new SceneObject("Icon", root) { Active = false }, "Meshes/SkyPicture", "Materials/DeepSkySign");
    }

    // For visits to a single object: the sky itself shows pictures.
    [Resource("Templates/DSO/Galaxy")]
    private static void Galaxy(SceneObject root) => Model<GalaxySceneObject>(root);

    [Resource("Templates/DSO/Globular")]
    private static void Globular(SceneObject root) => Model<GlobularSceneObject>(root);

    [Resource("Templates/DSO/Tomography")]
    private static void Tomography(SceneObject root)
    {
        Draw(root, "Meshes/SkyPicture", "Materials/DeepSkyPicture");
        var eye = new SceneObject("Camera", root) { Active = false };
        eye.Add<Camera>(it =>
        {
            it.Order = -5;
            it.Clear = Clear.Color;
            it.Background = new Color(0, 0, 0, 0);
            it.FieldOfView = 60;
            it.Near = 0.1f;
            it.Far = 10;
        });
        var body = Draw(new SceneObject("Body", root) { Active = false }, "Meshes/SkyPicture", "Materials/DeepSkyPicture");
        body.Material!.Set("_Brightness", 1);
        root.Add<TomographySceneObject>(it => (it.Point, it.TomographyCamera, it.InfoBodyRenderer) = (Point(root), eye.Add<TomographyCamera>(), body));
    }

    private static void Model<T>(SceneObject root) where T : DeepSpaceModelSceneObject, new()
    {
        var model = root.Add<MeshRenderer>(it => (it.SharedMaterial, it.Enabled) = (Resources.Load<Material>("Materials/DeepSkyModel"), false));
        var picture = new SceneObject("Picture", root).Add<MeshRenderer>(it => it.SharedMaterial = Resources.Load<Material>("Materials/DeepSkyModelPicture"));
        picture.SceneObject.Add<ModelPicture>(it => (it.Model, it.Renderer) = (model, picture));
        root.Add<T>().Point = Point(root);
    }

    private static SceneObject Point(SceneObject root) => Draw(new SceneObject("Point", root), "Meshes/SkyPicture", "Materials/DeepSkyPoint").SceneObject;

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var layer = new SceneObject("DeepSky") { Layer = SkyLayers.Solar };
        var signs = layer.Add<DSOIconProvider>();
        (signs.Galaxy, signs.OpenCluster, signs.GlobularCluster) = (Sign("Galaxy"), Sign("OpenCluster"), Sign("GlobularCluster"));
        (signs.DiffuseNebula, signs.PlanetaryNebula, signs.DarkNebula) = (Sign("DiffuseNebula"), Sign("PlanetaryNebula"), Sign("DarkNebula"));
        (signs.OpenClusterWithNebulosity, signs.DefaultObject) = (Sign("OpenClusterWithNebulosity"), Sign("Default"));
        layer.Add<DSOScript>().IconProvider = signs;
        yield return null;

        static Texture? Sign(string name) => Resources.Load<Texture>(Signs + name);
    }

    private static MeshRenderer Draw(SceneObject one, string mesh, string material)
    {
        var renderer = one.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Resources.Load<Mesh>(mesh), Resources.Load<Material>(material));
        return renderer;
    }
}
