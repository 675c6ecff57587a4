using System.Numerics;

namespace Ostrel;

/// <summary>Draws what is on its layers. It stands at its object's place and looks along that object's z.</summary>
/// <remarks>Left-handed: x right, y up, z forward. Pixels count from the lower left corner.</remarks>
public sealed partial class Camera : Component
{
    private static int _latestId;
    private readonly HashSet<Layer> _layers = [];
    private Rect? _area;

    /// <summary>Cameras draw one after the other, the smallest first.</summary>
    public int Order { get; set; }

    public int Id { get; } = ++_latestId;

    public Clear Clear { get; set; } = Clear.Color;
    public Color Background { get; set; }
    public ISet<Layer> Layers => _layers;

    /// <summary>
    /// What the image passes make of its picture lies over what was there,
    /// and doesn't take its place. For a camera that clears to a transparent colour.
    /// </summary>
    public bool LaysOver { get; set; }

    /// <summary>What it draws into; the window when null.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>The part of the target that it draws, in pixels from the lower left. It reads back as far as it lies on the target.</summary>
    public Rect? Area
    {
        get => _area is { } area ? Cut(area) : null;
        set => _area = value;
    }

    public bool Orthographic { get; set; }
    public float HalfHeight { get; set; } = 1;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>A perspective camera cuts nothing at near and far.</summary>
    public float Near { get; set; } = 0.1f;
    public float Far { get; set; } = 1000;

    /// <summary>Width / height.</summary>
    public float Aspect => (float)PixelWidth / Math.Max(1, PixelHeight);
    public int PixelWidth => (int)DrawnArea.Width;
    public int PixelHeight => (int)DrawnArea.Height;

    /// <summary>Takes the place of what the fields above say.</summary>
    public Matrix4? CustomProjection { get; set; }

    /// <summary>Takes the place of what the object's place says.</summary>
    public Matrix4? CustomView { get; set; }

    public Matrix4 Projection => CustomProjection
        ?? (Orthographic ? Matrix4.Orthographic(HalfHeight * Aspect, HalfHeight, Near, Far) : Matrix4.Perspective(FieldOfView, Aspect, Near, Far));

    /// <summary>From the world to the camera, where z points backwards.</summary>
    public Matrix4 View => CustomView ?? (Matrix4.Scale(new(1, 1, -1)) * Place.Inverse);

    internal Vector3 WorldPosition => CustomView is { } view ? view.Inverse.Point(Vector3.Zero) : SceneObject.Position;

    // The scale of a camera's object means nothing.
    private Matrix4 Place => Matrix4.Place(SceneObject.Position, SceneObject.Rotation, Vector3.One);

    private Rect DrawnArea => Area ?? Gpu.Whole(Target);

    /// <summary>All settings but the component's own state, and the target.</summary>
    public void CopyFrom(Camera other)
    {
        Order = other.Order;
        Clear = other.Clear;
        Background = other.Background;
        _area = other._area;
        Target = other.Target;
        LaysOver = other.LaysOver;
        Orthographic = other.Orthographic;
        HalfHeight = other.HalfHeight;
        FieldOfView = other.FieldOfView;
        Near = other.Near;
        Far = other.Far;
        (CustomProjection, CustomView) = (other.CustomProjection, other.CustomView);
        _layers.Clear();
        foreach (var layer in other._layers)
            _layers.Add(layer);
        (SceneObject.Position, SceneObject.Rotation) = (other.SceneObject.Position, other.SceneObject.Rotation);
    }

    /// <summary>Pixels of the target from the lower left; z is the distance along the view.</summary>
    public Vector3 ToScreen(Vector3 world)
    {
        var area = DrawnArea;
        var p = ToViewport(world);
        return new(area.X + (p.X * area.Width), area.Y + (p.Y * area.Height), p.Z);
    }

    /// <summary>The point that <see cref="ToScreen"/> shows there.</summary>
    public Vector3 FromScreen(Vector3 pixels)
    {
        var area = DrawnArea;
        var projection = Projection;
        var x = (2 * (pixels.X - area.X) / area.Width) - 1;
        var y = (2 * (pixels.Y - area.Y) / area.Height) - 1;

        // Solves the first two rows of the projection for a known depth; z points backwards in the view.
        var depth = -pixels.Z;
        var w = (projection[3, 2] * depth) + projection[3, 3];
        var inView = new Vector3(
            ((x * w) - (projection[0, 2] * depth) - projection[0, 3]) / projection[0, 0],
            ((y * w) - (projection[1, 2] * depth) - projection[1, 3]) / projection[1, 1],
            depth);
        return View.Inverse.Point(inView);
    }

    /// <summary>0 to 1 across what it draws; z is the distance along the view.</summary>
    public Vector3 ToViewport(Vector3 world)
    {
        var inView = View.Transform(new Vector4(world, 1));
        var clip = Projection.Transform(inView);
        return new(((clip.X / clip.W) + 1) / 2, ((clip.Y / clip.W) + 1) / 2, -inView.Z);
    }

    internal override void RunningChanged(bool isRunning)
    {
        if (isRunning)
            Rendering.Cameras.Add(this);
        else
            Rendering.Cameras.Remove(this);
    }

    private Rect Cut(Rect area)
    {
        var whole = Gpu.Whole(Target);
        var (left, bottom) = (Math.Clamp(area.X, 0, whole.Width), Math.Clamp(area.Y, 0, whole.Height));
        var (right, top) = (Math.Clamp(area.X + area.Width, left, whole.Width), Math.Clamp(area.Y + area.Height, bottom, whole.Height));
        return new(left, bottom, right - left, top - bottom);
    }
}
