using System.Numerics;

namespace Ostrel.Interface.Map;

/// <summary>Which part of the world a map shows. At zoom 1 the world is as wide as the longer side of the window; each step doubles it.</summary>
public sealed class MapView
{
    public const float LeastZoom = 1;

    private const float Same = 1e-5f;

    /// <summary>After anything of it has changed.</summary>
    public event Action? Changed;

    /// <summary>Of the control, in pixels.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The middle of the window on the square map of the world, from its lower left corner.</summary>
    public (double X, double Y) Center { get; private set; } = (0.5, 0.5);

    public float Zoom { get; private set; } = LeastZoom;
    public float LargestZoom { get; private set; } = LeastZoom;

    /// <summary>Width and height of the world.</summary>
    public double WorldPixels => Math.Max(Size.X, Size.Y) * Math.Pow(2, Zoom - LeastZoom);

    /// <summary>Longitude and latitude in degrees.</summary>
    public Vector2 Location
    {
        get => new((float)((Center.X * 360) - 180), (float)double.RadiansToDegrees(Math.Asin(Math.Tanh((Center.Y - 0.5) * Math.Tau))));
        set => Set(Point(value), Zoom);
    }

    /// <summary>Where a place lies on the square map.</summary>
    /// <param name="location">Longitude and latitude in degrees.</param>
    public static (double X, double Y) Point(Vector2 location)
    {
        var sine = Math.Sin(double.DegreesToRadians(Math.Clamp(location.Y, -85, 85)));
        return ((location.X + 180) / 360, 0.5 + (Math.Atanh(sine) / Math.Tau));
    }

    /// <param name="size">Pixels.</param>
    /// <param name="largestWorld">Pixels up to which the map is sharp.</param>
    public void Resize(Vector2 size, double largestWorld)
    {
        if ((size - Size).Length() < 0.01f || size.X <= 0 || size.Y <= 0)
            return;
        Size = size;
        LargestZoom = LeastZoom + (float)Math.Max(1, Math.Log2(largestWorld / Math.Max(size.X, size.Y)));
        Set(Center, Zoom);
        Changed?.Invoke();
    }

    /// <summary>Moves the map with a finger.</summary>
    public void Move(Vector2 pixels) => Set((Center.X - (pixels.X / WorldPixels), Center.Y - (pixels.Y / WorldPixels)), Zoom);

    /// <summary>The place under a point of the window stays there.</summary>
    /// <param name="point">Pixels from the middle.</param>
    public void ZoomAbout(Vector2 point, float zoom)
    {
        var before = WorldPixels;
        zoom = Math.Clamp(zoom, LeastZoom, LargestZoom);
        var after = before * Math.Pow(2, zoom - Zoom);
        var moved = (1 / before) - (1 / after);
        Set((Center.X + (point.X * moved), Center.Y + (point.Y * moved)), zoom);
    }

    /// <summary>The map never ends in the north or south of the window; eastwards it goes round.</summary>
    public void Set((double X, double Y) center, float zoom)
    {
        var before = (Center, Zoom);
        Zoom = Math.Clamp(zoom, LeastZoom, Math.Max(LargestZoom, LeastZoom));
        var half = Size.Y > 0 ? Size.Y / WorldPixels / 2 : 0;
        Center = (center.X - Math.Floor(center.X), half >= 0.5 ? 0.5 : Math.Clamp(center.Y, half, 1 - half));
        if (Math.Abs(Center.X - before.Center.X) > Same / 100 || Math.Abs(Center.Y - before.Center.Y) > Same / 100 || Math.Abs(Zoom - before.Zoom) > Same)
            Changed?.Invoke();
    }
}
