using System.Collections;
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Builds the lines and marks that say where one looks.</summary>
internal static class LineScene
{
    private const string HorizonMark = "Templates/Lines/HorizonMark";
    private const string MeridianLine = "Templates/Lines/Meridian", ParallelLine = "Templates/Lines/Parallel", GridCaption = "Templates/Lines/GridCaption";

    /// <summary>One quad that the shader places on the screen.</summary>
    [Resource("Meshes/Lines/Corners")]
    private static Mesh CornersOnly()
    {
        var mesh = new Mesh { NeverCull = true };
        mesh.SetPositions(new Vector3[4]);
        mesh.SetUv0([new(-1, -1), new(-1, 1), new(1, -1), new(1, 1)]);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        return mesh;
    }

    /// <summary>For lines that pass behind the Sun, the Moon and the globes, and before the light of the sky.</summary>
    [Resource("Materials/FarLine")]
    private static Material FarLine() => new(Shader.Find("line")) { Queue = 1950 };

    [Resource("Materials/HorizonMark")]
    private static Material HorizonMarks() => new(Shader.Find("horizon-mark"));

    [Resource("Materials/Ecliptic")]
    private static Material Ecliptic() => new(Shader.Find("line+NAMES")) { Queue = 1950 };

    [Resource("Materials/ZenithMark")]
    private static Material ZenithMarks() => new(Shader.Find("flat-mark"));

    [Resource(HorizonMark)]
    private static void BuildHorizonMark(SceneObject root) => AddCorners(root, "Materials/HorizonMark");

    [Resource("Meshes/Lines/Meridian")]
    private static Mesh Meridian() => Circle(Vector3.UnitY, 90);

    [Resource("Meshes/Lines/Parallel")]
    private static Mesh Parallel() => Circle(Vector3.UnitX, 180);

    /// <summary>Behind the discs, like the lines on which they stand.</summary>
    [Resource("Materials/GridCaption")]
    private static Material GridCaptions()
    {
        var material = new Material(Shader.Find("text")) { Queue = 1950 };
        material.Set("_MainTex", Font.Find("main").Material.Texture("_MainTex"));
        return material;
    }

    [Resource(MeridianLine)]
    private static void BuildMeridian(SceneObject root) => AddLine(root, "Meshes/Lines/Meridian");

    [Resource(ParallelLine)]
    private static void BuildParallel(SceneObject root) => AddLine(root, "Meshes/Lines/Parallel");

    [Resource(GridCaption)]
    private static void BuildGridCaption(SceneObject root)
    {
        // It stands on its line.
        root.Add<TextMesh>(it => it.Anchor = Anchor.LowerCenter);
        root.Add<UsualText>(it => (it.TextMaterial, it.FontSize) = (Resources.Load<Material>("Materials/GridCaption"), 12));
    }

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var horizon = new SceneObject("HorizonLine") { Layer = SkyLayers.Solar };
        horizon.Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/SkyLine");
        horizon.Add<HorizonLine>(it =>
        {
            // The ticks stand on the line: hanging from it, they would be accents on the names of the directions.
            (it.AzimuthMarkTemplate, it.AzimuthMarkLength, it.AzimuthMarkOffset) = (Resources.Load<Template>(HorizonMark), 4, -7);
            (it.LineWidth, it.LineColors) = (2, [new(1, 1, 1)]);
        });

        var ecliptic = new SceneObject("Ecliptic") { Layer = SkyLayers.Solar };
        for (var level = 0; level < EclipticLine.Levels; level++)
        {
            var arc = new SceneObject($"Arc{level}", ecliptic);
            arc.Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/Ecliptic");
            arc.Add<EclipticLine>().FovLevel = level;
        }
        yield return null;

        new SceneObject("Grid") { Layer = SkyLayers.Solar }.Add<Grid>(it => (it.MeridianTemplate, it.ParallelTemplate, it.CaptionTemplate, it.LineWidth) =
            (Resources.Load<Template>(MeridianLine), Resources.Load<Template>(ParallelLine), Resources.Load<Template>(GridCaption), 1));
        foreach (var (name, direction) in new[] { ("Zenith", Vector3.UnitY), ("Nadir", -Vector3.UnitY) })
        {
            var mark = new SceneObject(name) { Layer = SkyLayers.Solar };
            AddCorners(mark, "Materials/ZenithMark");
            mark.Add<Zenith>().LocalSkyPosition = direction;
        }
    }

    private static void AddLine(SceneObject root, string mesh)
    {
        var renderer = root.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Resources.Load<Mesh>(mesh), Resources.Load<Material>("Materials/FarLine"));
    }

    /// <summary>A circle of radius 1, or a part of it, through its own origin, where its points stand closest: that is where one looks.</summary>
    private static Mesh Circle(Vector3 side, int reachDegrees)
    {
        var points = new List<Vector3>();
        for (var degrees = -reachDegrees; degrees <= reachDegrees; degrees++)
        {
            if (degrees == 0)
                points.AddRange([At(-0.01), At(0), At(0.01)]);
            else
                points.Add(At(degrees));
        }
        return ColorizedLineMesh.MakeMesh([.. points]);

        Vector3 At(double degrees)
        {
            var half = double.DegreesToRadians(degrees) / 2;
            return (side * (float)Math.Sin(2 * half)) - (Vector3.UnitZ * (float)(2 * Math.Sin(half) * Math.Sin(half)));
        }
    }

    private static void AddCorners(SceneObject root, string material)
    {
        var renderer = root.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Resources.Load<Mesh>("Meshes/Lines/Corners"), Resources.Load<Material>(material));
    }
}
