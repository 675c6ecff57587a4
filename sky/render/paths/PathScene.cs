using System.Collections;
using Ostrel.NoctovaPro;

namespace Ostrel.Sky;

/// <summary>Builds the place where paths are drawn, and their lines.</summary>
internal static class PathScene
{
    internal const string Root = "Trajectories", Line = "Templates/Paths/Line";
    private const string Mark = "Templates/Paths/Mark";

    /// <summary>Behind all bodies: a path would cut their discs and rings in two.</summary>
    [Resource("Materials/Path")]
    private static Material Path() => new(Shader.Find("path+NIGHT")) { Queue = 1950 };

    [Resource("Materials/TimeTick")]
    private static Material Ticks() => new(Shader.Find("time-tick")) { Queue = 1950 };

    [Resource(Mark)]
    private static void BuildMark(SceneObject root)
    {
        var tick = root.Add<MeshRenderer>();
        (tick.Mesh, tick.SharedMaterial) = (Resources.Load<Mesh>("Meshes/Lines/Corners"), Resources.Load<Material>("Materials/TimeTick"));

        // The marks on it have dates, and the system takes its time to tell for the first time how they are written.
        _ = Localization.RegionCultureInfo;
        var label = new SceneObject("Label", root).Add<Caption>(it => (it.TextMaterial, it.FontSize) = (Resources.Load<Material>("Materials/SkyLabel"), 13));
        root.Add<TimePoint>().Caption = label;
    }

    [Resource(Line)]
    private static void BuildLine(SceneObject root)
    {
        var line = root.Add<NxProLineMesh>(it => (it.Material, it.LineWidth, it.DotWidth) = (Resources.Load<Material>("Materials/Path"), 2, 5));
        root.Add<TimePoints>(it => (it.Line, it.PointTemplate) = (line, Resources.Load<Template>(Mark)));
    }

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        _ = new SceneObject(Root) { Layer = SkyLayers.Solar };

        // Compiled before a path is wanted.
        _ = (Resources.Load<Material>("Materials/Path"), Resources.Load<Material>("Materials/TimeTick"));

        // The marks on it have dates, and the system takes its time to tell for the first time how they are written.
        _ = Localization.RegionCultureInfo;
        yield break;
    }
}
