/*
 * Poses a dialog's box, backdrop and contents for a given progress, 0 closed and 1 open. It keeps
 * no clock, so a falling progress runs through the same poses backwards. Alert calls Init with the
 * design size of its box when it is created, then passes on its progress through
 * UpdateAnimationState, which picks Drop or Grow by Style. The last progress is remembered, so a
 * state told before Init is applied again once the size is known.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>
/// Brings a dialog's box in and out: it drops in from above while what lies behind dims,
/// or it grows from a small frame and its contents fade in last.
/// </summary>
public class AlertAnimation : Component, IPanelAnimation
{
    // A growing box begins no smaller than this.
    private const float LeastStartSize = 10;

    // How far the backdrop has come at the second threshold.
    private const float FinishSizeAlphaBackgroundWithShader = 0.0015f;

    private static readonly float[] _animationStatesOrder = [0, 0.001f, 0.1f, 0.3f, 0.6f, 1];

    /// <summary>
    /// Each point holds progress, value and slope; a slope of 0 at the ends makes the movement
    /// start and stop softly.
    /// </summary>
    private readonly SimpleCubicHermiteSpline _scale = new((0, 1.1f, 0), (0.8636364f, 1.06f, -0.236f), (1, 1, 0));
    private readonly SimpleCubicHermiteSpline _position = new((0, -1, 0), (1, 0, 0));
    private readonly SimpleCubicHermiteSpline _backdrop = new((0, 0, 0), (1, 1, 0));

    private Vector2 _startSize = new(LeastStartSize);
    private Vector2 _finishSize;
    private AnimationState _currentAnimationState;
    private float _progress;

    public enum AnimationStyle { Center, Above }

    /// <summary>
    /// The order is bound to the thresholds: state i lasts from threshold i up to, but not
    /// including, threshold i + 1. A new state needs its threshold at the same place.
    /// </summary>
    private enum AnimationState { Hide, BlurFade, BoxWidth, BoxHeigh, TimePickFade, Complete }

    /// <summary>What lies behind the box.</summary>
    public List<Control> Background { get; set; } = [];
    public Control? Box { get; set; }

    /// <summary>Its borders give a growing box its first size.</summary>
    public Sprite9? BoxBackground { get; set; }

    /// <summary>What a growing box shows at last.</summary>
    public List<Control> BoxAlertContent { get; set; } = [];
    public AnimationStyle Style { get; set; } = AnimationStyle.Above;
    public bool IsInitComplete { get; private set; }

    public void Init(Vector2 size)
    {
        _finishSize = size;
        if (Style == AnimationStyle.Center && BoxBackground is { } frame)
            _startSize = new(Math.Max(frame.BorderLeft + frame.BorderRight, LeastStartSize), Math.Max(frame.BorderTop + frame.BorderBottom, LeastStartSize));
        IsInitComplete = true;
        // At 0 the box stays untouched, as Alert reads its design size right after this call.
        if (_progress > 0)
            UpdateAnimationState(_progress);
    }

    public void UpdateAnimationState(float state)
    {
        _progress = state;
        if (!Box.IsAlive())
            return;
        if (Style == AnimationStyle.Center)
            Grow(state);
        else
            Drop(state);
    }

    private void Drop(float progress)
    {
        foreach (var control in Background)
            control.Alpha = _backdrop.Calc(progress);
        // Half the screen plus half the box at its starting scale of 1.1: with 800 points and a
        // box of 200 the way begins at -510 and ends at 0.
        var way = _position.Calc(progress) * ((Screen.Height / Box!.PixelScale) + (1.1f * _finishSize.Y)) / 2;
        (Box.BorderMax, Box.BorderMin) = (Box.BorderMax with { Y = way }, Box.BorderMin with { Y = -way });
        Box.SceneObject.LocalScale = new(new Vector2(_scale.Calc(progress)), 1);
    }

    private void Grow(float progress)
    {
        var t = _animationStatesOrder;
        // Stays when no interval matches, as at exactly 1, since each excludes its upper end.
        _currentAnimationState = AnimationState.Complete;
        for (var i = 0; i + 1 < t.Length; i++)
        {
            if (progress < t[i] || progress >= t[i + 1])
                continue;
            _currentAnimationState = (AnimationState)i;
            break;
        }

        // Width grows first, then height. From 24 to 300 points, progress 0.2 gives a width of
        // 162. While hidden the box has its full size, but an alpha of 0.
        Box!.DesignSize = _currentAnimationState switch
        {
            AnimationState.BlurFade => _startSize,
            AnimationState.BoxWidth => new(Between(_startSize.X, _finishSize.X, t[2], t[3]), _startSize.Y),
            AnimationState.BoxHeigh => new(_finishSize.X, Between(_startSize.Y, _finishSize.Y, t[3], t[4])),
            _ => _finishSize,
        };
        var backdrop = _currentAnimationState switch
        {
            AnimationState.Hide => 0,
            AnimationState.BlurFade => Between(0, FinishSizeAlphaBackgroundWithShader, t[0], t[1]),
            _ => 1,
        };
        Box.Alpha = backdrop;
        foreach (var control in Background)
            control.Alpha = backdrop;
        var content = _currentAnimationState switch { AnimationState.TimePickFade => Between(0, 1, t[4], t[5]), AnimationState.Complete => 1, _ => 0 };
        foreach (var control in BoxAlertContent)
            control.Alpha = content;

        // Isn't clamped: a progress outside start and end continues the line.
        float Between(float from, float to, float start, float end) => from + ((to - from) * (progress - start) / (end - start));
    }
}
