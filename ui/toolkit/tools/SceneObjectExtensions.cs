using System.Numerics;

namespace Ostrel;

/// <summary>What is asked of scene objects all over the interface.</summary>
public static class SceneObjectExtensions
{
    /// <summary>The part of the camera's picture that the object's renderer covers, in pixels; a border around it is in pixels too.</summary>
    public static Rect GetObjectScreenRect(this SceneObject obj, Camera camera, float border = 0) =>
        obj.ScreenBox(camera) is { } box ? camera.Within(box, border) : default;

    /// <summary>The same without a border, also where it reaches beyond the picture.</summary>
    public static (Vector2 Min, Vector2 Max)? ScreenBox(this SceneObject obj, Camera camera)
    {
        if (obj.Get<Renderer>() is not { } renderer)
            return null;
        var (min, max) = (new Vector2(camera.PixelWidth, camera.PixelHeight), Vector2.Zero);
        var (low, high) = (renderer.Bounds.Min, renderer.Bounds.Max);
        for (var corner = 0; corner < 8; corner++)
        {
            var p = camera.ToScreen(new((corner & 1) == 0 ? low.X : high.X, (corner & 2) == 0 ? low.Y : high.Y, (corner & 4) == 0 ? low.Z : high.Z));
            min = Vector2.Min(min, new(p.X, p.Y));
            max = Vector2.Max(max, new(p.X, p.Y));
        }

        return (min, max);
    }

    /// <summary>What of a box and a border round it lies in the camera's picture.</summary>
    public static Rect Within(this Camera camera, (Vector2 Min, Vector2 Max) box, float border)
    {
        var picture = new Vector2(camera.PixelWidth, camera.PixelHeight);
        var min = Vector2.Clamp(box.Min - new Vector2(border), Vector2.Zero, picture);
        var max = Vector2.Clamp(box.Max + new Vector2(border), Vector2.Zero, picture);
        return new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    public static void SetLayerRecursively(this SceneObject obj, Layer layer) => obj.SetLayer(layer);

    /// <summary>"Interface/Panel/title".</summary>
    public static string FullName(this SceneObject obj) => obj.Path[1..];
}
