/*
 * Runs the looped animation of a two-sided sign: it grows in, waits, makes half a turn, waits
 * again, and so on. UpdateAnimation drives it by advancing three timers by the frame time; the
 * timers start one another through the OnFinish links made in OnCreate. _isAnimating guards each
 * start, so nothing begins until UpdateAnimation finds the object active, and Reset brings back
 * the front side once it is inactive.
 */
using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>
/// The small sign beside the name of the chosen object. It grows in, rests,
/// and turns between an "i" and the kind of the object for as long as it is shown.
/// </summary>
public sealed class SkyObjectCaptionIcon : Control
{
    private readonly AnimatedFloat _appearance = new();
    private readonly AnimatedFloat _wait = new();
    private readonly AnimatedFloat _flip = new();

    private ISkySettings? _skySettings;
    private float _lastAngle;
    private float _animationScale = 1;
    private bool _isAnimating;
    private bool _isFlipped = true;

    public Sprite FrontSide { get; set; } = null!;
    public Control BackSide { get; set; } = null!;
    public Sprite BackSideCircle { get; set; } = null!;
    public Sprite BackSideObject { get; set; } = null!;

    /// <summary>Points.</summary>
    public float HitRadius { get; set; } = 10;

    /// <summary>Seconds, like the two that follow.</summary>
    public float AppearanceTime { get; set; } = 0.66f;
    public float WaitTime { get; set; } = 1.5f;
    public float FlipTime { get; set; } = 0.66f;

    /// <summary>The share by which the name grows meanwhile, which the icon doesn't follow.</summary>
    public float IncreasingCoef { get; set; }

    public void UpdateAnimation()
    {
        if (!SceneObject.Active)
        {
            Reset();
            return;
        }
        if (!_isAnimating)
        {
            // Set before the call, which does nothing while the flag is false.
            _isAnimating = true;
            StartAppearanceAnimation();
        }

        // Divides out the growth of the name: with Alpha 1 and IncreasingCoef 0.5 a finished
        // appearance gives 1 / 1.5, about 0.67. The last scale stays in use after the timer ends.
        if (_appearance.Processing)
            _animationScale = _appearance.Update(Clock.Delta) / ((Alpha * IncreasingCoef) + 1);

        // A picture is taken without it.
        SceneObject.LocalScale = new(_skySettings?.TemporarilyDisableEffects.Value == true ? 0 : _animationScale);
        if (_wait.Processing)
            _wait.Update(Clock.Delta);
        if (!_flip.Processing)
            return;
        _lastAngle = _flip.Update(Clock.Delta);
        // StartFlipAnimation has already switched _isFlipped, so it tells the side on which the
        // turn ends. On the first turn it is false: up to half way false == false shows the front,
        // then false == true shows the back.
        Flip(_isFlipped == _flip.Progress > 0.5f);
        SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(_lastAngle));
    }

    public void StartAppearanceAnimation()
    {
        if (_isAnimating)
            _appearance.StartAnimation(1, 0, Curve.Linear, AppearanceTime);
    }

    public void StartWaitAnimation()
    {
        if (_isAnimating)
            _wait.StartAnimation(1, 0, Curve.Linear, WaitTime);
    }

    public void StartFlipAnimation()
    {
        if (!_isAnimating)
            return;
        _isFlipped = !_isFlipped;
        // Keeps the angle from growing with each turn: 0 goes to 180, 180 to 360, and 360 becomes
        // 0 again before the next.
        _lastAngle %= 360;
        _flip.StartAnimation(_lastAngle + 180, _lastAngle, Curve.Linear, FlipTime);
    }

    public void Flip(bool toFrontSide) => (FrontSide.SceneObject.Active, BackSide.SceneObject.Active) = (toFrontSide, !toFrontSide);
    public void RefreshColor(Color c) => FrontSide.Color = BackSideCircle.Color = BackSideObject.Color = c;
    public void SetBackSide(Sprite? icon) => BackSideObject.CopyUV(icon);

    /// <param name="pos">Pixels from the lower left corner.</param>
    public bool Hit(Vector2 pos) =>
        SceneObject.Active && Vector2.Distance(pos, PixelPosition + (new Vector2(SkyScreen.Width, SkyScreen.Height) / 2)) <= HitRadius * PixelScale;

    protected override void OnCreate()
    {
        base.OnCreate();
        // The appearance and each turn both lead to a wait, and the wait leads to a turn, which
        // closes the loop.
        _appearance.OnFinish = _flip.OnFinish = StartWaitAnimation;
        _wait.OnFinish = StartFlipAnimation;
        _skySettings = ServiceInitializer.Instance<ISkySettings>();
        if (_skySettings != null)
            _skySettings.TemporarilyDisableEffects.ValueChanged += UpdateAnimation;
    }

    protected override void OnDestroy()
    {
        if (_skySettings != null)
            _skySettings.TemporarilyDisableEffects.ValueChanged -= UpdateAnimation;
        base.OnDestroy();
    }

    private void Reset()
    {
        // Lets the rest run once each time the sign is hidden; later calls find the flag cleared.
        if (!_isAnimating)
            return;

        // First, or each end would begin the next phase.
        _isAnimating = false;
        _appearance.StopAnimation();
        _wait.StopAnimation();
        _flip.StopAnimation();
        (_isFlipped, _lastAngle, SceneObject.LocalRotation) = (true, 0, Quaternion.Identity);
        Flip(true);
    }
}
