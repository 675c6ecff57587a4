using System.Numerics;

namespace Ostrel;

// How the drum follows the hand and comes to rest.
public partial class TextDrum
{
    private const double ScrollFriction = 2;

    // What is left shrinks by this rate, and its last degrees at an even speed.
    private const double Rate = 4;
    private const double EvenDegrees = 10;
    private const double Arrived = 1e-5;

    // A flick that would end so close to an item goes there, and not on to the next.
    private const double SnapShare = 0.1;

    // Beyond its ends the drum gives way so far.
    private const double Overshoot = 30;

    // Seconds between two flicks, or two strokes of a key, that gather speed. Each flick doubles it; steps of a key that is held grow by one after so many.
    private const double PauseOfFlicks = 1.5, PauseOfKeys = 0.4;
    private const int MostDoublings = 6, StepsOfOne = 12;

    private double _scrollPosition;
    private double _scrollSpeed;
    private double _targetPosition;
    private double _releasePosition;
    private double _releaseTime;
    private bool _isAnimating;
    private bool _zeroSpeedAtBegin;
    private double _wheelRest;

    private int _pushes, _pushedWay;
    private double _pushedAt = double.NegativeInfinity;

    public override bool IsScrollable => true;
    public override bool IsFocusable => true;

    private double Lowest => Step * MinIndex;
    private double Highest => Step * MaxIndex;

    /// <summary>Where the present speed leads, as a whole item.</summary>
    private double TargetPos
    {
        get
        {
            var end = (_scrollPosition + (_scrollSpeed / ScrollFriction)) / Step;
            var nearest = Math.Floor(end + 0.5);
            if (_scrollSpeed != 0 && Math.Abs(end - nearest) > SnapShare)
                nearest = _scrollSpeed < 0 ? Math.Floor(end) : Math.Ceiling(end);
            return nearest * Step;
        }
    }

    public override void OnBegin(Vector2 pos)
    {
        (IsMoving, IsUsers, _zeroSpeedAtBegin) = (true, true, _scrollSpeed == 0);
        StopScrolling();
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        IsMoving = true;
        var turn = Degrees(deltaPos.Y);
        var beyond = Math.Max(Lowest - _scrollPosition, _scrollPosition - Highest);
        if (beyond > 0)
            turn *= Math.Max(0, 0.5 - (beyond / Overshoot));
        Halt(_scrollPosition + turn);
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        var turn = Degrees(deltaPos.Y);
        if (deltaTime != 0 && turn != 0)
            _scrollSpeed = turn / deltaTime * (1 << Math.Min(Push(Math.Sign(turn), PauseOfFlicks), MostDoublings));
        StartAnimation(TargetPos);
    }

    public override void OnEnd()
    {
        IsMoving = false;
        if (_scrollSpeed == 0)
            StartAnimation(TargetPos);
    }

    /// <summary>Brings the item that was tapped to the middle.</summary>
    public override void OnClick(Vector2 pos)
    {
        if (!_zeroSpeedAtBegin)
            return;
        var height = (FromScreen(pos).Y - PixelPosition.Y) / (DrumRadius * PixelScale);
        var angle = double.RadiansToDegrees(Math.Asin(Math.Clamp(height, -1, 1)));
        StartAnimation(Step * Math.Floor(((_scrollPosition - angle) / Step) + 0.5));
    }

    /// <summary>One notch, one item, however quickly they come; down leads on.</summary>
    public override void OnWheel(float wheel)
    {
        if (_wheelRest * wheel < 0)
            _wheelRest = 0;
        _wheelRest += wheel;
        var notches = Math.Truncate(_wheelRest + (Math.Sign(wheel) * 1e-4));
        if (notches == 0)
            return;
        _wheelRest -= notches;
        TurnBy(-(int)notches);
    }

    public override bool OnKey(Key key)
    {
        var step = key switch { Key.Up => -1, Key.Down => 1, _ => 0 };
        if (step != 0)
            TurnBy(step * (1 + (Push(step, PauseOfKeys) / StepsOfOne)));
        return step != 0;
    }

    protected override void OnUpdate()
    {
        if (_isAnimating)
            Animate();
    }

    private void TurnBy(int items)
    {
        var from = _isAnimating ? (int)Math.Round(_targetPosition / Step) : CurrentIndex;
        ScrollToIndex(from + items);
        IsUsers = true;
    }

    /// <summary>How many pushes went before this one; none where the way is short.</summary>
    private int Push(int way, double pause)
    {
        _pushes = GathersSpeed && way == _pushedWay && Clock.Game - _pushedAt < pause ? _pushes + 1 : 0;
        (_pushedWay, _pushedAt) = (way, Clock.Game);
        return _pushes;
    }

    private void Animate()
    {
        var (way, time) = (_targetPosition - _releasePosition, Clock.Game - _releaseTime);
        if (way != 0)
        {
            var even = Math.Log(Math.Abs(way) / EvenDegrees) / Rate;
            var left = time <= even ? Math.Exp(-Rate * time) : Math.Exp(-Rate * even) * (1 - (Rate * (time - even)));
            if (left > Arrived)
            {
                _scrollPosition = _targetPosition - (way * left);
                return;
            }
        }

        Halt(_targetPosition);
        if (IsMoving)
            return;
        var before = _cachedIndex;
        _cachedIndex = CurrentIndex;
        OnIndexChanged?.Invoke(_cachedIndex, before);
    }

    private void StartAnimation(double target)
    {
        _targetPosition = Math.Max(Lowest, Math.Min(Highest, target));
        _scrollSpeed = (_targetPosition - _scrollPosition) * ScrollFriction;
        (_releasePosition, _releaseTime, _isAnimating) = (_scrollPosition, Clock.Game, true);
    }

    private void Halt(double at)
    {
        _scrollPosition = at;
        _targetPosition = at;
        _releasePosition = at;
        _scrollSpeed = 0;
        _isAnimating = false;
    }

    // Up is on.
    private double Degrees(float pixels) => pixels / PixelScale * 180 / (Math.PI * DrumRadius);
}
