/*
 * Keeps the state of each finger between frames, built from the touch entries of InputFrame.
 * BeginFrame has to run before a frame's entries go through Apply: it drops the fingers that ended
 * and resets the others. An entry that Apply refuses must be offered again after the next
 * BeginFrame. What a lifted finger leaves in _lastTap lets Begin count quick taps.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>The fingers on the screen, from frame to frame.</summary>
internal sealed class TouchList
{
    // A second tap counts when it comes this soon, and this near.
    private const double TapSeconds = 0.3;
    private const float TapPixels = 40;

    private readonly List<Touch> _touches = [];
    private (Vector2 At, double Time, int Taps) _lastTap;

    public IReadOnlyList<Touch> Touches => _touches;

    public bool AnyDown
    {
        get
        {
            foreach (var touch in _touches)
            {
                if (touch.IsDown)
                    return true;
            }

            return false;
        }
    }

    /// <summary>Middle of all touches, also of those that just ended; none without a touch.</summary>
    public Vector2? Mean
    {
        get
        {
            if (_touches.Count == 0)
                return null;
            var sum = Vector2.Zero;
            foreach (var touch in _touches)
                sum += touch.Position;
            return sum / _touches.Count;
        }
    }

    public void Clear()
    {
        _touches.Clear();
        _lastTap = default;
    }

    public void BeginFrame()
    {
        // Backwards, so that RemoveAt doesn't shift entries still to be visited.
        for (var i = _touches.Count - 1; i >= 0; i--)
        {
            if (_touches[i].IsDown)
                _touches[i] = _touches[i] with { Phase = TouchPhase.Stationary, Delta = default, Time = Clock.Delta };
            else
                _touches.RemoveAt(i);
        }
    }

    /// <summary>False when it has to wait: a finger's beginning and its end each have a frame of their own.</summary>
    public bool Apply(in InputFrame.Entry entry)
    {
        var finger = entry.Code;
        var index = _touches.FindIndex(t => t.Id == finger);
        // A lift or cancel of an unknown finger counts as done, so that it isn't offered again for
        // ever.
        if (index < 0)
        {
            if (entry.Kind == InputFrame.Kind.Touch)
                Begin(entry);
            return true;
        }

        var touch = _touches[index];
        // The number is still taken by the ended finger until BeginFrame removes it.
        if (!touch.IsDown)
            return false;
        if (entry.Kind == InputFrame.Kind.Touch)
        {
            // Began outlasts moves in the same frame, or nobody would see the beginning.
            var phase = touch.Phase == TouchPhase.Began ? TouchPhase.Began : TouchPhase.Moved;
            // Several moves in a frame add up: from x = 100 to 103 and then 107, Delta.X becomes
            // 3, then 7.
            _touches[index] = touch with
            {
                Position = entry.At,
                Delta = touch.Delta + entry.At - touch.Position,
                Pressure = entry.Amount,
                Radius = entry.Radius,
                Phase = phase,
            };
            return true;
        }

        // Down and up within one frame: the lift waits, BeginFrame turns Began into Stationary,
        // and only then does it end.
        if (touch.Phase == TouchPhase.Began)
            return false;
        _touches[index] = touch with { Phase = entry.Kind == InputFrame.Kind.Lift ? TouchPhase.Ended : TouchPhase.Canceled };
        _lastTap = (touch.Position, Clock.Real, touch.Taps);
        return true;
    }

    private void Begin(in InputFrame.Entry entry)
    {
        // Taps is 0 when no tap is remembered. After a first tap that ended at 10.0 s, a touch at
        // 10.2 s and 30 pixels away gets Taps 2; at 10.4 s it starts again with 1.
        var isNext = _lastTap.Taps > 0 && Clock.Real - _lastTap.Time <= TapSeconds && Vector2.Distance(_lastTap.At, entry.At) <= TapPixels;
        _touches.Add(new(entry.Code, entry.At, default, Clock.Delta, isNext ? _lastTap.Taps + 1 : 1, entry.Amount, entry.Radius, TouchPhase.Began));
    }
}
