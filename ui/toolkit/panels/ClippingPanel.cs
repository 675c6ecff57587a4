using System.Numerics;

namespace Ostrel;

/// <summary>Shows what is on its layer inside its rectangle only, and keeps touches of that outside away.</summary>
/// <remarks>It has a camera of its own for that. Two lists that are open together need two layers, or each draws the other's rows.</remarks>
public class ClippingPanel : Control
{
    // Every depth of the interface lies between.
    private const float DepthLimit = 10_000;

    private Rect _shown;

    /// <summary>The layer that it shows; set it before the panel comes alive.</summary>
    public string LayerName { get; set; } = "List";

    /// <summary>Order of its camera among all others: a higher one draws on top.</summary>
    public int Depth { get; set; } = 50;

    public Camera? ClippingCamera { get; private set; }

    /// <summary>The panel in whose content this one lies: that cuts this one too.</summary>
    public ClippingPanel? Outer { get; set; }

    // Its object stands in the middle of what the screen shows of it, since its camera looks from there.
    protected override Vector2 ObjectPosition => FromScreen(new(_shown.X + (_shown.Width / 2), _shown.Y + (_shown.Height / 2)));

    /// <summary>The part of the screen, in pixels, that a control covers with its middle at <paramref name="pos"/>.</summary>
    public static Rect ScreenClipping(Vector2 pos, Vector2 sz)
    {
        var (x, y) = (pos.X + (Screen.Width / 2f), pos.Y + (Screen.Height / 2f));
        var (width, height) = (Math.Abs(sz.X), Math.Abs(sz.Y));
        return new(x - (width / 2), y - (height / 2), width, height);
    }

    public override bool HitTest(Vector2 pos) => base.HitTest(pos) && (!Outer.IsAlive() || Outer!.HitTest(pos));

    public override void OnLayout()
    {
        if (ClippingCamera == null)
            return;

        // Cameras draw whole pixels, and only those of the screen.
        var wanted = ScreenClipping(ShownPosition, ShownSize);
        if (Outer.IsAlive())
            wanted = Common(wanted, Outer!._shown);
        var (left, bottom) = (MathF.Floor(wanted.X + 0.5f), MathF.Floor(wanted.Y + 0.5f));
        ClippingCamera.Area = new Rect(left, bottom, MathF.Floor(wanted.X + wanted.Width + 0.5f) - left, MathF.Floor(wanted.Y + wanted.Height + 0.5f) - bottom);
        _shown = ClippingCamera.Area ?? default;
        ClippingCamera.HalfHeight = _shown.Height / 2;
        SceneObject.Position = new(_shown.X + ((_shown.Width - Screen.Width) / 2), _shown.Y + ((_shown.Height - Screen.Height) / 2), SceneObject.Position.Z);
    }

    private static Rect Common(Rect a, Rect b)
    {
        var (left, bottom) = (Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
        return new(left, bottom, Math.Max(0, Math.Min(a.X + a.Width, b.X + b.Width) - left), Math.Max(0, Math.Min(a.Y + a.Height, b.Y + b.Height) - bottom));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ClippingCamera = SceneObject.Get<Camera>()
            ?? SceneObject.Add<Camera>(camera => (camera.Orthographic, camera.Clear, camera.Order) = (true, Clear.Depth, Depth));
        ClippingCamera.Layers.Clear();
        ClippingCamera.Layers.Add(Layer.Named(LayerName));
        (ClippingCamera.Near, ClippingCamera.Far) = (-DepthLimit, DepthLimit);
        OnLayout();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        MouseManager.RegisterPanel(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        MouseManager.UnregisterPanel(this);
    }
}
