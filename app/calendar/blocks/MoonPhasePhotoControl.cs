using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The Moon as it looks from here at a moment. The picture is taken once it can be, and belongs to this control.</summary>
public sealed class MoonPhasePhotoControl : Sprite
{
    private const float FadeSeconds = 0.2f;

    private double _jdFor3DRender;
    private Texture? _picture;

    public void UpdateState(double jd) => _jdFor3DRender = jd;

    protected override void OnUpdate()
    {
        if (_picture != null && alpha < 1)
            alpha = Math.Min(1, alpha + (Clock.Delta / FadeSeconds));
        if (_jdFor3DRender <= 0 || size.X < 1 || ServiceInitializer.Instance<CalendarMoonPhoto>() is not { IsReady: true } photo)
            return;
        var picture = photo.Capture(_jdFor3DRender, (int)size.X);
        _jdFor3DRender = 0;
        if (picture == null)
            return;
        picture.Name = "MoonCapture";
        _picture?.Dispose();
        _picture = picture;
        SetTexture(picture, sync: true);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _picture?.Dispose();
    }
}
