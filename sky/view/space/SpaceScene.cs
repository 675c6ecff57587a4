/*
 * Registers by resource path the builders for the small solar system's view, scene, templates and
 * materials. The container builder makes the camera and its SpaceViewer first, then hands that
 * viewer to the Milky Way, stars, orbits, names and bodies, so that one view places them. Orbits
 * and names come before the bodies because SpaceSolarScript is given both and tells them what to
 * show. The path constants serve both to label a builder and to load its template, which keeps the
 * two in step.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Builds the small solar system and the control that shows it.</summary>
internal static class SpaceScene
{
    public const string Container = "Templates/Space/Container";
    private const string Orbit = "Templates/Space/Orbit", SelectedOrbit = "Templates/Space/SelectedOrbit",
        Body = "Templates/Space/Body", Name = "Templates/Space/Name";

    // The fainter ones would be lost in a picture of this size.
    private static readonly string[] _brightStars = ["0", "1", "Doubles"];

    private static readonly Layer _layer = Layer.Named("Space");

    /// <summary>Fills its parent; the picture is cut to its shape.</summary>
    [Resource("Templates/Space/View")]
    private static void BuildView(SceneObject root)
    {
        var picture = root.AddFilling<CroppedSprite>("picture");
        picture.SceneObject.AddFilling<Sprite>("Sprite", sprite =>
        {
            (sprite.Anchor, sprite.ColorTag) = ([AnchorRule.CENTER, AnchorRule.CENTER], "PictureColor");
            sprite.Material = Resources.Load<Material>("Materials/Interface/picture");
        });
        // The control keeps this sprite so that TextureChanged can put the drawn picture into it,
        // and OnLayout holds its alpha at 0 until there is a complete one.
        root.Add<SpaceViewControl>(view => (view.Anchor, view.MouseControl, view.Sprite) = ([AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE], true, picture));
    }

    [Resource(Container)]
    private static void BuildContainer(SceneObject root)
    {
        // The camera below adds this same layer to those it draws, and SpaceSolarSceneObject
        // copies its own object's layer to the bodies it creates. A body on another layer would be
        // missing from the picture.
        root.Layer = _layer;
        var eye = new SceneObject("Camera", root);
        var camera = eye.Add<Camera>(it =>
        {
            (it.Order, it.Clear, it.Background) = (-40, Clear.Color, new Color(0, 0, 0));
            it.Layers.Add(_layer);
        });
        // SpaceViewer.OnCreate writes the near and far planes to this camera, so it has to be set
        // by then.
        var viewer = eye.Add<SpaceViewer>(it => it.ObserverCamera = camera);

        var band = new SceneObject("MilkyWay", root);
        var renderer = band.Add<MeshRenderer>(it =>
            (it.Mesh, it.SharedMaterial) = (Resources.Load<Mesh>("Meshes/MilkyWay"), Resources.Load<Material>("Materials/MilkyWay")));
        band.Add<SpaceMilkyWay>(it => (it.MeshRenderer, it.Viewer) = (renderer, viewer));

        var field = new SceneObject("Stars", root);
        // Select is lazy, so it is ToArray that makes the three meshes, once. SpaceStars walks the
        // finished list at its start and again when it is destroyed.
        var stars = _brightStars.Select(name => AddStars(field, name)).ToArray();
        field.Add<SpaceStars>(it => (it.Viewer, it.Stars) = (viewer, stars));

        var lines = new SceneObject("Orbits", root);
        // The object that carries the script is also the one handed to TrajectoryManager with each
        // orbit.
        var orbits = lines.Add<SpaceTrajectories>(it => (it.Viewer, it.Trajectories, it.Template, it.SelectedTemplate) =
            (viewer, lines, Resources.Load<Template>(Orbit)!, Resources.Load<Template>(SelectedOrbit)!));
        var names = new SceneObject("Names", root).Add<SpaceCaptions>(it => (it.Viewer, it.Template) = (viewer, Resources.Load<Template>(Name)!));
        var bodies = new SceneObject("Bodies", root).Add<SpaceSolarScript>(it =>
            (it.Viewer, it.Template, it.Trajectories, it.Captions) = (viewer, Resources.Load<Template>(Body)!, orbits, names));
        root.Add<SpaceContainer>(it => (it.Viewer, it.SolarScript, it.ObserverCamera) = (viewer, bodies, camera));
    }

    /// <summary>
    /// SpaceSolarScript takes this component from each instance without a null check, so it must
    /// stay on the template's root.
    /// </summary>
    [Resource(Body)]
    private static void BuildBody(SceneObject root) => root.Add<SpaceSolarSceneObject>();

    /// <summary>
    /// SpaceSolarSceneObject.CreateBody asks for "SpacePoint" in place of both "Point" and
    /// "CometPoint", so planets and comets share this template.
    /// </summary>
    [Resource("Templates/Solar/SpacePoint")]
    private static void BuildPoint(SceneObject root) => root.Add<SpacePointBody>(body => body.SurfaceNames = ["SpacePoint"]);

    [Resource("Templates/Solar/Surface/SpacePointSurface")]
    private static void BuildPointSurface(SceneObject root)
    {
        var renderer = root.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Resources.Load<Mesh>("Meshes/SkyPoint"), Resources.Load<Material>("Materials/SkyPoint"));
        root.Add<NxProSpriteSurface>(surface => surface.UseSizeFade = false);
    }

    /// <summary>Behind the bodies, which lie on it.</summary>
    [Resource("Materials/SpaceOrbit")]
    private static Material MakeOrbit() => new(Shader.Find("path")) { Queue = 1500 };

    /// <summary>
    /// Only the texture comes from the main font's material. The material itself is new, so setting
    /// it up here leaves other text in that font as it is.
    /// </summary>
    [Resource("Materials/SpaceName")]
    private static Material MakeName()
    {
        var material = new Material(Shader.Find("sky-label+OUTLINE"));
        material.Set("_MainTex", Font.Find("main").Material.Texture("_MainTex"));
        return material;
    }

    [Resource(Orbit)]
    private static void BuildOrbit(SceneObject root) => AddLine(root, 1.5f);

    [Resource(SelectedOrbit)]
    private static void BuildSelectedOrbit(SceneObject root) => AddLine(root, 2.5f);

    [Resource(Name)]
    private static void BuildName(SceneObject root)
    {
        var text = root.Add<Caption>(it => (it.TextMaterial, it.FontSize) = (Resources.Load<Material>("Materials/SpaceName"), 13));
        root.Add<SpaceCaption>(it => it.Caption = text);
    }

    /// <summary>
    /// One width serves both the line and its dots. The selected orbit differs from the others only
    /// in this number, 2.5 against 1.5; its colour is given later by SpaceTrajectories.
    /// </summary>
    private static void AddLine(SceneObject root, float width) =>
        root.Add<LineMesh>(line => (line.Material, line.LineWidth, line.DotWidth) = (Resources.Load<Material>("Materials/SpaceOrbit"), width, width));

    /// <summary>
    /// The name goes into both the object and the mesh path: "Doubles" gives the object
    /// "StarsDoubles" with the mesh "Meshes/Stars/Doubles".
    /// </summary>
    private static StarMesh AddStars(SceneObject field, string name)
    {
        var stars = new SceneObject("Stars" + name, field);
        stars.Add<MeshRenderer>().Mesh = Resources.Load<Mesh>("Meshes/Stars/" + name);
        return stars.Add<StarMesh>(it => it.Material = Resources.Load<Material>("Materials/Star"));
    }
}
