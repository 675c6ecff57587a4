using System.Numerics;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>Lies over a photo of the sky before a landscape, and lets the user paint what hides the sky. The landscape comes through at once.</summary>
/// <remarks>A veil over all that is hidden comes and goes, and stays while the user paints.</remarks>
public sealed class SkyMaskPainter : Control
{
    private const float FadeSeconds = 0.3f, ShownSeconds = 1.5f, PauseSeconds = 1, VeilOpacity = 0.5f;
    private const float Cycle = FadeSeconds + ShownSeconds + FadeSeconds + PauseSeconds;

    private static readonly PropertyId _maskTex = "_MaskTex";

    private Texture? _mask;
    private bool _isChanged;
    private float _time;

    /// <summary>A stroke has ended.</summary>
    /// <remarks>Its argument tells that the veil has stayed since the last one: both count as one step.</remarks>
    public event Action<bool>? Painted;

    // Set by the template.
    public Sprite Landscape { get; set; } = null!;
    public Sprite Veil { get; set; } = null!;

    public BrushController Brush { get; } = new();

    /// <summary>The button is down.</summary>
    public bool IsPainting { get; private set; }
    public override bool IsScrollable => true;
    public override bool HasHorizontalRespond => true;
    public override bool HasVerticalRespond => true;
    public override bool TakesWholeDrags => true;

    /// <param name="landscape">Like the mask it stays with the caller.</param>
    /// <param name="mask">One byte a pixel. What is painted comes into it.</param>
    /// <param name="isRed">The photo has red light only.</param>
    public void Show(Texture landscape, Texture mask, bool isRed)
    {
        (_mask, _time, _isChanged) = (mask, 0, false);
        (Landscape.UvWidth, Landscape.UvHeight) = (landscape.Width, landscape.Height);
        Landscape.SetTexture(landscape, sync: true);
        Landscape.Color = isRed ? new(1, 0, 0) : Styles.Instance.ColorByKey("PictureColor");
        this.SetActive(true);
    }

    public void Hide()
    {
        this.SetActive(false);
        _mask = null;
        SetMask();
    }

    /// <summary>How a mask that was painted on an upright screen covers a photo: over a wide one it lies turned by a quarter.</summary>
    /// <param name="photo">The size at which it is shown.</param>
    public static (Vector2 Size, Quaternion Rotation) OverPhoto(Vector2 photo) => photo.X > photo.Y
        ? (new(photo.Y, photo.X), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2))
        : (photo, Quaternion.Identity);

    /// <summary>The next stroke is a step of its own.</summary>
    public void EndStep() => _isChanged = false;

    /// <summary>As if the button were let go.</summary>
    public void EndStroke()
    {
        if (!IsPainting)
            return;
        IsPainting = false;
        var isSameStep = _isChanged;
        _isChanged = true;
        Painted?.Invoke(isSameStep);
    }

    public override void OnBegin(Vector2 pos)
    {
        IsPainting = true;
        _time = Math.Min(_time, FadeSeconds);
        Brush.BeginDrawing();
        Paint(pos);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos) => Paint(pos);
    public override void OnEnd() => EndStroke();
    public override void OnLoseFocus() => EndStroke();

    public override void OnLayout()
    {
        base.OnLayout();
        _time = IsPainting ? Math.Min(_time + Clock.Delta, FadeSeconds) : (_time + Clock.Delta) % Cycle;
        const float Gone = Cycle - PauseSeconds;
        if (_time >= Gone)
            EndStep();
        Veil.Alpha = VeilOpacity * Math.Clamp(Math.Min(_time, Gone - _time) / FadeSeconds, 0, 1);
        SetMask();
    }

    private void SetMask()
    {
        Landscape.ActualMaterial?.Set(_maskTex, _mask);
        Veil.ActualMaterial?.Set(_maskTex, _mask);
    }

    private void Paint(Vector2 pos)
    {
        if (_mask is not { } mask || !IsPainting)
            return;
        var place = (((FromScreen(pos) - PixelPosition) / PixelSize) + new Vector2(0.5f)) * new Vector2(mask.Width, mask.Height);
        Brush.Draw(mask.Pixels(), mask.Width, mask.Height, place);
        mask.Upload();
    }
}
