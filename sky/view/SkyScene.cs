/*
 * Builds what the sky needs before anything is drawn in it: time, place, core, the cameras and
 * their effects. BuildGround makes the providers first, since the core takes them, and the cameras
 * before the effects, the capture and the viewer that share them. The star, observer and names
 * cameras form one list, which goes to both SkyCapture and CameraEffects. The horizon mask has a
 * camera of its own, with a cone that covers everything below the horizon.
 */
using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The ground of the scene "Sky": clock, place, core and cameras. All that is drawn has builders of its own.</summary>
public static class SkyScene
{
    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        BuildGround();
        yield break;
    }

    /// <summary>A running sky with its cameras and nothing to see in it, for the scene that is being built.</summary>
    public static void BuildGround()
    {
        var ground = new SceneObject("SkyCore");
        var time = ground.Add<Sky.TimeProvider>();
        var place = ground.Add<LocationProvider>();
        ground.Add<SkyCore>(core => (core.Time, core.Place) = (time, place));
        ground.Add<LightPollutionSettings>();
        // The orders stack the pictures: the stars clear the colour, the observer at 0 clears only
        // depth and so keeps them behind it, and the names at 5 clear nothing. A change of order
        // or clearing would wipe out what lies beneath.
        var star = MakeCamera("StarCamera", -10, Clear.Color, "Stars");
        var observer = MakeCamera("ObserverCamera", 0, Clear.Depth, "Solar");
        var names = MakeCamera("SkyNamesCamera", 5, Clear.None, "SkyNames");
        names.Orthographic = true;
        // Sets half the height to half the picture's pixels, 500 for a height of 1000, so that a
        // unit on this layer is a pixel.
        names.SceneObject.Add<PixelCamera>();
        var mask = MakeCamera("HorizonMaskCamera", -30, Clear.Color, "Horizon");
        // Stays off here; the effects and the viewer both receive it.
        mask.Enabled = false;
        var effects = MakeEffects([star, observer, names], mask);
        new SceneObject("SkyCapture").Add<SkyCapture>(it => (it.SkyCameras, it.CameraEffects) = ([star, observer, names], effects));
        var viewer = new SceneObject("SkyViewer")
            .Add<SkyViewer>(it => (it.StarCamera, it.ObserverCamera, it.HorizonMaskCamera, it.CameraEffects) = (star, observer, mask, effects));
        ground.Add<SkyCoreObjectsProxy>(proxy => proxy.SkyViewer = viewer);
    }

    private static Camera MakeCamera(string name, int order, Clear clear, string layer) => new SceneObject(name).Add<Camera>(camera =>
    {
        (camera.Order, camera.Clear, camera.Background) = (order, clear, new Color(0, 0, 0, 1));
        camera.Layers.Add(Layer.Named(layer));
    });

    private static CameraEffects MakeEffects(IReadOnlyList<Camera> cameras, Camera mask)
    {
        var horizon = new SceneObject("Horizon") { Layer = Layer.Named("Horizon") };
        horizon.Add<MeshRenderer>(it =>
            (it.Mesh, it.SharedMaterial) = (Resources.Load<Mesh>("Meshes/BelowHorizon"), Resources.Load<Material>("Materials/HorizonMask")));
        var owner = MakeCamera("EffectsCamera", 10, Clear.None, "Nothing").SceneObject;
        // Switched off before CameraEffects and its three effects are added, so they do not start
        // running while they are being wired.
        owner.Active = false;
        return owner.Add<CameraEffects>(it =>
        {
            (it.Cameras, it.HorizonMaskCamera, it.Horizon) = (cameras, mask, horizon);
            (it.BloomEffect, it.ToneMappingEffect, it.SkyMask) = (owner.Add<Bloom>(), owner.Add<ToneMapping>(), owner.Add<SkyMask>());
        });
    }

    [Resource("Materials/HorizonMask")]
    private static Material HorizonMask() => new(Shader.Find("horizon-mask"));

    /// <summary>A cone from the nadir to the horizon, seen from within.</summary>
    [Resource("Meshes/BelowHorizon")]
    private static Mesh LowerHalf()
    {
        const int Corners = 96;
        const float Radius = 100;
        // Vertex 0 is the nadir; the rim follows as vertices 1 to 96, at height zero.
        var (places, triangles) = (new List<Vector3> { new(0, -Radius, 0) }, new List<int>());
        for (var i = 0; i < Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
            places.Add(new(Radius * cos, 0, Radius * sin));
            // The remainder closes the cone: the last triangle, for i = 95, is 0, 96, 1 and not 0,
            // 96, 97, which does not exist.
            triangles.AddRange([0, i + 1, ((i + 1) % Corners) + 1]);
        }
        var mesh = new Mesh { Name = "below-the-horizon", NeverCull = true };
        mesh.SetPositions([.. places]);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }
}
