using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Places are those of the current page, in points to the right of where it rests.
public sealed partial class CalendarGridControl
{
    // A page covers half of what is left in each of so many steps a second.
    private const float StepsPerSecond = 60, ShareLeft = 0.5f, Arrived = 0.1f;

    // This share of its width is enough to turn it.
    private const float MoveShare = 1 / 6f;

    private float _width;
    private float _place;
    private float _start;
    private float _target;
    private int _spareSide;
    private bool _isTouched;
    private bool _isTargeted;
    private bool _isMoving;
    private bool _isMiddleDue;

    /// <summary>A page moves by itself.</summary>
    public bool IsAnim => _isMoving || _isTargeted;

    public override bool HasHorizontalRespond => true;

    /// <summary>To the month before with -1, to the one after with 1. While a page moves nothing happens.</summary>
    public void MoveToTarget(int index) => MoveToTarget(Current.SkyParams.AddMonths(index), index);

    /// <param name="skyParams">Whichever month: it is always one page away.</param>
    public void MoveToTarget(SkyParams skyParams, int index)
    {
        if (index == 0 || IsAnim || (index > 0 ? IsRightEdge : IsLeftEdge))
            return;
        ShowSpare(skyParams, index);
        _target = -index * _width;
        _start = _place;
        _isTargeted = true;
        _isTouched = false;
        _isMiddleDue = true;
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        if (IsAnim)
            return;
        _isTouched = true;
        var place = Math.Clamp(_place + (deltaPos.X / PixelScale), IsRightEdge ? 0 : -_width, IsLeftEdge ? 0 : _width);
        var side = -Math.Sign(place);
        if (side != 0 && (side != _spareSide || !Spare.IsReady))
            ShowSpare(Current.SkyParams.AddMonths(side), side);
        _place = place;
    }

    public override void OnEnd()
    {
        if (!_isTouched)
            return;
        (_isTouched, _isMiddleDue, _start) = (false, true, _place);
        _target = Math.Abs(_place) > MoveShare * _width ? Math.Sign(_place) * _width : 0;
        _isTargeted = _place != 0;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var side = (_width - Current.DesignSize.X) / 2;
        Current.BorderMin = new(WholePixel(side + _place), 0);
        Spare.BorderMin = new(WholePixel(side + _place + (_spareSide * _width)), 0);
    }

    protected override void OnUpdate()
    {
        // A trembling hand moves the page a little before its tap, which ends with the day that was tapped.
        if (_isTouched && MouseManager.CurrentControl == null)
            OnEnd();
        if (_isTargeted)
            Move();
        if (IsAnim || _isTouched)
            return;
        if (_needUpdateGrid)
        {
            _needUpdateGrid = false;
            Current.UpdateCells(updateContent: true);
        }
        else if (_prepared < CalendarGrid.Places)
        {
            Prepare();
        }
    }

    /// <summary>Makes the spare page's cells, one in a frame, out of view: else the first page to turn would halt.</summary>
    private void Prepare()
    {
        _spareSide = 1;
        Spare.SetActive(true);

        Spare.Prepare(Current.SkyParams.AddMonths(1), _prepared++);
        if (_prepared == CalendarGrid.Places)
            Spare.SetActive(false);
    }

    private void Move()
    {
        if (!_isMoving)
        {
            _isMoving = true;
            StartEndAnimation?.Invoke(true);
        }

        _place = _target + ((_place - _target) * MathF.Pow(ShareLeft, Clock.Delta * StepsPerSecond));
        if (_target != 0)
            FadeMonth(Math.Abs(_target - _start) is > 0 and var way ? Math.Abs(_place - _start) / way : 1);
        if (Math.Abs(_place - _target) < Arrived)
            Arrive();
    }

    private void FadeMonth(float progress)
    {
        Animation?.Invoke(Math.Abs(1 - (2 * progress)));
        if (progress <= 0.5f || !_isMiddleDue)
            return;
        _isMiddleDue = false;
        AnimationInMiddle?.Invoke(Spare.SkyParams);
    }

    private void Arrive()
    {
        var isTurned = _target != 0;
        if (isTurned)
            (Current, Spare) = (Spare, Current);
        StopPaging();
        if (isTurned)
        {
            _month = Index(Current.SkyParams);
            (Current.ShowsAtOnce, _needUpdateGrid) = (false, false);
            Current.UpdateCells(updateContent: true);
            Animation?.Invoke(1);
        }

        StartEndAnimation?.Invoke(false);
    }

    private void StopPaging()
    {
        _place = 0;
        _target = 0;
        _spareSide = 0;
        _isTouched = false;
        _isTargeted = false;
        _isMoving = false;
        _isMiddleDue = false;
        Spare.Reset();
        Spare.SetActive(false);
        Current.SetActive(true);
    }

    private void ShowSpare(SkyParams month, int side)
    {
        _spareSide = side;
        Spare.SetActive(true);
        Spare.UpdateParams(month, updateContent: false);
    }
}
