using System.Numerics;

namespace Ostrel;

/// <summary>
/// Tells the object's material which part of the screen the camera covers that draws it, so that it can show the screen picture behind itself.
/// </summary>
public sealed class BluredInterfaceDynamicObject : Component
{
    private static readonly PropertyId _viewPort = "_ViewPort";

    private Renderer? _mainRenderer;

    /// <summary>What of a viewport lies on the screen; both count from 0 to 1.</summary>
    public static Rect Cut(Rect viewport)
    {
        var (x, width) = Cut(viewport.X, viewport.Width);
        var (y, height) = Cut(viewport.Y, viewport.Height);
        return new(x, y, width, height);
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        if ((_mainRenderer ??= SceneObject.Get<Renderer>())?.Material is not { } material)
            return;
        var (width, height) = camera.Target == null ? (Screen.Width, Screen.Height) : (camera.Target.Width, camera.Target.Height);
        var area = camera.Area ?? new(0, 0, width, height);
        var shown = Cut(new(area.X / width, area.Y / height, area.Width / width, area.Height / height));
        material.Set(_viewPort, new Vector4(shown.X, shown.Y, shown.Width, shown.Height));
    }

    private static (float Start, float Length) Cut(float start, float length) =>
        start < 0 ? (0, start + length) : (start, start + length > 1 ? 1 - start : length);
}
