/*
 * Builds the objects that draw curves in the sky, and makes under resource paths the templates and
 * materials they use. Build sets up one root with the line, the renderer, the time marks and the
 * manager that refers to them. The methods marked as resources each fill a given root or return a
 * material. Loading and declaring meet only through equal path strings, so a path has to change on
 * both sides at once.
 */
using System.Collections;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>Builds the place of the curves, and what one is drawn with.</summary>
internal static class CurveScene
{
    /// <summary>
    /// Constants, because attribute arguments must be known at compile time; Build loads with the
    /// same Folder that Body and Mark are declared with.
    /// </summary>
    private const string Folder = "Templates/Curves/", Surfaces = "Templates/Solar/Surface/";

    // Above the line and all else in the sky.
    private const int DiscQueue = 2999;

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var root = new SceneObject("SkyCurves") { Layer = SkyLayers.Solar };
        var mesh = new SceneObject("Line", root)
            .Add<SkyCurveLineMesh>(it => (it.Material, it.LineWidth, it.DotWidth) = (Resources.Load<Material>("Materials/Path"), 1.5f, 0));
        mesh.SceneObject.Active = false;
        root.Add<SkyCurveManager>(it =>
        {
            (it.Line, it.CurveRenderer) = (root.Add<SkyCurveLine>(line => line.Line = mesh), root.Add<SkyCurveRenderer>());
            // Must come before the templates are assigned: that statement reaches through both
            // TimePoints and CurveRenderer, which would still be unset.
            it.TimePoints = root.Add<CurveTimePoints>();
            (it.CurveRenderer.BodyTemplate, it.TimePoints.PointTemplate) =
                (Resources.Load<Template>(Folder + "Body"), Resources.Load<Template>(Folder + "Mark"));
        });
        // What follows runs only when the iterator is advanced again, so the shader look-up comes
        // after the objects are set up.
        yield return null;

        // Compiled before a curve is wanted.
        Shader.Find("sky-point+PICTURE");
    }

    [Resource(Folder + "Body")]
    private static void Body(SceneObject root)
    {
        root.Add<DepthGroup>();
        root.Add<SkyCurveSolarSceneObject>();
    }

    [Resource(Folder + "Mark")]
    private static void Mark(SceneObject root)
    {
        // The tick sits on the root itself, since CurveTimePoint looks for its renderer on its own
        // object and sets the offset there.
        var tick = root.Add<MeshRenderer>();
        (tick.Mesh, tick.SharedMaterial) = (Resources.Load<Mesh>("Meshes/Lines/Corners"), Resources.Load<Material>("Materials/TimeTick"));
        var label = new SceneObject("Label", root).Add<Caption>(it => (it.TextMaterial, it.FontSize) = (Resources.Load<Material>("Materials/SkyLabel"), 13));
        root.Add<CurveTimePoint>(it => (it.Caption, it.DayColorTag, it.NightColorTag) = (label, "skyCurveDayColor", "SecondaryTextColor"));
    }

    /// <summary>
    /// The surface name is the last part of a path below without its ending: SunSprite for
    /// SunSpriteSurface.
    /// </summary>
    [Resource("Templates/Solar/CurveSun")]
    private static void Sun(SceneObject root) => root.Add<SkyCurvePointBody>(body => body.SurfaceNames = ["SunSprite"]);

    [Resource("Templates/Solar/CurveMoon")]
    private static void Moon(SceneObject root) => root.Add<SkyCurvePointBody>(body => body.SurfaceNames = ["MoonSprite"]);

    [Resource("Templates/Solar/CurveMoonShared")]
    private static void SharedMoon(SceneObject root) => root.Add<SkyCurvePointBody>(body => body.SurfaceNames = ["MoonSharedSprite"]);

    [Resource(Surfaces + "SunSpriteSurface")]
    private static void SunSprite(SceneObject root) => Disc<SkyCurveSpriteSurface>(root, "Materials/CurveSun");

    [Resource(Surfaces + "MoonSpriteSurface")]
    private static void MoonSprite(SceneObject root) => Disc<SkyCurveMoonSpriteSurface>(root, "Materials/CurveMoon");

    /// <summary>
    /// Shares its material with the other Moon surface; only the component differs.
    /// </summary>
    [Resource(Surfaces + "MoonSharedSpriteSurface")]
    private static void MoonSharedSprite(SceneObject root) => Disc<SkyCurveMoonSharedSpriteSurface>(root, "Materials/CurveMoon");

    [Resource("Materials/CurveSun")]
    private static Material SunMaterial() => new(Shader.Find("sky-point")) { Queue = DiscQueue };

    [Resource("Materials/CurveMoon")]
    private static Material MoonMaterial() => new(Shader.Find("sky-point+PICTURE")) { Queue = DiscQueue };

    private static void Disc<T>(SceneObject root, string material) where T : SkyCurveSpriteSurface, new()
    {
        var renderer = root.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Resources.Load<Mesh>("Meshes/SkyPoint"), Resources.Load<Material>(material));
        root.Add<T>();
    }
}
