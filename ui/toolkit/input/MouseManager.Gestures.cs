using System.Numerics;

namespace Ostrel;

// Passes a gesture's steps to the controls that have a part in it, and lets containers take it over.
public static partial class MouseManager
{
    private static readonly List<Control> _candidates = [];
    private static readonly List<(Layer Layer, bool IsOpen)> _gates = [];

    // Below this opacity a control can't be touched.
    internal const float LeastAlpha = 0.5f;

    public static void OnBegin(Vector2 pos)
    {
        _beginPlace = pos;
        _maxMoveDistance = 0;
        _isBeginHeld = MustWait?.Invoke() == true;
        if (!_isBeginHeld)
            Touch(pos);
    }

    private static void Touch(Vector2 pos)
    {
        HitTest(pos);
        MouseBegin?.Invoke(pos, CurrentControl);
        if (CurrentControl == null)
            return;
        SetFocus(CurrentControl);
        CurrentControl?.OnBegin(pos);
    }

    /// <summary>Everybody's part in the gesture is over; the focus stays.</summary>
    public static void OnEnd()
    {
        // Forgotten first: a control that opens a dialog at its end makes that end all gestures.
        var owner = CurrentControl;
        Forget();
        owner?.OnEnd();
    }

    /// <param name="clickDistance">The farthest that the pointer strayed.</param>
    public static void OnClick(Vector2 pos, float clickDistance)
    {
        if (CurrentControl is { } control && clickDistance < control.ClickLimit)
            control.OnClick(pos);
    }

    /// <summary>A drag goes to the responder for its main direction, and from then on only there; else to what scrolls.</summary>
    /// <param name="moveDistance">Beyond the tap distance of the control that owns the gesture, that control has to let go.</param>
    public static void OnMove(Vector2 pos, Vector2 deltaPos, float moveDistance)
    {
        var (x, y) = (Math.Abs(deltaPos.X), Math.Abs(deltaPos.Y));
        if (_verticalResponder is { TakesWholeDrags: true } free && free == _horizontalResponder)
        {
            free.OnMove(pos, deltaPos);
            TakeOver(free, pos, moveDistance);
            ScrolledControl = null;
        }
        else if (_verticalResponder is { } vertical && y > x)
        {
            vertical.OnMove(pos, deltaPos with { X = 0 });
            TakeOver(vertical, pos, moveDistance);
            (_horizontalResponder, ScrolledControl) = (null, null);
        }
        else if (_horizontalResponder is { } horizontal && y < x)
        {
            horizontal.OnMove(pos, deltaPos with { Y = 0 });
            TakeOver(horizontal, pos, moveDistance);
            (_verticalResponder, ScrolledControl) = (null, null);
        }
        else if (ScrolledControl is { } scrolled)
        {
            scrolled.OnMove(pos, deltaPos);
            TakeOver(scrolled, pos, moveDistance);
        }
    }

    public static void OnMoveRight(Vector2 pos, Vector2 deltaPos) => ScrolledControl?.OnMoveRight(pos, deltaPos);
    public static void OnMove2(Vector2[] pos, Vector2[] deltaPos) => CurrentControl?.OnMove2(pos, deltaPos);
    public static void OnSlide2(Vector2[] pos, Vector2[] speed) => CurrentControl?.OnSlide2(pos, speed);

