using System.Numerics;

namespace Ostrel.Interface.Gallery;

// How the strip follows the finger and comes to rest. Distances are in points, from the strip's left edge.
public partial class FullscreenPicture
{
    /// <summary>A throw is faster than this, in pixels a second.</summary>
    private const int SwipeSensitivity = 10;

    /// <summary>Past either end the strip follows the finger for a quarter of its way.</summary>
    private const int ViscosityCoef = 4;

    // A slow frame doesn't jump.
    private const float LongestFrame = 0.025f;
    private const float Arrived = 0.1f;

    private float _targetPos;
    private float _wheelRest;
    private bool _isTargeted;
    private bool _isTouched;
    private bool _isHorizontalMove;
    private bool _forceReset;

    /// <summary>Seconds for the width of the strip.</summary>
    public float ScrollSpeedCoef { get; set; } = 0.2f;

    /// <summary>From one picture to the next.</summary>
    public float PictureOffset => CurrentPicture.DesignSize.X + BorderMin.X + BorderMax.X;
    public bool IsLeftEdge => _currentIndex < 1;
    public bool IsRightEdge => _currentIndex >= Count - 1;
    public bool IsShifted => Left != -_targetPos;
    public bool ProcessingAnimation => !_isTouched && IsShifted;

    public override bool IsScrollable => true;
    public override bool HasVerticalRespond => true;
    public override bool HasHorizontalRespond => true;

    private float Left => CurrentPicture.BorderMin.X;

    // Of what counts as the strip's width: in a wide window a slide needn't go farther than in an upright one.
    private float Reach => Device.IsPortrait ? Size(inPoints: true).X : Size(inPoints: true).Y;

    public void MoveToEnd() => MoveToIndex(Count - 1);

    /// <summary>Slides one step, however far the picture is.</summary>
    public void MoveToIndex(int index)
    {
        var isForward = index > _currentIndex;
        if (IsLocked || ProcessingAnimation || index == _currentIndex || index < 0 || index >= Count || (isForward ? IsRightEdge : IsLeftEdge))
            return;
        _currentIndex = _centerIndex = isForward ? index - 1 : index + 1;
        ImagesManager!.InitPicture(isForward ? NextPicture : PreviousPicture, index);
        Leave(isForward ? 1 : -1);
    }

    /// <param name="direction">1 to the next picture, -1 to the one before.</param>
    public void MoveToTarget(int direction)
    {
        if (direction == 0 || IsLocked || (direction > 0 ? IsRightEdge : IsLeftEdge) || ProcessingAnimation)
            return;
        Leave(Math.Sign(direction));
    }

    public override void OnWheel(float wheel)
    {
        // Touchpads send small parts of a notch.
        _wheelRest = _wheelRest * wheel < 0 ? wheel : _wheelRest + wheel;
        if (Math.Abs(_wheelRest) < 0.999f)
            return;
        MoveToTarget(-Math.Sign(_wheelRest));
        _wheelRest = 0;
    }

    public override void OnEnd() => _isTouched = false;

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        if (IsLocked || Count == 0)
            return;
        _isTouched = true;
        if (Math.Abs(deltaPos.X) < Math.Abs(deltaPos.Y))
        {
            _isHorizontalMove = false;
            return;
        }

        var way = deltaPos.X / PixelScale;
        var half = Reach / 2;
        if ((way > 0 && IsLeftEdge && Left >= 0) || (way < 0 && IsRightEdge && Left <= 0))
        {
            if (Math.Abs(Left) >= half)
                return;
            way /= ViscosityCoef;
        }

        (_isHorizontalMove, _forceReset) = (true, false);
        Shift(way);
        ShowNeighbours();
        CalculateCenterIndex();
        if (Math.Abs(Left) <= PictureOffset)
            return;

        // Farther than the neighbour: it becomes the current picture once the finger has left.
        var over = Math.Sign(Left) * PictureOffset;
        PlaceCells(over);
        _forceReset = true;
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        if (IsLocked || deltaTime == 0)
            return;
        var (x, y) = (deltaPos.X, deltaPos.Y);
        if (Math.Abs(x) < Math.Abs(y))
        {
            if (!_isHorizontalMove && y < 0 && !_isTargeted && Math.Abs(y / deltaTime) > SwipeSensitivity)
                VerticalSwipe?.Invoke();
            return;
        }

        if (!_isHorizontalMove || Math.Abs(x / deltaTime) <= SwipeSensitivity || (x > 0 ? IsLeftEdge : IsRightEdge))
            return;

        // A throw back to where the picture came from only brings it back.
        _targetPos = x * Left < 0 ? 0 : -Math.Sign(x) * PictureOffset;
        _isTargeted = IsShifted;
    }

    protected override void OnUpdate()
    {
        var way = Input.Typed(Key.Right) ? 1 : Input.Typed(Key.Left) ? -1 : 0;
        if (way != 0 && FinalAlpha > 0 && MouseManager.FocusControl is not IEditText && this.IsInFront())
            MoveToTarget(way);
    }

    private void Leave(int direction)
    {
        (_isTouched, _targetPos) = (false, PictureOffset * direction);
        (direction > 0 ? NextPicture : PreviousPicture).SetActive(true);
        _isTargeted = IsShifted;
    }

    private void Slide()
    {
        if (!_isTouched && _forceReset)
        {
            _forceReset = false;
            ResetPictures();
            return;
        }

        if (!_isTargeted)
        {
            var half = Reach / 2;
            _targetPos = !IsRightEdge && Left < -half ? PictureOffset : !IsLeftEdge && Left > half ? -PictureOffset : 0;
        }

        if (_isTouched || !IsShifted)
            return;

        // Whoever is on the way can't be caught.
        MouseControl = false;
        var rest = Left + _targetPos;
        var step = -Math.Sign(rest) * Math.Min(Clock.Delta, LongestFrame) * Reach / ScrollSpeedCoef;
        if (Math.Abs(step) > Math.Abs(rest))
        {
            ResetPictures();
            return;
        }

        Shift(step);
        CalculateCenterIndex();
        if (Math.Abs(Left + _targetPos) < Arrived)
            ResetPictures();
    }

    /// <summary>Puts the cells into their places, and makes the picture that was the target the current one.</summary>
    private void ResetPictures()
    {
        var way = Math.Sign(_targetPos);
        if (way > 0 ? IsRightEdge : IsLeftEdge)
            way = 0;
        (_isTargeted, _targetPos, MouseControl) = (false, 0, true);
        PlaceCells(0);
        ShowCurrentOnly();
        if (way == 0)
            return;
        CenterIndex = _currentIndex += way;
        ShowPictures();
        PictureChanged?.Invoke(_currentIndex);
    }

    private void PlaceCells(float left)
    {
        var step = PictureOffset;
        Place(PreviousPicture, left - step);
        Place(CurrentPicture, left);
        Place(NextPicture, left + step);
    }

    private void Shift(float way)
    {
        Place(PreviousPicture, PreviousPicture.BorderMin.X + way);
        Place(CurrentPicture, CurrentPicture.BorderMin.X + way);
        Place(NextPicture, NextPicture.BorderMin.X + way);
    }

    private void ShowNeighbours()
    {
        PreviousPicture.SetActive(Left > 0 && !IsLeftEdge);
        NextPicture.SetActive(Left < 0 && !IsRightEdge);
    }

    private void CalculateCenterIndex()
    {
        var half = Size(inPoints: true).X / 2;
        CenterIndex = _currentIndex + (Left > half ? -1 : Left < -half ? 1 : 0);
    }

    private static void Place(GridPicture cell, float left) => cell.BorderMin = cell.BorderMin with { X = left };
}
