using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>The new photo: it flashes over the whole window, shrinks into the lower left corner, waits there for a click and leaves.</summary>
public sealed class PhotoAnimationsPreview : Control
{
    // Seconds from the beginning.
    private const float FlashEnd = 0.25f;
    private const float ShrinkStart = 0.15f;
    private const float ShrinkEnd = 0.6f;
    private const float LeaveStart = 4;
    private const float LeaveEnd = 4.3f;

    private const float LeastShare = 0.25f;

    /// <summary>Whoever looks at the night sky has eyes that are used to the dark.</summary>
    private const float Brightest = 0.5f;

    /// <summary>From the corner, in points.</summary>
    private const float Corner = 8;
    private const float AboveButtons = 104;

    private float _progress;
    private Texture? _photo;

    /// <summary>Gone, by itself or because it was sent away.</summary>
    public event Action? EndPreviewAnimation;
    public event Action? PreviewClicked;

    // Set by the template.
    public Sprite Image { get; set; } = null!;
    public Sprite Flash { get; set; } = null!;
    public PhotoAnimationsPreviewButton Button { get; set; } = null!;

    public bool IsAnimating { get; private set; }

    /// <summary>It still covers much of the sky.</summary>
    public bool IsScaleAnimating => IsAnimating && _progress < ShrinkEnd;

    /// <param name="photo">Belongs to the preview from now on.</param>
    public void StartAnimation(Texture photo)
    {
        StopAnimation();
        _photo = photo;
        Image.SetTexture(photo, sync: true);
        (IsAnimating, _progress) = (true, 0);
        Place();
        SetActive(true);
        ServiceInitializer.Instance<IAudio>()?.PlayOneOfCategory("Photo");
    }

    /// <summary>Sends it away, if it isn't on its way already.</summary>
    public void StartMoveAnimation()
    {
        if (IsAnimating)
            _progress = Math.Max(_progress, LeaveStart);
    }

    public void StopAnimation()
    {
        if (!IsAnimating)
            return;
        IsAnimating = false;
        Image.SetTextureAsync(null);
        _photo?.Dispose();
        _photo = null;
        SetActive(false);
        EndPreviewAnimation?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Button.OnButtonClick = _ => PreviewClicked?.Invoke();
        Button.PhotoPreviewButtonSlided = StartMoveAnimation;
    }

    protected override void OnUpdate()
    {
        if (!IsAnimating)
            return;
        _progress += Clock.Delta;
        if (_progress >= LeaveEnd)
            StopAnimation();
        else
            Place();
    }

    protected override void OnDestroy()
    {
        _photo?.Dispose();
        base.OnDestroy();
    }

    /// <summary>A share of the way, eased, for a moment between two.</summary>
    private static float Way(float now, float from, float to)
    {
        var p = Math.Clamp((now - from) / (to - from), 0, 1);
        return p * p * (3 - (2 * p));
    }

    private void Place()
    {
        Flash.Alpha = Brightest * (1 - Way(_progress, 0, FlashEnd));
        var (shrunk, left) = (Way(_progress, ShrinkStart, ShrinkEnd), Way(_progress, LeaveStart, LeaveEnd));
        DesignSize = new Vector2(Screen.Width, Screen.Height) / PixelScale * float.Lerp(1, LeastShare, shrunk);

        // Where the main buttons stand at the left, it rests above them.
        var below = Device.IsPortrait || AnimationScenarioHelper.IsInterfaceLeft ? AboveButtons : Corner;
        BorderMin = new((Corner * shrunk) - (left * (DesignSize.X + (2 * Corner))), below * shrunk);
    }
}
