/*
 * Builds the scene objects of the rose under a given root and hands the finished parts to its
 * Horizon component. The two material factories are tied by their resource paths to the loads made
 * while building, so a path must change in both places.
 */
using System.Numerics;
using Ostrel.NoctovaPro;

namespace Ostrel.Sky;

/// <summary>Builds a compass rose of radius 1.</summary>
internal static class CompassTemplate
{
    private const int Sides = 8;

    /// <summary>Share of the radius at which the names stand, outside of the ticks.</summary>
    private const float NamePlace = 1.08f;

    [Resource("Materials/CompassTicks")]
    private static Material Ticks() => new(Shader.Find("compass-ticks"));

    /// <summary>A disc in the plane of the horizon.</summary>
    [Resource("Materials/CompassPlane")]
    private static Material Plane() => new(Shader.Find("flat-mark+PLANE"));

    [Resource("Templates/Lines/Compass")]
    private static void Build(SceneObject root)
    {
        root.Add<MeshRenderer>().SharedMaterial = Resources.Load<Material>("Materials/CompassTicks");
        // Made before the Horizon, whose setup below takes it as a reference.
        var circle = new SceneObject("Circle", root).Add<HorizonCircle>();
        root.Add<Horizon>(it =>
        {
            (it.Color0, it.Color1, it.Color2) = ("worldSideLabelColor", "horizonLineColor", "gridColor");
            (it.HorizonCircle, it.HorizonPlane, it.CenterBody) =
                (circle, AddMark(root, "Plane", "Materials/CompassPlane"), AddMark(root, "Centre", "Materials/ZenithMark"));
            // The index is the side number: 0 lies on +z, and each next one 45 degrees further
            // towards +x.
            it.WorldSideLabels = [.. Enumerable.Range(0, Sides).Select(side => AddName(root, side))];
        });
    }

    private static MeshRenderer AddMark(SceneObject root, string name, string material)
    {
        var renderer = new SceneObject(name, root).Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (Resources.Load<Mesh>("Meshes/Lines/Corners"), Resources.Load<Material>(material));
        return renderer;
    }

    // They lie flat, with their feet towards the middle.
    private static TextMesh AddName(SceneObject root, int side)
    {
        var angle = side * MathF.Tau / Sides;
        // Side 2 has an angle of 90 degrees and so stands at (1.08, 0, 0).
        var place = new SceneObject($"Side{side}", root) { LocalPosition = new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)) * NamePlace };
        // The pitch is applied before the yaw: a quarter turn lays the text's up along +z, then
        // the yaw turns it outward along the name's own direction.
        place.LocalRotation = Quaternion.CreateFromYawPitchRoll(angle, MathF.PI / 2, 0);
        return place.Add<TextMesh>(it => (it.Style, it.Factor, it.Anchor) = (new(Font.Find("main"), 32), 0.04f, Anchor.MiddleCenter));
    }
}
