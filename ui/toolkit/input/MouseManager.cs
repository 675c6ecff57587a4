using System.Numerics;
using Ostrel.InputCapture;

namespace Ostrel;

/// <summary>Makes gestures on controls of what pointer, fingers and game stick do, frame by frame.</summary>
/// <remarks>
/// The control that was touched owns the gesture until a container takes it over; what a drag moves may be another control.
/// The order of a tap is begin, click, slide, end.
/// </remarks>
public static partial class MouseManager
{
    private const float Nothing = 1e-10f;

    // A game stick pulled to its end drags this far in a frame.
    private const float AxisPixels = 50;

    private static readonly List<Control> _controls = [];
    private static readonly List<ClippingPanel> _panels = [];
    private static readonly DefaultInputManager _devices = new();

    private static Control? _verticalResponder;
    private static Control? _horizontalResponder;
    private static IInputManager? _inputManager;
    private static bool _active = true;

    // One pointer: where it was in the last frames of the gesture, the older place first.
    private static int _placeCount;
    private static Vector2 _previousPlace;
    private static Vector2 _latestPlace;

    // Two fingers. Both arrays are handed out, and filled anew in the next frame.
    private static readonly Vector2[] _fingers = new Vector2[2];
    private static readonly Vector2[] _fingersBefore = new Vector2[2];
    private static readonly Vector2[] _fingerDeltas = new Vector2[2];
    private static bool _hasFingers;

    private static Vector2 _beginPlace;
    private static float _maxMoveDistance;
    private static bool _isClickEnabled = true;
    private static int _previousTouchCount;
    private static Vector2 _previousDirection;

    // What began while touches had to wait: the gesture that runs, and a tap that was over before they might go on.
    private static bool _isBeginHeld;
    private static (Vector2 Place, Vector2 End, float Distance)? _heldTap;

    static MouseManager() => Engine.OnReset(() =>
    {
        UnregisterAll();
        _panels.Clear();
        ScrolledControl = null;
        FocusControl = null;
        _verticalResponder = null;
        _horizontalResponder = null;
        MouseBegin = null;
        _placeCount = 0;
        _hasFingers = false;
        _previousTouchCount = 0;
        _previousDirection = Vector2.Zero;
        _isClickEnabled = true;
        _active = true;
        (_isBeginHeld, _heldTap, MustWait) = (false, null, null);
    });

    /// <summary>A gesture begins: its place, and the control that was touched, if any.</summary>
    public static event Action<Vector2, Control?>? MouseBegin;

    /// <summary>
    /// Asked when a gesture begins. As long as it says so nobody is touched: what is seen isn't live yet, but is about to be, in the same place.
    /// Then the gesture begins, or the tap is made up for.
    /// </summary>
    public static Func<bool>? MustWait { get; set; }

    /// <summary>Owns the gesture: gets its begin, end and tap, and what two fingers do.</summary>
    public static Control? CurrentControl { get; private set; }

    /// <summary>Gets the drags that no responder takes.</summary>
    public static Control? ScrolledControl { get; private set; }

    /// <summary>Was touched last; it stays when the gesture ends.</summary>
    public static Control? FocusControl { get; private set; }

    /// <summary>The registered service, or the devices as they are.</summary>
    public static IInputManager InputManager => _inputManager ??= ServiceInitializer.Instance<IInputManager>() ?? _devices;

    /// <summary>Switching off ends the gesture that runs.</summary>
    public static bool Active
    {
        get => _active;
        set
        {
            if (_active && !value)
                ResetState();
            _active = value;
        }
    }

    /// <summary>Where the gesture is, or ends. For a tap that is made up for that isn't where the pointer has gone since.</summary>
    public static Vector2 Place { get; private set; }

    /// <summary>How far the one finger on the screen is from where it came down.</summary>
    public static Vector2 Track => InputWrapper.TouchCount == 1 && _placeCount == 2 ? _latestPlace - _beginPlace : Vector2.Zero;

    public static void Register(Control control)
    {
        if (control.IsRegistered)
            return;
        control.IsRegistered = true;
        _controls.Add(control);
    }

    /// <summary>The control also loses every part it has in the gesture.</summary>
    public static void Unregister(Control control)
    {
        if (control.IsRegistered)
            _controls.Remove(control);
        control.IsRegistered = false;
        if (CurrentControl == control)
            CurrentControl = null;
        if (ScrolledControl == control)
            ScrolledControl = null;
        if (_verticalResponder == control)
            _verticalResponder = null;
        if (_horizontalResponder == control)
            _horizontalResponder = null;
        if (FocusControl == control)
            SetFocus(null);
    }

    public static void RegisterPanel(ClippingPanel panel)
    {
        if (!_panels.Contains(panel))
            _panels.Add(panel);
    }

    public static void UnregisterPanel(ClippingPanel panel) => _panels.Remove(panel);

    /// <summary>Forgets all controls and the input service; panels and focus stay.</summary>
    public static void UnregisterAll()
    {
        foreach (var control in _controls)
            control.IsRegistered = false;
        _controls.Clear();
        CurrentControl = null;
        _inputManager = null;
    }

    /// <summary>The old one isn't told that it lost the focus when that goes to one of its descendants.</summary>
    public static void SetFocus(Control? control)
    {
        var old = FocusControl;
        if (old != null && (control == null || !IsWithin(control.SceneObject, old.SceneObject)))
            old.OnLoseFocus();
        if (control == FocusControl)
            return;
        FocusControl = control;
        control?.OnGetFocus();
    }

    /// <summary>For a control that rebuilds itself: ends the gesture if it owns it by taking drags to the side.</summary>
    public static void ResetHorizontalResponder()
    {
        if (CurrentControl == _horizontalResponder)
            OnEnd();
    }

    /// <summary>For a control that rebuilds itself: ends the gesture if it owns it by taking drags up and down.</summary>
    public static void ResetVerticalResponder()
    {
        if (CurrentControl == _verticalResponder)
            OnEnd();
    }

    /// <summary>Ends the gesture, as when a dialog opens.</summary>
    public static void ResetState()
    {
        (_isBeginHeld, _heldTap) = (false, null);
        OnEnd();
    }

    /// <summary>It is the other one, or below it.</summary>
    internal static bool IsWithin(SceneObject obj, SceneObject above)
    {
        for (SceneObject? at = obj; at != null; at = at.Parent)
            if (at == above)
                return true;
        return false;
    }
}
