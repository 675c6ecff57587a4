/*
 * Keeps one gesture open at a time and reports its beginning, movement and end through static
 * events. Update offers a frame to MoveByKeys first and, if that declines, to FollowTwo, FollowOne
 * or MouseEnd by the touches and buttons held. _previousTouchCount tells which pointer gesture is
 * open, and a _previousDirection that isn't zero tells that keys drive one; the two don't overlap.
 * The lists hold the places of the last two frames, from which ways are worked out. Listeners run
 * within Update, so what they throw leaves it.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>Turns fingers, mouse and direction keys into gestures. Whoever wants them calls <see cref="Update"/> once a frame.</summary>
public static class MouseController
{
    /// <summary>
    /// With 160 dots an inch, a click must stray less than 160 / 100 * 20 = 32 pixels.
    /// </summary>
    private const float MoveSensitivity = 20;
    private const float DotsForSensitivity = 100;
    /// <summary>
    /// Pixels for a held direction in one frame, however long that lasts: axes of (1, 1) give (50,
    /// 50), a way of about 70.7.
    /// </summary>
    private const float KeyStep = 50;

    private static readonly List<Vector2> _mousePos = [];
    private static readonly List<(Vector2 First, Vector2 Second)> _mousePos2 = [];
    private static readonly Vector2[] _places = new Vector2[2];
    private static readonly Vector2[] _ways = new Vector2[2];
    private static Vector2 _beginPos;
    private static Vector2 _previousDirection;
    private static float _maxMoveDistance;
    private static bool _clickEnabled = true;

    // 0 idle, 1 one pointer, 2 two fingers.
    private static int _previousTouchCount;

    /// <summary>
    /// Runs when the class is first used. A reset drops the listeners too, so they must subscribe
    /// again; _places and _ways may stay, since FollowTwo fills them before it hands them out.
    /// </summary>
    static MouseController() => Engine.OnReset(static () =>
    {
        _mousePos.Clear();
        _mousePos2.Clear();
        _beginPos = default;
        _previousDirection = default;
        _maxMoveDistance = 0;
        _clickEnabled = true;
        _previousTouchCount = 0;
        LastActivityTime = 0;
        OnBeginEvent = null;
        OnEndEvent = null;
        OnClickEvent = null;
        OnMoveEvent = null;
        OnMoveRightEvent = null;
        (OnMove2Event, OnSlideEvent, OnSlide2Event, OnWheelEvent) = (null, null, null, null);
    });

    public static event Action<Vector2>? OnBeginEvent;
    public static event Action? OnEndEvent;

    /// <summary>Where it began, and how far it strayed.</summary>
    public static event Action<Vector2, float>? OnClickEvent;

    /// <summary>Place, way since the last frame, and the farthest from the beginning.</summary>
    public static event Action<Vector2, Vector2, float>? OnMoveEvent;
    public static event Action<Vector2, Vector2>? OnMoveRightEvent;

    /// <summary>Both arrays are used again.</summary>
    public static event Action<Vector2[], Vector2[]>? OnMove2Event;

    /// <summary>Place, way, and seconds for it.</summary>
    public static event Action<Vector2, Vector2, float>? OnSlideEvent;

    /// <summary>With speeds in pixels a second.</summary>
    public static event Action<Vector2[], Vector2[]>? OnSlide2Event;
    public static event Action<float>? OnWheelEvent;

    /// <summary>Seconds since the start.</summary>
    public static float LastActivityTime { get; private set; }

    /// <summary>Of a single pointer since the gesture began.</summary>
    public static Vector2 Track => InputWrapper.TouchCount == 1 && _mousePos.Count == 2 ? _mousePos[1] - _beginPos : default;

    /// <summary>Pixels that a click may stray.</summary>
    public static float ClickLimit() => Screen.Dpi > 0 ? Screen.Dpi / DotsForSensitivity * MoveSensitivity : MoveSensitivity * Utils.PixelScale(0);

    public static void Update()
    {
        if (InputWrapper.GetAxis("Mouse ScrollWheel") is not 0 and var wheel)
            OnWheelEvent?.Invoke(wheel);
        if (InputWrapper.TouchCount > 0 || InputWrapper.GetMouseButton(0) || InputWrapper.GetMouseButton(1) || InputWrapper.AnyKey)
            LastActivityTime = (float)Clock.Real;
        if (MoveByKeys())
            return;
        // Three or more fingers match no branch: the gesture stays open, with its places, until
        // fewer touch.
        if (InputWrapper.TouchCount == 2)
            FollowTwo();
        else if (InputWrapper.TouchCount == 1 || (InputWrapper.TouchCount == 0 && (InputWrapper.GetMouseButton(0) || InputWrapper.GetMouseButton(1))))
            FollowOne(InputWrapper.TouchCount == 1 ? InputWrapper.GetTouch(0).Position : Input.Pointer);
        else if (InputWrapper.TouchCount == 0)
            MouseEnd();
    }

    private static bool MoveByKeys()
    {
        // An open pointer gesture goes before the keys; otherwise both would move the same one.
        if (_previousTouchCount > 0)
            return false;
        var axes = new Vector2(InputWrapper.GetAxisRaw("Horizontal"), InputWrapper.GetAxisRaw("Vertical"));
        if (axes == default)
        {
            if (_previousDirection == default)
                return false;
            _previousDirection = default;
            OnEndEvent?.Invoke();
            return true;
        }

        if (_previousDirection == default)
            Begin(default);
        _previousDirection = axes;
        var way = axes * KeyStep;
        // _maxMoveDistance stays 0 while keys drive, so the third value is the length of this
        // frame's way, not of the sum.
        OnMoveEvent?.Invoke(default, way, Math.Max(_maxMoveDistance, way.Length()));
        return true;
    }

    private static void FollowOne(Vector2 place)
    {
        _mousePos2.Clear();
        Keep(_mousePos, place);
        // A single place gives no way yet. After two fingers the gesture goes on with the one that
        // remains: no new beginning, and clicks stay off.
        if (_mousePos.Count == 1)
        {
            if (_previousTouchCount == 0)
            {
                Begin(place);
                _clickEnabled = true;
            }
        }
        else if (_mousePos[0] != place)
        {
            var way = place - _mousePos[0];
            if (InputWrapper.GetMouseButton(0))
            {
                // The farthest point counts, not the last: from (100, 100) to (140, 100) and back
                // leaves 40, so with a limit of 32 the release is no click.
                _maxMoveDistance = Math.Max(_maxMoveDistance, Math.Max(Vector2.Distance(_beginPos, place), way.Length()));
                OnMoveEvent?.Invoke(place, way, _maxMoveDistance);
            }
            else
            {
                OnMoveRightEvent?.Invoke(place, way);
            }
        }

        _previousTouchCount = 1;
    }

    private static void FollowTwo()
    {
        // The finger that stays when the other lifts must start with a fresh place, or it would
        // jump by all that happened in between.
        _mousePos.Clear();
        _clickEnabled = false;
        var (first, second) = (InputWrapper.GetTouch(0), InputWrapper.GetTouch(1));
        Keep(_mousePos2, (first.Position, second.Position));
        if (_mousePos2.Count == 1 && _previousTouchCount == 0)
            Begin((first.Position + second.Position) / 2);
        (_places[0], _places[1]) = (first.Position, second.Position);
        (_ways[0], _ways[1]) = _mousePos2.Count == 2
            ? (first.Position - _mousePos2[0].First, second.Position - _mousePos2[0].Second)
            : (first.Delta, second.Delta);
        if (_ways[0] != default || _ways[1] != default)
        {
            if (first.Phase == TouchPhase.Moved || second.Phase == TouchPhase.Moved)
                OnMove2Event?.Invoke(_places, _ways);
            // The speeds replace the ways in the same array, so this must follow OnMove2Event: 8
            // pixels in 0.016 seconds become 500. A frame without length has no speed.
            if ((first.Phase == TouchPhase.Ended || second.Phase == TouchPhase.Ended) && Clock.Delta > 0)
            {
                (_ways[0], _ways[1]) = (_ways[0] / Clock.Delta, _ways[1] / Clock.Delta);
                OnSlide2Event?.Invoke(_places, _ways);
            }
        }

        _previousTouchCount = 2;
    }

    private static void MouseEnd()
    {
        if (_previousTouchCount == 0)
            return;

        // Forgotten first: what a listener throws must not come again in the next frame.
        var touches = _previousTouchCount;
        var (first, last) = _mousePos.Count > 0 ? (_mousePos[0], _mousePos[^1]) : (default, default);
        var places = _mousePos.Count;
        _previousTouchCount = 0;
        _mousePos.Clear();
        _mousePos2.Clear();
        try
        {
            // Two fingers lifted together leave no single places: neither click nor slide, but the
            // finally still tells the end.
            if (places == 0)
                return;

            // The right button's drags don't count into the farthest way, and are no clicks either.
            // Nor is a way that lies between two frames.
            var strayed = Math.Max(_maxMoveDistance, Vector2.Distance(_beginPos, Input.Pointer));
            if (places == 2)
                strayed = Math.Max(strayed, Math.Max(Vector2.Distance(_beginPos, last), Vector2.Distance(first, last)));
            if (_clickEnabled && touches == 1 && strayed < ClickLimit())
                OnClickEvent?.Invoke(_beginPos, strayed);
            // Comes after the click and before the end. A click held for two frames or more raises
            // it as well, even with a way of zero.
            if (places == 2)
                OnSlideEvent?.Invoke(last, last - first, Clock.Delta);
        }
        finally
        {
            OnEndEvent?.Invoke();
        }
    }

    private static void Begin(Vector2 place)
    {
        (_beginPos, _maxMoveDistance) = (place, 0);
        OnBeginEvent?.Invoke(place);
    }

    private static void Keep<T>(List<T> last, T item)
    {
        // [a, b] with c becomes [b, c]: the former frame first, the latest last. A pointer at rest
        // is kept again too, so its way is zero.
        if (last.Count == 2)
            last.RemoveAt(0);
        last.Add(item);
    }
}
