using System.Numerics;

namespace Ostrel;

/// <summary>Between the pixels of a camera's picture, counted from its lower left corner, and the same pixels counted from its middle.</summary>
public static class CameraExtensions
{
    public static Vector2 ScreenToScreenCenteredPoint(this Camera camera, Vector2 p) => p - Middle(camera);
    public static Vector3 ScreenToScreenCenteredPoint(this Camera camera, Vector3 p) => p - new Vector3(Middle(camera), 0);
    public static Vector2 ScreenCenteredToScreenPoint(this Camera camera, Vector2 p) => p + Middle(camera);
    public static Vector3 ScreenCenteredToScreenPoint(this Camera camera, Vector3 p) => p + new Vector3(Middle(camera), 0);

    /// <summary>From coordinates of -1 to 1.</summary>
    public static Vector3 ScreenCenteredViewPortToScreenPoint(this Camera camera, Vector3 p) =>
        new((p.X + 1) / 2 * camera.PixelWidth, (p.Y + 1) / 2 * camera.PixelHeight, p.Z);

    public static Vector3 WorldToScreenCenteredPoint(this Camera camera, Vector3 p) => camera.ScreenToScreenCenteredPoint(camera.ToScreen(p));
    public static Vector3 ScreenCenteredToWorldPoint(this Camera camera, Vector3 p) => camera.FromScreen(camera.ScreenCenteredToScreenPoint(p));

    /// <summary>From coordinates of 0 to 1.</summary>
    public static Vector3 ViewportToScreenCenteredPoint(this Camera camera, Vector3 p) =>
        new((p.X - 0.5f) * camera.PixelWidth, (p.Y - 0.5f) * camera.PixelHeight, p.Z);

    /// <summary>To coordinates of 0 to 1.</summary>
    public static Vector3 ScreenCenteredToViewportPoint(this Camera camera, Vector3 p) =>
        new((p.X / camera.PixelWidth) + 0.5f, (p.Y / camera.PixelHeight) + 0.5f, p.Z);

    private static Vector2 Middle(Camera camera) => new(camera.PixelWidth / 2f, camera.PixelHeight / 2f);
}
