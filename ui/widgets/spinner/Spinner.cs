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
    private const double actualMovesTimeLimit = 0.3;

    private readonly List<(double Time, float Pixels)> moves = [];
    private int _ignoredFrame = -1;
    private float _wheelRest;
    private double lastSlideTime;
    private double prevSliderSpeed;
    private double prevSliderPos;

    /// <summary>The finger has turned it; position and change.</summary>
    public Action<Spinner, double, double>? OnSlided { get; set; }

    /// <summary>It has turned by itself; position and change.</summary>
    public Action<Spinner, double, double>? OnUpdated { get; set; }

    public Action<Spinner, double, double>? OnStoped { get; set; }
    public Action<Spinner, double, double>? OnContinued { get; set; }

    /// <summary>Covers the drum; made if the template has none.</summary>
    public Button? StopButton { get; set; }

    /// <summary>After writing it call <see cref="SetUV"/>.</summary>
    public double sliderPos { get; set; }

    public double sliderSpeed { get; set; }
    public double minimalPos { get; set; } = double.NegativeInfinity;
    public double maximalPos { get; set; } = double.PositiveInfinity;
    public PhysicsType physicsType { get; set; } = PhysicsType.SLOWDOWN;
    public SliderType sliderType { get; set; }

    /// <summary>Written, whatever the value, the touch that ends in this frame turns nothing more, and the next slide is no fling.</summary>
    public bool IgnoreSlide
    {
        get => lastSlideTime == 0;
        set => (_ignoredFrame, lastSlideTime) = (Clock.Frame, 0);
    }

    /// <summary>
    /// Takes whole notches of the mouse wheel, and arrow keys as such: right and down are negative. Without it they are left to what scrolls around the drum.
    /// </summary>
    public Action<int>? OnNotches { get; set; }

    public override bool IsScrollable => true;

    public override bool OnKey(Key key)
    {
        var (back, on) = sliderType == SliderType.VERTICAL ? (Key.Up, Key.Down) : (Key.Left, Key.Right);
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
        (prevSliderSpeed, prevSliderPos) = (sliderSpeed, sliderPos);
        (sliderSpeed, _slowdown) = (0, null);
        sliderPos = InertionTarget;
        SetUV();
        OnStoped?.Invoke(this, sliderPos, 0);
    }

    /// <summary>Goes on as before the last <see cref="Stop"/>.</summary>
    public void Continue()
    {
        (sliderSpeed, sliderPos, _slowdown) = (prevSliderSpeed, prevSliderPos, null);
        SetUV();
        OnContinued?.Invoke(this, sliderPos, 0);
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
        var pixels = sliderType == SliderType.VERTICAL ? way.Y : -way.X;
        var now = Clock.Game;
        var isIgnored = _ignoredFrame == Clock.Frame;
        var change = isIgnored ? 0 : Pulled(pixels / PixelScale) - sliderPos;
        if (!isIgnored && !isOver)
        {
            sliderPos += change;
            moves.Add((now, pixels));
        }

        _ignoredFrame = -1;
        sliderSpeed = SpeedAfter(change, seconds, now);
        lastSlideTime = now;
        _slowdown = null;
        SetUV();
        OnSlided?.Invoke(this, sliderPos, isOver ? 0 : change);
    }

    /// <summary>Where a pull leads. Beyond a soft border it follows at half the way and less.</summary>
    private double Pulled(double way)
    {
        if (physicsType != PhysicsType.BORDER_SLOWDOWN)
            return MathEx.clamp(sliderPos + way, minimalPos, maximalPos);
        var over = Math.Max(minimalPos - sliderPos, sliderPos - maximalPos);
        if (over <= 0)
            return sliderPos + way;
        var length = sliderType == SliderType.VERTICAL ? Size(true).Y : Size(true).X;
        return sliderPos + (way * (length > 0 ? Math.Max(0, 0.5 - (over / length)) : 0.5));
    }

    private double SpeedAfter(double change, float deltaTime, double now)
    {
        moves.RemoveAll(move => move.Time < now - actualMovesTimeLimit);
        var travel = 0f;
        foreach (var (_, pixels) in moves)
            travel += pixels;
        if (lastSlideTime == 0 || Math.Abs(travel) < ClickLimit)
            return 0;
        if (deltaTime == 0 || change == 0)
            return now - lastSlideTime > RestSeconds ? 0 : sliderSpeed;
        return MathEx.clamp(change / deltaTime, -MaxSpeed, MaxSpeed);
    }
}
