using System.Numerics;

namespace Ostrel;

/// <summary>An element of the interface. The tree of scene objects is the tree of controls: a control lays out those of its child objects.</summary>
/// <remarks>
/// Design sizes and borders are in points, results in device pixels. Positions count from the middle of the screen, y up.
/// The whole tree is laid out in every frame, so whoever changes a value need tell nobody.
/// </remarks>
public partial class Control : Component
{
    private const float Nothing = 1e-10f;

    private int _finalScaleType = Unresolved;

    /// <summary>[x, y]</summary>
    public AnchorRule[] Anchor { get; set; } = [AnchorRule.CENTER, AnchorRule.CENTER];

    /// <summary>The size it wants, in points.</summary>
    public Vector2 DesignSize { get; set; }

    /// <summary>The size, in points, at which nothing has grown; the design size if none is given.</summary>
    public Vector2 InitialSize { get; set; }

    /// <summary>Distance from the parent's left and bottom edge, in points.</summary>
    public Vector2 BorderMin { get; set; }

    /// <summary>Distance from the parent's right and top edge, in points.</summary>
    public Vector2 BorderMax { get; set; }

    /// <summary>The shape of <see cref="InitialSize"/> is kept, inside the room there is.</summary>
    public bool KeepProportions { get; set; }

    /// <summary>In device pixels, as laid out.</summary>
    public Vector2 PixelSize { get; set; }

    /// <summary>The middle, in pixels from the middle of the screen, as laid out.</summary>
    public Vector2 PixelPosition { get; set; }

    /// <summary>The lower left corner stands on a whole pixel: for pictures and thin lines.</summary>
    public bool RoundPixel { get; set; }

    /// <summary>Its own opacity; that of its parents comes on top.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Its own opacity times that of all above it, as laid out.</summary>
    public float FinalAlpha { get; protected set; } = 1;

    public RelativeScale RelativeScale { get; set; }

    /// <summary>Device pixels a point, whatever the screen says; 0 leaves it to the screen.</summary>
    public float ForcedScale { get; set; }

    /// <summary>Whether it can be touched.</summary>
    public bool MouseControl
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (!IsRunning)
                return;
            if (value)
                Register();
            else
                Unregister();
        }
    }

    /// <summary>How far a finger may stray in a tap, in hundredths of an inch.</summary>
    public float MoveSensitivity { get; set; } = 20;

    /// <summary>The control on the object above, if it has one.</summary>
    public Control? Parent => SceneObject.Parent?.Get<Control>();

    /// <summary>0 small, 1 big.</summary>
    public int ScaleType
    {
        get
        {
            if (_finalScaleType == Unresolved)
                _finalScaleType = ScaleTypeIn(Parent?.ScaleType ?? BigScale);
            return RelativeScale switch { RelativeScale.small => SmallScale, RelativeScale.big => BigScale, _ => _finalScaleType };
        }
    }

    /// <summary>Device pixels a point.</summary>
    public float PixelScale => ForcedScale != 0 ? ForcedScale : Utils.WindowScale(ScaleType);

    /// <summary>Sets <see cref="ForcedScale"/> of the control and of all below it, as far as each object on the way has a control.</summary>
    public float ForcedScaleRecursive
    {
        set
        {
            ForcedScale = value;
            for (var i = 0; i < SceneObject.Children.Count; i++)
                if (SceneObject.Children[i].Get<Control>() is { } child)
                    child.ForcedScaleRecursive = value;
        }
    }

    /// <summary>Whether the dispatcher has it on its list.</summary>
    internal bool IsRegistered { get; set; }

    public void Register() => MouseManager.Register(this);
    public void Unregister() => MouseManager.Unregister(this);

    /// <summary>Switches its object. What appears is laid out at once, so that it never shows at an old place.</summary>
    public void SetActive(bool active)
    {
        if (SceneObject.Active == active)
            return;
        SceneObject.Active = active;
        if (active)
            Layout(Parent);
    }

    protected override void OnCreate() { }

    protected override void OnEnable()
    {
        if (InitialSize.LengthSquared() < Nothing)
            InitialSize = DesignSize;
        if (MouseControl)
            Register();
        OnEnableImplOstrel();
    }

    protected override void OnDisable()
    {
        Unregister();
        OnDisableImplOstrel();
    }
}
