namespace Ostrel.NoctovaPro;

/// <summary>What the sky asks of scene objects.</summary>
public static class NxProSceneObjectExtensions
{
    /// <summary>
    /// The part of the camera's picture that the object's renderer covers,
    /// with a border in pixels that is held between two shares of the larger side.
    /// </summary>
    public static Rect ObjectScreenRect(this SceneObject obj, Camera camera, float border, float minRelativeBorder, float maxRelativeBorder)
    {
        if (obj.ScreenBox(camera) is not { } box)
            return default;
        var side = Math.Max(box.Max.X - box.Min.X, box.Max.Y - box.Min.Y);
        return camera.Within(box, Math.Clamp(border, side * minRelativeBorder, side * maxRelativeBorder));
    }
}
