/*
 * Both capture methods refuse a control without a size, point the shared camera with Aim, take a
 * target with TakeFor and render through Draw. CaptureInPlace leaves the control where it is,
 * while CaptureIsolated makes it a child of this one for the time of the drawing and puts it back
 * even on failure. The camera and its layers are reused, so Aim has to run before each capture
 * adds to them.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>Draws one control into a picture, where it stands or alone. Whoever gets a target returns it.</summary>
public sealed class ControlCapture : Control
{
    private const float Near = 1;
    private const float Far = 2000;

    /// <summary>
    /// Scratch for one CaptureIsolated, emptied at its end.
    /// </summary>
    private readonly List<Camera> _cameras = [];

    /// <summary>Its own camera; made when none is given.</summary>
    public Camera? Cam { get; set; }

    /// <summary>How far before and behind its plane a control is seen.</summary>
    public float ClippingPlaneValue { get; set; } = 10_000;

    /// <summary>The control where it stands, with all that lies there on its layer and the additional ones.</summary>
    public RenderTarget? CaptureInPlace(Control? control, bool isTempResult, float downsample, IReadOnlyList<string>? additionalLayers)
    {
        if (control == null)
            return null;
        // Laid out first, so that the size checked and drawn is the current one.
        control.Layout(control.Parent);
        if (!(control.PixelSize.X > 0 && control.PixelSize.Y > 0))
            return null;
        var camera = Aim(control, control.SceneObject.Position, -ClippingPlaneValue, ClippingPlaneValue);
        foreach (var name in additionalLayers ?? [])
            camera.Layers.Add(Layer.Named(name));
        var target = TakeFor(control, downsample);
        Draw(camera, target);
        return target;
    }

    /// <summary>The control moved before the camera, away from all others, and back.</summary>
    /// <param name="captureNestedCameras">Lists in it are drawn too.</param>
    public RenderTarget? CaptureIsolated(Control? control, bool isTempResult, float downsample, bool captureNestedCameras)
    {
        if (control == null || !(control.PixelSize.X > 0 && control.PixelSize.Y > 0))
            return null;
        // The index among its siblings isn't kept here; ControlBlur restores that itself.
        var (home, borderMin, borderMax, place) = (control.SceneObject.Parent, control.BorderMin, control.BorderMax, control.SceneObject.Position);
        var camera = Aim(control, new(0, 0, ClippingPlaneValue), Near, Far);
        try
        {
            control.SceneObject.SetParent(SceneObject);
            (control.BorderMin, control.BorderMax) = (Vector2.Zero, Vector2.Zero);
            // Midway between the planes: 1000.5 beyond the camera, which stands at
            // ClippingPlaneValue.
            control.SceneObject.Position = new(0, 0, ClippingPlaneValue + ((Near + Far) / 2));
            DesignSize = control.PixelSize / control.PixelScale;
            Layout(null);
            var target = TakeFor(control, downsample);
            if (captureNestedCameras)
                control.SceneObject.All(_cameras);
            _cameras.Add(camera);
            // The cameras share one target, so a higher order draws over a lower one.
            _cameras.Sort((a, b) => a.Order.CompareTo(b.Order));
            // The camera made by Aim is disabled and has to be let through by name; nested ones
            // count if they run.
            foreach (var each in _cameras)
                if (each == camera || each.IsRunning)
                    Draw(each, target);
            return target;
        }
        finally
        {
            _cameras.Clear();
            control.SceneObject.SetParent(home);
            (control.BorderMin, control.BorderMax, control.SceneObject.Position) = (borderMin, borderMax, place);
            control.Layout(control.Parent);
        }
    }

    /// <summary>
    /// Fractions are cut off, but a side has at least one pixel: 100 at a downsample of 8 gives 12,
    /// and 5 gives 1.
    /// </summary>
    private static RenderTarget TakeFor(Control control, float downsample) =>
        RenderTarget.Take(Math.Max(1, (int)(control.PixelSize.X / downsample)), Math.Max(1, (int)(control.PixelSize.Y / downsample)));

    private static void Draw(Camera camera, RenderTarget target)
    {
        if (!Gpu.IsOpen)
            return;
        // A nested camera gets its own target back after the drawing.
        var before = camera.Target;
        camera.Target = target;
        camera.Render();
        camera.Target = before;
    }

    private Camera Aim(Control control, Vector3 place, float near, float far)
    {
        // Disabled, so it draws just when Render is called; the clear background leaves uncovered
        // parts transparent. A given Cam keeps its own settings for these.
        var camera = Cam ??= new SceneObject("CaptureCamera", SceneObject).Add<Camera>(made =>
            (made.Orthographic, made.Enabled, made.Clear, made.Background) = (true, false, Clear.Color, new Color(0, 0, 0, 0)));
        camera.SceneObject.Position = place;
        (camera.HalfHeight, camera.Near, camera.Far) = (control.PixelSize.Y / 2, near, far);
        // Drops the additional layers of an earlier capture.
        camera.Layers.Clear();
        camera.Layers.Add(control.SceneObject.Layer);
        return camera;
    }
}
