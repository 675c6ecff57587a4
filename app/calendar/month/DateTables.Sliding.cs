using System.Numerics;

namespace Ostrel.NoctovaPro;

// From one month to the next. Positions grow to the later months.
public partial class DateTables
{
    // For a whole month; a shorter way takes less.
    private const float SlideSeconds = 0.2f;
    private const float NeededShare = 1 / 6f;

    private State _currentState;
    private float _animationOffset;
    private float _slideAnimation;
    private float _distanceToSlide;
    private float _scrollPosition;
    private float _slideStartPosition;
    private int _index;
    private bool _swapTables;

    public override bool HasHorizontalRespond => true;

    public override void OnMove(Vector2 pos, Vector2 deltaPos) => Pull(deltaPos, State.DRAG);

    /// <summary>The last way of a finger that rested says nothing.</summary>
    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        if (deltaPos.X != 0)
            Pull(deltaPos, State.SWIPE);
    }

    public override void OnEnd()
    {
        if (_currentState != State.SLIDE && _scrollPosition != 0)
            StartSlideAnimation();
    }

    private void NextPrevClick(Button who)
    {
        Pull(new(who == Next ? -1 : 1, 0), State.SWIPE);
        OnEnd();
    }

    private void Pull(Vector2 way, State state)
    {
        if (_currentState == State.SLIDE || Math.Abs(way.X) <= Math.Abs(way.Y))
            return;
        var half = Size(true).X / 2;
        _currentState = state;
        _slideStartPosition = _scrollPosition = Math.Clamp(_scrollPosition - (way.X / PixelScale), -half, half);
    }

    private void StartSlideAnimation()
    {
        AnimationStart?.Invoke(true, 0);
        var (center, needed) = (Center!, _currentState == State.SWIPE ? 0 : Size(true).X * NeededShare);
        _tables.ForEach(table => table.AlphaAnim = 0);
        var way = _scrollPosition < -needed ? -1 : _scrollPosition > needed ? 1 : 0;
        var (shown, last) = ((center.Year, center.Month), DateOf(way < 0 ? _minDate : _maxDate));
        if (way * shown.CompareTo((last.Year, last.Month)) >= 0)
            way = 0;
        (_swapTables, _index) = (way != 0, -way);
        if (way != 0)
        {
            center.AlphaAnim = -1;
            Table(way)?.AlphaAnim = 1;
        }

        (_slideAnimation, _currentState) = (0, State.SLIDE);
        _slideStartPosition = _scrollPosition;
        _distanceToSlide = (way * _animationOffset) - _scrollPosition;
    }

    private void Slide()
    {
        _slideAnimation = Math.Min(1, _slideAnimation + (Clock.Delta / (SlideSeconds * Math.Abs(_distanceToSlide / _animationOffset))));
        var share = AnimatedFloat.ProgressCurveValue(_slideAnimation, Curve.NonLinear);
        _scrollPosition = _slideStartPosition + (share * _distanceToSlide);
        foreach (var table in _tables)
            if (table.AlphaAnim != 0)
                table.UpdateShadow((table.AlphaAnim < 0 ? share : 1 - share) * ShadowAlpha);
        if (_swapTables && Math.Abs(_scrollPosition) > _animationOffset / 2)
            Swap(_scrollPosition < 0 ? 1 : -1);
        if (share > 0.5f)
            MiddleAnimationAction?.Invoke();
        if (_slideAnimation < 1)
            return;
        foreach (var table in _tables)
        {
            // Where it has come to is its place from now on.
            table.StartBorder -= WholePixel(_scrollPosition);
            table.IsNeedLayout = true;
        }

        (_distanceToSlide, _scrollPosition, _currentState) = (0, 0, State.NORMAL);
        AnimationFinish?.Invoke(false, _index);
    }

    /// <summary>The month at the far end comes round to the near one.</summary>
    private void Swap(int step)
    {
        _swapTables = false;
        var half = _tables.Count / 2;
        if (half == 0 || Table(step * half) is not { } far || Table(-step * half) is not { } near)
            return;
        var (month, year) = MonthAt(near.Month, near.Year, -step);
        far.SetDates(month, year, true, ShadowAlpha);
        far.StartBorder = near.StartBorder - (step * _animationOffset);
        foreach (var table in _tables)
            if (table != far)
                table.NumTable += step;
        far.NumTable = -step * half;
    }
}
