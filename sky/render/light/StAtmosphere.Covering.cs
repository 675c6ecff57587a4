using System.Numerics;

namespace Ostrel.Sky;

// How finely the light is computed, and what it hides: where that is all or nothing, the picture is made with less work.
public sealed partial class StAtmosphere
{
    // Sines of altitudes below which the Sun and the Moon leave no trace of their own, and how far beyond the picture's edge moonlight is even, in degrees.
    private const float DeepSun = -0.26f, DeepMoon = -0.02f, FromMoon = 6;

    // Shares of white, as the shader has them: from a tenth on the light begins to hide what lies behind. By day half of it hides all, in dusk a little more.
    private const float HidesNothing = 0.12f, HidesAll = 0.53f, MoreInDusk = 0.3f;

    private const int BeforeStars = 900, OverStars = 1900;

    private bool _isDark, _isBright, _hasGround;

    protected override void OnBeforeDraw(Camera camera)
    {
        if (_renderer?.Material is not { } material)
            return;

        // Behind a picture that stands there already it would leave nothing of that.
        var isFirst = _isDark && camera.Clear == Clear.Color;
        material.Keyword("DARK", isFirst);
        material.Keyword("BRIGHT", _isBright);
        material.Keyword("GROUND", _hasGround);
        material.Queue = isFirst ? BeforeStars : OverStars;
    }

    /// <param name="toHorizon">From the viewer's axes, of which z is forward.</param>
    private void Spread(MeshRenderer renderer, QuaternionD toHorizon, IViewer viewer)
    {
        var perPixel = 2 * viewer.UniversalTan / Math.Max(SkyScreen.Width, SkyScreen.Height);
        var isEven = IsEven(toHorizon.Inverse() * _model.MoonPos, perPixel);
        renderer.Mesh = Grids[SkyDomeGrid.For((float)viewer.UniversalFieldOfView, isEven)];

        var (least, most, lowest) = (1f, 0f, 1.0);
        var (right, top) = (perPixel * SkyScreen.Width / 2, perPixel * SkyScreen.Height / 2);
        for (var i = 0; i < 9; i++)
        {
            var at = toHorizon * new Vector3D(((i % 3) - 1) * right, ((i / 3) - 1) * top, 1);
            var color = ColorAsDrawn(at);
            var light = Math.Max(color.G, color.B);
            (least, most, lowest) = (Math.Min(least, light), Math.Max(most, light), Math.Min(lowest, at.Y));
        }
        _isDark = isEven && most <= HidesNothing;
        _hasGround = _model.Ground > 0 && lowest < 0 && !_isDark;
        _isBright = BrightnessScale >= 1 && !_hasGround && least > HidesAll + (MoreInDusk * Math.Max(_model.DuskBlue, _model.Totality));
    }

    /// <summary>Whether the light changes little from one place to the next.</summary>
    /// <param name="moon">As the viewer has it.</param>
    private bool IsEven(Vector3D moon, double perPixel)
    {
        if (_model.SunPos.Y > DeepSun || _model.MoonPos.Y < DeepMoon)
            return _model.SunPos.Y <= DeepSun;
        return IsBeyond(moon.X, SkyScreen.Width) || IsBeyond(moon.Y, SkyScreen.Height);

        bool IsBeyond(double aside, int pixels) =>
            double.RadiansToDegrees(Math.Atan2(Math.Abs(aside), moon.Z) - Math.Atan(perPixel * pixels / 2)) > FromMoon;
    }
}
