using System.Numerics;

namespace Ostrel;

// Positions count items: the one whose number is the position stands in the first slot.
public partial class CurveRoll
{
    /// <summary>Speed fades at this rate a second, so a speed of v runs out after v / friction items.</summary>
    private const float ScrollFriction = 5;

    // A long frame mustn't let it jump.
    private const float LongestStep = 0.025f;

    // Slower than this, in points a second, it has arrived.
    private const float RestSpeed = 0.5f;

    // A finger that has rested so long before it leaves throws nothing.
    private const double RestSeconds = 0.1;

    private const float NotRolling = -1;

    private float _releasePosition;
    private float _releaseSpeed;
    private float _scrollTime = NotRolling;
    private double _movedAt;
    private float _wheelRest;

    public float ScrollPosition { get; private set; }

    /// <summary>Items a second.</summary>
    public float ScrollSpeed { get; private set; }

    public override bool IsScrollable => true;
    public override bool IsFocusable => true;

    /// <summary>The item on which it would come to rest now.</summary>
    public int TargetPos() => Nearest(ScrollPosition + (ScrollSpeed / ScrollFriction));

    /// <summary>Brings an item to the first slot.</summary>
    public void ScrollToItem(int index, bool animated)
    {
        if (!animated)
            ScrollPosition = index;
        ScrollSpeed = (index - ScrollPosition) * ScrollFriction;
        Release();
    }

    public void StopScrolling() => ScrollToItem(Nearest(ScrollPosition), animated: false);

    public override void OnDisableImplOstrel() => StopScrolling();

    /// <summary>The item under the finger stays there.</summary>
    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        var way = Way(pos, deltaPos);
        ScrollPosition += way;
        if (way != 0 && Clock.Delta != 0)
            (ScrollSpeed, _movedAt) = (way / Clock.Delta, Clock.Game);
        Release();
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        var way = Way(pos, deltaPos);
        if (way != 0 && deltaTime != 0)
            ScrollSpeed = way / deltaTime;
        else if (Clock.Game - _movedAt > RestSeconds)
            ScrollSpeed = 0;
        ScrollToItem(TargetPos(), animated: true);
    }

    /// <summary>A drag that a second finger has ended was no slide, and would leave the items between their slots.</summary>
    public override void OnEnd()
    {
        if (_scrollTime != NotRolling)
            ScrollToItem(TargetPos(), animated: true);
    }

    public override void OnWheel(float wheel)
    {
        // Touchpads send small parts of a notch.
        _wheelRest = _wheelRest * wheel < 0 ? wheel : _wheelRest + wheel;
        var notches = (int)(_wheelRest + (MathF.Sign(wheel) * 1e-4f));
        if (notches == 0)
            return;
        _wheelRest -= notches;
        ScrollToItem(TargetPos() - notches, animated: true);
    }

    public override bool OnKey(Key key)
    {
        var step = key switch { Key.Left or Key.Up => -1, Key.Right or Key.Down => 1, _ => 0 };
        if (step != 0)
            ScrollToItem(TargetPos() + step, animated: true);
        return step != 0;
    }

    protected override void OnUpdate()
    {
        if (_scrollTime == NotRolling || MouseManager.ScrolledControl == this)
            return;
        _scrollTime += Math.Min(Clock.Delta, LongestStep);
        var left = MathF.Exp(-ScrollFriction * _scrollTime);
        ScrollSpeed = _releaseSpeed * left;
        ScrollPosition = _releasePosition + (_releaseSpeed / ScrollFriction * (1 - left));
        var pointsPerItem = Math.Max(1, (PixelSize.X + PixelSize.Y) / PixelScale) / VisibleCount;
        if (MathF.Abs(ScrollSpeed) * pointsPerItem < RestSpeed)
            (ScrollSpeed, ScrollPosition, _scrollTime) = (0, Nearest(_releasePosition + (_releaseSpeed / ScrollFriction)), NotRolling);
    }

    private static int Nearest(float position) => (int)MathF.Floor(position + 0.5f);

    private float Way(Vector2 pos, Vector2 deltaPos) => (NearestProgress(pos - deltaPos) - NearestProgress(pos)) * VisibleCount;

    private void Release() => (_releasePosition, _releaseSpeed, _scrollTime) = (ScrollPosition, ScrollSpeed, 0);
}
