using System.Numerics;

namespace Ostrel;

// Reads a frame's input and finds out which gesture begins, goes on or ends.
public static partial class MouseManager
{
    /// <summary>Once a frame, before layout.</summary>
    public static void Update()
    {
        if (!_active || !InputManager.Prepare())
            return;
        MakeUpForHeld();
        Place = Pointer;
        var input = InputManager;
        if (input.EditTextString is { } typed && FocusControl is IEditText field)
            field.Text = typed;

        var touchCount = input.TouchCount;
        var (isFirstHeld, isSecondHeld) = (input.GetMouseButton(0), input.GetMouseButton(1));
        if (touchCount == 0 && !isFirstHeld && !isSecondHeld && !input.AnyKeyDown && !input.AnyKey && UpdateAxes())
            return;

        if (!isFirstHeld && !isSecondHeld)
        {
            MouseEnd(touchCount);
            if (Input.Wheel != 0)
                TurnWheel(Pointer, Input.Wheel);
        }
        else if (touchCount < 2)
        {
            UpdatePointer(Pointer, isFirstHeld);
        }
        else if (touchCount == 2)
        {
            UpdateFingers(input.GetTouch(0), input.GetTouch(1));
        }
    }

    /// <summary>The gesture's last frame: a tap if it was one, the way of that frame as a fling, and the end.</summary>
    public static void MouseEnd(int touchCount)
    {
        // Forgotten first: what a control throws at its tap must not come again in the next frame.
        var (places, touches) = (_placeCount, _previousTouchCount);
        (_placeCount, _previousTouchCount, _hasFingers) = (0, 0, false);
        try
        {
            if (touchCount > 1 || places == 0)
                return;
            if (_isClickEnabled && touches == 1)
            {
                // Also a way that lies between two frames.
                var distance = Math.Max(Math.Max(places == 2 ? Travel() : 0, _maxMoveDistance), Vector2.Distance(_beginPlace, Pointer));
                if (_isBeginHeld)
                    _heldTap = (_beginPlace, Pointer, distance);
                else
                    OnClick(_beginPlace, distance);
            }
            if (places == 2)
                OnSlide(_latestPlace, _latestPlace - _previousPlace, Clock.Delta);
        }
        finally
        {
            _isBeginHeld = false;
            OnEnd();
        }
    }

    private static void MakeUpForHeld()
    {
        if ((!_isBeginHeld && _heldTap == null) || MustWait?.Invoke() == true)
            return;
        if (_heldTap is { } tap)
        {
            (_heldTap, Place) = (null, tap.End);
            try
            {
                Touch(tap.Place);
                OnClick(tap.Place, tap.Distance);
            }
            finally
            {
                OnEnd();
            }
        }

        if (!_isBeginHeld)
            return;
        _isBeginHeld = false;
        Touch(_beginPlace);
    }

    private static Vector2 Pointer => new(InputManager.MousePosition.X, InputManager.MousePosition.Y);

    // The larger of the whole way and the last step.
    private static float Travel() => MathF.Max((_beginPlace - _latestPlace).Length(), (_previousPlace - _latestPlace).Length());

    /// <summary>A game stick drags from the lower left corner of the screen. True when the frame belongs to it.</summary>
    private static bool UpdateAxes()
    {
        var direction = new Vector2(InputManager.GetAxisRaw("Horizontal"), InputManager.GetAxisRaw("Vertical"));
        var wasPulled = _previousDirection != Vector2.Zero;
        if (direction.LengthSquared() < Nothing)
        {
            if (!wasPulled)
                return false;
            _previousDirection = Vector2.Zero;
            MouseEnd(0);
            return true;
        }

        if (!wasPulled)
        {
            OnBegin(Vector2.Zero);
            _previousDirection = direction;
        }

        var delta = AxisPixels * direction;
        OnMove(Vector2.Zero, delta, Math.Max(_maxMoveDistance, delta.Length()));
        return true;
    }

    private static void UpdatePointer(Vector2 place, bool isFirstHeld)
    {
        _hasFingers = false;
        (_previousPlace, _latestPlace) = (_latestPlace, place);
        if (_placeCount == 0)
        {
            _placeCount = 1;

            // One of two fingers has left: what they did goes on.
            if (_previousTouchCount != 0)
                return;
            OnBegin(place);
            (_previousTouchCount, _isClickEnabled) = (1, true);
            return;
        }

        _placeCount = 2;
        var step = _latestPlace - _previousPlace;
        if (step.LengthSquared() < Nothing)
            return;
        if (isFirstHeld)
        {
            var distance = Travel();
            _maxMoveDistance = Math.Max(_maxMoveDistance, distance);
            OnMove(place, step, distance);
        }
        else
        {
            OnMoveRight(place, step);
        }

        _previousTouchCount = 1;
    }

    private static void UpdateFingers(in Touch first, in Touch second)
    {
        _placeCount = 0;
        _isClickEnabled = false;
        var hadFingers = _hasFingers;
        (_fingersBefore[0], _fingersBefore[1]) = (_fingers[0], _fingers[1]);
        (_fingers[0], _fingers[1]) = (first.Position, second.Position);
        _hasFingers = true;
        if (!hadFingers && _previousTouchCount == 0)
            OnBegin((_fingers[0] + _fingers[1]) / 2);

        (_fingerDeltas[0], _fingerDeltas[1]) = hadFingers ? (_fingers[0] - _fingersBefore[0], _fingers[1] - _fingersBefore[1]) : (first.Delta, second.Delta);
        if (_fingerDeltas[0] != Vector2.Zero || _fingerDeltas[1] != Vector2.Zero)
        {
            if (first.Phase == TouchPhase.Moved || second.Phase == TouchPhase.Moved)
                OnMove2(_fingers, _fingerDeltas);
            var seconds = Math.Max(first.Time, second.Time);
            if (seconds > 0 && (first.Phase == TouchPhase.Ended || second.Phase == TouchPhase.Ended))
            {
                (_fingerDeltas[0], _fingerDeltas[1]) = (_fingerDeltas[0] / seconds, _fingerDeltas[1] / seconds);
                OnSlide2(_fingers, _fingerDeltas);
            }
        }

        _previousTouchCount = 2;
    }

    /// <summary>The wheel finds what lies under the pointer and leaves no trace: no gesture begins or ends by it, and who types goes on typing.</summary>
    private static void TurnWheel(Vector2 place, float wheel)
    {
        HitTest(place);
        ScrolledControl?.OnWheel(wheel);
        Forget();
    }
}
