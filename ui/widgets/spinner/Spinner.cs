using System.Numerics;

namespace Ostrel;

/// <summary>A drum that the user spins. It goes on by itself when it is let go, and a touch stops it.</summary>
/// <remarks>Positions are points of finger travel, up or to the left; speeds are positions a second.</remarks>
public partial class Spinner : SpriteBase
{
    private const float StopSensitivity = 5;

    // So long after the last movement the finger has come to rest.
    private const double RestSeconds = 0.1;

    // Slides count so long for the question whether this was a fling.
    private const double ActualMovesTimeLimit = 0.3;

    private readonly List<(double Time, float Pixels)> _moves = [];
    private int _ignoredFrame = -1;
    private float _wheelRest;
    private double _lastSlideTime;
    private double _prevSliderSpeed;
    private double _prevSliderPos;

    /// <summary>The finger has turned it; position and change.</summary>
    public Action<Spinner, double, double>? OnSlided { get; set; }

    /// <summary>It has turned by itself; position and change.</summary>
    public Action<Spinner, double, double>? OnUpdated { get; set; }

    public Action<Spinner, double, double>? OnStoped { get; set; }
    public Action<Spinner, double, double>? OnContinued { get; set; }

    /// <summary>Covers the drum; made if the template has none.</summary>
    public Button? StopButton { get; set; }

    /// <summary>After writing it call <see cref="SetUV"/>.</summary>
    public double SliderPos { get; set; }

    public double SliderSpeed { get; set; }
    public double MinimalPos { get; set; } = double.NegativeInfinity;
    public double MaximalPos { get; set; } = double.PositiveInfinity;
    public PhysicsType Physics { get; set; } = PhysicsType.SLOWDOWN;
    public SliderType Direction { get; set; }

    /// <summary>Written, whatever the value, the touch that ends in this frame turns nothing more, and the next slide is no fling.</summary>
    public bool IgnoreSlide
    {
        get => _lastSlideTime == 0;
        set => (_ignoredFrame, _lastSlideTime) = (Clock.Frame, 0);
    }

    /// <summary>
    /// Takes whole notches of the mouse wheel, and arrow keys as such: right and down are negative. Without it they are left to what scrolls around the drum.
    /// </summary>
    public Action<int>? OnNotches { get; set; }

    public override bool IsScrollable => true;

    public override bool OnKey(Key key)
    {
        var (back, on) = Direction == SliderType.VERTICAL ? (Key.Up, Key.Down) : (Key.Left, Key.Right);
        if (OnNotches == null || (key != back && key != on))
            return false;
        OnNotches(key == on ? -1 : 1);
        return true;
    }

    public override void OnWheel(float wheel)
    {
        if (OnNotches == null)
        {
            base.OnWheel(wheel);
            return;
        }

        // Touchpads send small parts of one.
        _wheelRest += wheel;
        var notches = (int)MathF.Round(_wheelRest, MidpointRounding.ToZero);
        _wheelRest -= notches;
        if (notches != 0)
            OnNotches(notches);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos) => Turn(deltaPos, Clock.Delta, isOver: false);

    /// <summary>The finger leaves. It has turned the drum by this last step already, which now only tells the speed.</summary>
    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime) => Turn(deltaPos, deltaTime, isOver: true);

    /// <summary>Stops where it is, or at the position of the grid there.</summary>
    public void Stop()
    {
        (_prevSliderSpeed, _prevSliderPos) = (SliderSpeed, SliderPos);
        (SliderSpeed, _slowdown) = (0, null);
        SliderPos = InertionTarget;
        SetUV();
        OnStoped?.Invoke(this, SliderPos, 0);
    }

    /// <summary>Goes on as before the last <see cref="Stop"/>.</summary>
    public void Continue()
    {
        (SliderSpeed, SliderPos, _slowdown) = (_prevSliderSpeed, _prevSliderPos, null);
        SetUV();
        OnContinued?.Invoke(this, SliderPos, 0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        MouseControl = true;
        StopButton ??= new SceneObject("StopSpinnerButton", SceneObject) { LocalPosition = new(0, 0, -0.1f) }.Add<Button>(button =>
            (button.Anchor, button.MouseControl) = ([AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE], true));
        (MoveSensitivity, StopButton.MoveSensitivity, StopButton.IsForPointer) = (StopSensitivity, StopSensitivity, true);
        StopButton.OnButtonDown = _ => Stop();
        StopButton.OnButtonClick = _ =>
        {
            Stop();
            IgnoreSlide = true;
        };
    }

    private void Turn(Vector2 way, float seconds, bool isOver)
    {
        var pixels = Direction == SliderType.VERTICAL ? way.Y : -way.X;
        var now = Clock.Game;
        var isIgnored = _ignoredFrame == Clock.Frame;
        var change = isIgnored ? 0 : Pulled(pixels / PixelScale) - SliderPos;
        if (!isIgnored && !isOver)
        {
            SliderPos += change;
            _moves.Add((now, pixels));
        }

        _ignoredFrame = -1;
        SliderSpeed = SpeedAfter(change, seconds, now);
        _lastSlideTime = now;
        _slowdown = null;
        SetUV();
        OnSlided?.Invoke(this, SliderPos, isOver ? 0 : change);
    }

    /// <summary>Where a pull leads. Beyond a soft border it follows at half the way and less.</summary>
    private double Pulled(double way)
    {
        if (Physics != PhysicsType.BORDER_SLOWDOWN)
            return MathEx.Clamp(SliderPos + way, MinimalPos, MaximalPos);
        var over = Math.Max(MinimalPos - SliderPos, SliderPos - MaximalPos);
        if (over <= 0)
            return SliderPos + way;
        var length = Direction == SliderType.VERTICAL ? Size(true).Y : Size(true).X;
        return SliderPos + (way * (length > 0 ? Math.Max(0, 0.5 - (over / length)) : 0.5));
    }

    private double SpeedAfter(double change, float deltaTime, double now)
    {
        _moves.RemoveAll(move => move.Time < now - ActualMovesTimeLimit);
        var travel = 0f;
        foreach (var (_, pixels) in _moves)
            travel += pixels;
        if (_lastSlideTime == 0 || Math.Abs(travel) < ClickLimit)
            return 0;
        if (deltaTime == 0 || change == 0)
            return now - _lastSlideTime > RestSeconds ? 0 : SliderSpeed;
        return MathEx.Clamp(change / deltaTime, -MaxSpeed, MaxSpeed);
    }
}
