using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The Moon as it looks from here at a moment. The picture is taken as soon as it can be, and belongs to this control.</summary>
public sealed class MoonPhasePhotoControl : Sprite
{
    private const float FadeSeconds = 0.2f;

    private double _jd;
    private double _jdFor3DRender;
    private string? _mode;
    private float _lastSide;
    private Texture? _picture;

    public void UpdateState(double jd) => _jd = _jdFor3DRender = jd;

    /// <summary>Its colours are in the picture.</summary>
    public override void ColorizeByTag(Func<string, Color> colorByKey)
    {
        base.ColorizeByTag(colorByKey);
        if (_mode != Styles.Instance.CurrentModeTag)
            (_mode, _jdFor3DRender) = (Styles.Instance.CurrentModeTag, _jd);
    }

    // What is still invisible isn't laid out again, so the picture can't be waited for in the layout.
    protected override void OnUpdate()
    {
        // A larger window wants a sharper one, once it has come to rest.
        if (_picture != null && PixelSize.X > _picture.Width + 1 && PixelSize.X == _lastSide)
            _jdFor3DRender = _jd;
        _lastSide = PixelSize.X;
        if (_jdFor3DRender > 0 && PixelSize.X >= 1 && ServiceInitializer.Instance<CalendarMoonPhoto>() is { IsReady: true } photo)
            Take(photo);
        if (_picture != null && Alpha < 1)
            Alpha = Math.Min(1, Alpha + (Clock.Delta / FadeSeconds));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _picture?.Dispose();
    }

    private void Take(CalendarMoonPhoto photo)
    {
        var picture = photo.Capture(_jdFor3DRender, (int)PixelSize.X);
        _jdFor3DRender = 0;
        if (picture == null)
            return;
        picture.Name = "MoonCapture";
        SetTexture(picture, sync: true);
        _picture?.Dispose();
        _picture = picture;
    }
}
