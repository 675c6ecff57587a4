using System.Numerics;

namespace Ostrel.NoctovaPro;

// How the strip moves. Places are in points from the left edge; a finger's ways come in pixels.
public sealed partial class BannerPicture
{
    // Points a second.
    private const float SwipeSensitivity = 10;

    // Beyond the ends the strip follows at a quarter of the finger's speed.
    private const float ViscosityCoef = 4;
    private const float SameSize = 1e-10f;
    private const float Arrived = 0.1f;

    // Points.
    private Vector2 _lastSize;

    // A pitch leads to the next picture, minus a pitch to the one before, 0 back.
    private float _targetPos;
    private bool _isTargeted;
    private bool _isTouched;
    private bool _forceReset;

    /// <summary>A step of the strip, in one layout, is its width divided by this.</summary>
    public float ScrollSpeedCoef { get; set; } = 12;

    /// <summary>Places and dots are worked out anew at the next layout.</summary>
    public bool NeedProgressLayout { get; set; }

    /// <summary>While it is set, the strip can't be moved.</summary>
    public bool ProcessingAnimation { get; set; }

    public override bool HasHorizontalRespond => true;
    public override bool HasVerticalRespond => false;

    private float PictureOffset => CurrentPicture.DesignSize.X + BorderMin.X + BorderMax.X;
    private float Place => CurrentPicture.BorderMin.X;
    private bool IsAnim => !_isTouched && Place != -_targetPos;

    // Points.
    private float Span => (Device.IsPortrait ? PixelSize.X : PixelSize.Y) / PixelScale;

    public override void OnLayout()
    {
        base.OnLayout();
        if (_media == null)
        {
            // The placeholder.
            CurrentPicture.DesignSize = CurrentPicture.DesignSize with { X = PixelSize.X / PixelScale };
            return;
        }

        var points = PixelSize / PixelScale;
        if ((points - _lastSize).LengthSquared() >= SameSize)
        {
            _lastSize = points;
            foreach (var picture in Places)
                picture.DesignSize = picture.DesignSize with { X = points.X };
        }

        if (NeedProgressLayout)
        {
            ResetPictures();
            ShowProgress(true);
            NeedProgressLayout = false;
        }

        if (!_isTouched && _forceReset)
        {
            _forceReset = false;
            ResetPictures();
            return;
        }

        if (!_isTargeted)
            _targetPos = !IsRightEdge && Place < -Span / 2 ? PictureOffset : !IsLeftEdge && Place > Span / 2 ? -PictureOffset : 0;
        if (_isTouched || Place == -_targetPos || !IsMovable)
            return;
        MouseControl = false;
        var rest = Place + _targetPos;
        var step = -MathF.Sign(rest) * Span / ScrollSpeedCoef;
        if (MathF.Abs(step) <= MathF.Abs(rest))
            MoveBy(step);
        else
            ResetPictures();
        CalculateCenterIndex();
        if (MathF.Abs(Place + _targetPos) < Arrived)
            ResetPictures();
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        if (ProcessingAnimation || !IsMovable)
            return;
        (_isTouched, _forceReset) = (true, false);
        var way = deltaPos.X / PixelScale;
        if (IsBeyondEnd(way))
        {
            if (MathF.Abs(Place) < Span / 2)
                MoveBy(way / ViscosityCoef);
            return;
        }

        MoveBy(way);
        if (way < 0)
        {
            if (Place <= 0)
                PreviousPicture.SceneObject.Active = false;
            NextPicture.SceneObject.Active = !IsRightEdge;
        }
        else if (way > 0)
        {
            if (Place >= 0)
                NextPicture.SceneObject.Active = false;
            PreviousPicture.SceneObject.Active = !IsLeftEdge;
        }

        CalculateCenterIndex();
        if (MathF.Abs(Place) <= PictureOffset)
            return;
        PlaceAt(MathF.Sign(way) * PictureOffset);
        _forceReset = true;
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        if (ProcessingAnimation || !IsMovable || deltaTime == 0)
            return;
        var way = deltaPos.X / PixelScale;
        if (MathF.Abs(way / deltaTime) <= SwipeSensitivity || IsBeyondEnd(way) || (way < 0 ? IsRightEdge : IsLeftEdge))
            return;

        // A flick against the drag takes the strip back.
        _targetPos = (way < 0 ? Place > 0 : Place < 0) ? 0 : way < 0 ? PictureOffset : -PictureOffset;
        _isTargeted = Place != -_targetPos;
    }

    public override void OnEnd() => _isTouched = false;

    private bool IsBeyondEnd(float way) => (way > 0 && IsLeftEdge && Place >= 0) || (way < 0 && IsRightEdge && Place <= 0);

    private void MoveBy(float way) => PlaceAt(Place + way);

    private void PlaceAt(float place)
    {
        var pitch = PictureOffset;
        for (var i = 0; i < Places.Length; i++)
            Places[i].BorderMin = Places[i].BorderMin with { X = place + ((i - 1) * pitch) };
    }

    private void PlaceAtRest()
    {
        MouseControl = true;
        PlaceAt(0);
        PreviousPicture.SceneObject.Active = NextPicture.SceneObject.Active = false;
    }

    /// <summary>The picture that the strip has gone to becomes the one shown.</summary>
    private void ResetPictures()
    {
        var direction = MathF.Sign(_targetPos);
        if ((direction < 0 && IsLeftEdge) || (direction > 0 && IsRightEdge))
            direction = 0;
        (_isTargeted, _targetPos) = (false, 0);
        PlaceAtRest();
        if (direction == 0)
            return;
        _currentIndex += direction;
        CenterIndex = _currentIndex;
        ShowTopRightButton(true);
        Fill();
    }

    private void CalculateCenterIndex() =>
        CenterIndex = _currentIndex + (Place > PixelSize.X / PixelScale / 2 ? -1 : Place < -PixelSize.X / PixelScale / 2 ? 1 : 0);
}
