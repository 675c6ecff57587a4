using System.Numerics;

namespace Ostrel.Interface.Gallery;

public delegate void FullscreenPictureEventHandler(int index);

/// <summary>Shows one picture of many as large as the control, and slides to its neighbours by drag, flick, wheel and arrow keys.</summary>
/// <remarks>
/// Three cells serve any number of pictures. At rest the current one stands at 0 and the others one step beside it. The index changes when a slide
/// has ended.
/// </remarks>
public partial class FullscreenPicture : Control
{
    private const float Nothing = 1e-10f;

    private Vector2 _lastSize;
    private int _currentIndex;
    private int _centerIndex;
    private bool _init;

    /// <summary>The middle of the strip has come to another picture, for good.</summary>
    public event FullscreenPictureEventHandler? PictureChanged;
    public event FullscreenPictureEventHandler? PictureClick;

    // Set by the template.
    public ImagesManager? ImagesManager { get; set; }
    public GridPicture PreviousPicture { get; set; } = null!;
    public GridPicture CurrentPicture { get; set; } = null!;
    public GridPicture NextPicture { get; set; } = null!;

    /// <summary>The strip was thrown downwards.</summary>
    public Action? VerticalSwipe { get; set; }

    /// <summary>A cell has fitted its picture.</summary>
    public Action? ImageReady { get; set; }

    /// <summary>The next layout puts the cells into their places.</summary>
    public bool NeedCustomLayout { get; set; }

    /// <summary>Drags, flings, clicks and requests are ignored.</summary>
    public bool IsLocked { get; set; }

    /// <summary>What is nearest to the middle now, also on the way.</summary>
    public virtual int CenterIndex
    {
        get => _centerIndex;
        set
        {
            if (Count > 0)
                _centerIndex = Math.Clamp(value, 0, Count - 1);
        }
    }

    public string? CurrentPictureID => ImagesManager?.GetId(_currentIndex);

    /// <summary>For all cells: see <see cref="GridPicture.Progress"/>.</summary>
    public float AppearanceProgress
    {
        set
        {
            if (Count > 0)
                (PreviousPicture.Progress, CurrentPicture.Progress, NextPicture.Progress) = (value, value, value);
        }
    }

    private int Count => ImagesManager?.ImageCount ?? 0;

    public virtual void Init(int imageIndex)
    {
        if (imageIndex < 0 || imageIndex >= Count)
        {
            PreviousPicture.SetActive(false);
            CurrentPicture.SetActive(false);
            NextPicture.SetActive(false);
            return;
        }

        Connect();
        (_lastSize, _isTargeted, _isTouched, _targetPos) = (Vector2.Zero, false, false, 0);
        CenterIndex = _currentIndex = imageIndex;
        ShowPictures();
        PictureChanged?.Invoke(CenterIndex);
    }

    public virtual void ShowControls(bool show) { }

    public override void OnLayout()
    {
        base.OnLayout();
        if (Count == 0)
            return;
        var points = Size(inPoints: true);
        if ((points - _lastSize).LengthSquared() >= Nothing)
        {
            (_lastSize, NeedCustomLayout) = (points, true);
            PreviousPicture.SetSize(points);
            CurrentPicture.SetSize(points);
            NextPicture.SetSize(points);
        }

        if (NeedCustomLayout && !_isTouched)
        {
            NeedCustomLayout = false;
            CustomLayout();
        }

        Slide();
    }

    protected virtual void CustomLayout() => ResetPictures();

    protected override void OnDestroy()
    {
        if (_init && Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged -= OnOrientationChanged;
        if (_init && ImagesManager != null)
            ImagesManager.ItemRemoved -= OnItemRemoved;
        base.OnDestroy();
    }

    private void Connect()
    {
        if (_init)
            return;
        _init = true;
        foreach (var cell in (GridPicture[])[PreviousPicture, CurrentPicture, NextPicture])
        {
            cell.ImageReady = () => ImageReady?.Invoke();
            (cell.PictureClick, cell.IsOwnStop) = (OnPictureClick, false);
        }

        if (Orientation.Instance is { } orientation)
            orientation.OrientationChanged += OnOrientationChanged;
        ImagesManager!.ItemRemoved += OnItemRemoved;
    }

    /// <summary>Fills the cells and shows the current one; the others come into view with a slide.</summary>
    private void ShowPictures()
    {
        ImagesManager!.InitPicture(CurrentPicture, _currentIndex);
        if (_currentIndex > 0)
            ImagesManager.InitPicture(PreviousPicture, _currentIndex - 1);
        if (!IsRightEdge)
            ImagesManager.InitPicture(NextPicture, _currentIndex + 1);
        ShowCurrentOnly();
    }

    private void ShowCurrentOnly()
    {
        CurrentPicture.SetActive(true);
        PreviousPicture.SetActive(false);
        NextPicture.SetActive(false);
    }

    private void OnPictureClick(string id)
    {
        if (IsLocked)
            return;
        _isTouched = false;
        PictureClick?.Invoke(ImagesManager!.GetIndex(id));
    }

    private void OnOrientationChanged() => (_isTouched, _forceReset, NeedCustomLayout) = (false, true, true);

    private void OnItemRemoved(int index)
    {
        if (Count == 0)
        {
            _currentIndex = _centerIndex = 0;
            CurrentPicture.SetActive(false);
            return;
        }

        var shown = _currentIndex;
        if (index < _currentIndex || _currentIndex >= Count)
            CenterIndex = --_currentIndex;

        // Also the neighbours: one of them may still show what is gone.
        ShowPictures();
        if (index == shown)
            PictureChanged?.Invoke(_currentIndex);
    }
}
