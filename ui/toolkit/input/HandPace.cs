using System.Numerics;

namespace Ostrel;

/// <summary>How fast a hand moves. In a quick move some frames bring nothing new, so one that is silent for a frame or two hasn't stopped.</summary>
public struct HandPace
{
    private const int RestFrames = 3;

    private Vector2 _step;
    private int _frame;

    /// <summary>The hand has come down.</summary>
    public void Begin() => _step = Vector2.Zero;

    /// <param name="step">Its way since the last frame, in pixels.</param>
    public void Move(Vector2 step)
    {
        if (step != Vector2.Zero)
            (_step, _frame) = (step, Clock.Frame);
    }

    /// <summary>The way in a frame at the present pace, in pixels.</summary>
    public readonly Vector2 Step => Clock.Frame - _frame <= RestFrames ? _step : Vector2.Zero;

    /// <summary>The same, when the last frame brought news itself.</summary>
    public readonly Vector2 Or(Vector2 lastStep) => lastStep != Vector2.Zero ? lastStep : Step;
}