    public static void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        var (x, y) = (Math.Abs(deltaPos.X), Math.Abs(deltaPos.Y));
        if (_verticalResponder is { } vertical && (vertical == CurrentControl || y > x))
        {
            vertical.OnSlide(pos, deltaPos, deltaTime);
            TakeOver(vertical, pos, float.PositiveInfinity);
            (_horizontalResponder, ScrolledControl) = (null, null);
        }
        else if (_horizontalResponder is { } horizontal && (horizontal == CurrentControl || y < x))
        {
            horizontal.OnSlide(pos, deltaPos, deltaTime);
            TakeOver(horizontal, pos, float.PositiveInfinity);
            (_verticalResponder, ScrolledControl) = (null, null);
        }
        else if (ScrolledControl is { } scrolled)
        {
            scrolled.OnSlide(pos, deltaPos, deltaTime);
            TakeOver(scrolled, pos, float.PositiveInfinity);
        }
    }

    public static void OnWheel(float wheel)
    {
        if (ScrolledControl is not { } scrolled)
            return;
        scrolled.OnWheel(wheel);
        if (scrolled == CurrentControl || !scrolled.IsRunning)
            return;
        CurrentControl = scrolled;
        SetFocus(scrolled);
    }

    /// <summary>Finds who has which part in a gesture that begins here.</summary>
    public static void HitTest(Vector2 pos)
    {
        Forget();
        if (FindTouched(pos) is not { } touched)
            return;
        CurrentControl = ScrolledControl = touched;
        if (!touched.IsScrollable)
        {
            for (var above = touched.Parent; above != null; above = above.Parent)
            {
                if (!above.MouseControl || !above.IsScrollable)
                    continue;
                ScrolledControl = above;
                break;
            }
        }

        for (SceneObject? at = touched.SceneObject; at != null; at = at.Parent)
        {
            if (at.Get<Control>() is not { MouseControl: true } control)
                continue;
            if (control.HasVerticalRespond)
                _verticalResponder ??= control;
            if (control.HasHorizontalRespond)
                _horizontalResponder ??= control;
        }

        if (ScrolledControl.ScrollMousePriority)
            CurrentControl = ScrolledControl;
    }

    /// <summary>The innermost control at a place, as a touch would find it.</summary>
    public static Control? ControlAt(Vector2 pos) => FindTouched(pos);

    /// <summary>All that the keyboard can go to.</summary>
    public static void CollectFocusable(List<Control> into)
    {
        into.Clear();
        foreach (var control in _controls)
            if (CanTakeKeys(control))
                into.Add(control);
    }

    /// <summary>Only what is seen: in the window, and not behind anything.</summary>
    public static bool CanTakeKeys(Control control)
    {
        if (control is not { IsFocusable: true, IsRunning: true, FinalAlpha: >= LeastAlpha })
            return false;
        var middle = control.ScreenMiddle;
        return middle.X >= 0 && middle.X <= Screen.Width && middle.Y >= 0 && middle.Y <= Screen.Height
            && ControlAt(middle) is { } found && IsWithin(found.SceneObject, control.SceneObject);
    }

    /// <summary>The one that a reader would mean; null without any in front.</summary>
    internal static Control? LargestText()
    {
        var (largest, area) = ((Control?)null, 0f);
        foreach (var control in _controls)
            if (control is { IsRunning: true, ScrollsByKeys: true } && control.PixelSize.X * control.PixelSize.Y > area && control.IsInFront())
                (largest, area) = (control, control.PixelSize.X * control.PixelSize.Y);
        return largest;
    }

    private static void Forget() => (CurrentControl, ScrolledControl, _verticalResponder, _horizontalResponder) = (null, null, null, null);

    /// <summary>The container that follows the gesture becomes its owner, once that is no tap any more.</summary>
    private static void TakeOver(Control taker, Vector2 pos, float moveDistance)
    {
        // What it was told may have closed it.
        if (!taker.IsRunning || CurrentControl is not { } owner || owner == taker || moveDistance < owner.ClickLimit)
            return;
        CurrentControl = null;
        owner.OnEnd();
        if (!taker.IsRunning)
            return;
        CurrentControl = taker;
        taker.OnBegin(pos);
        SetFocus(taker);
    }

    /// <summary>The innermost control at a place; of several the one in front, then the one that came first.</summary>
    private static Control? FindTouched(Vector2 pos)
    {
        OpenGates(pos);
        _candidates.Clear();
        foreach (var control in _controls)
            if (control.MouseControl && control.IsRunning && control.FinalAlpha >= LeastAlpha && IsOpen(control.SceneObject.Layer) && control.HitTest(pos))
                _candidates.Add(control);

        Control? front = null;
        var frontZ = 0f;
        foreach (var control in _candidates)
        {
            var z = control.SceneObject.Position.Z;
            if ((front == null || z < frontZ) && !HoldsAnother(control))
                (front, frontZ) = (control, z);
        }

        _candidates.Clear();
        return front;
    }

    private static bool HoldsAnother(Control control)
    {
        foreach (var other in _candidates)
            if (other != control && IsWithin(other.SceneObject, control.SceneObject))
                return true;
        return false;
    }

    /// <summary>What a panel clips can only be touched inside that panel, or inside another one of the same layer.</summary>
    private static void OpenGates(Vector2 pos)
    {
        _gates.Clear();
        foreach (var panel in _panels)
        {
            var layer = Layer.Named(panel.LayerName);
            var isOpen = panel.IsRunning && panel.HitTest(pos);
            var index = _gates.Count - 1;
            while (index >= 0 && _gates[index].Layer != layer)
                index--;
            if (index < 0)
                _gates.Add((layer, isOpen));
            else if (isOpen)
                _gates[index] = (layer, true);
        }
    }

    private static bool IsOpen(Layer layer)
    {
        foreach (var gate in _gates)
            if (gate.Layer == layer)
                return gate.IsOpen;
        return true;
    }
}
