using System.Numerics;

namespace Ostrel;

/// <summary>What is asked of scene objects all over the interface.</summary>
public static class SceneObjectExtensions
{
    /// <summary>The part of the camera's picture that the object's renderer covers, in pixels; a border around it is in pixels too.</summary>
    public static Rect GetObjectScreenRect(this SceneObject obj, Camera camera, float border = 0)
    {
        if (obj.Get<Renderer>() is not { } renderer) return default;
        var picture = new Vector2(camera.PixelWidth, camera.PixelHeight);
        var (min, max) = (picture, Vector2.Zero);
        var (low, high) = (renderer.Bounds.Min, renderer.Bounds.Max);
        for (var corner = 0; corner < 8; corner++)
        {
            var p = camera.ToScreen(new((corner & 1) == 0 ? low.X : high.X, (corner & 2) == 0 ? low.Y : high.Y, (corner & 4) == 0 ? low.Z : high.Z));
            min = Vector2.Min(min, new(p.X, p.Y));
            max = Vector2.Max(max, new(p.X, p.Y));
        }

        min = Vector2.Clamp(min - new Vector2(border), Vector2.Zero, picture);
        max = Vector2.Clamp(max + new Vector2(border), Vector2.Zero, picture);
        return new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    public static void SetLayerRecursively(this SceneObject obj, Layer layer) => obj.SetLayer(layer);

    /// <summary>"Interface/Panel/title".</summary>
    public static string FullName(this SceneObject obj) => obj.Path[1..];
}
