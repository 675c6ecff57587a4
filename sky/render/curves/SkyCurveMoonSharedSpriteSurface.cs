using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>A copy of the Moon on the way of one day. All of them turn the same picture, since its phase hardly changes.</summary>
public sealed class SkyCurveMoonSharedSpriteSurface : SkyCurveMoonSpriteSurface
{
    private static Shared<MoonPicture>? _shared;

    private (double Jd, double Angle) _turn = (double.NaN, 0);

    static SkyCurveMoonSharedSpriteSurface() => Engine.OnReset(Forget);

    /// <summary>The next curve begins with a new picture.</summary>
    public static void Forget()
    {
        _shared?.Dispose();
        _shared = null;
    }

    protected override bool IsOwnPicture(double jd) => Picture != null;

    protected override Shared<MoonPicture>? CreateTexture(double jd) => (_shared ??= base.CreateTexture(jd))?.Again();

    protected override double Turn(double jd, INavigator navigator)
    {
        if (_turn.Jd != jd)
            _turn = (jd, MoonObjectCalculator.Angle(SolarObject, jd, navigator));
        return _turn.Angle - Picture!.North;
    }

    protected override void ColorModeChanged()
    {
        base.ColorModeChanged();
        Forget();
    }
}
