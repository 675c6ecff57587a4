using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>A picture of the Moon for copies on a curve.</summary>
/// <param name="Texture">Small enough copies are drawn from its smaller levels.</param>
/// <param name="Jd">When the Moon looked so.</param>
/// <param name="North">From the picture's vertical to the Moon's north, in radians.</param>
public sealed record MoonPicture(Texture Texture, double Jd, double North) : IDisposable
{
    private const int SmallestSize = 256, LargestSize = 1024, FirstLevel = 2, LastLevel = 6;

    // A disc of a few pixels looks brighter than a large one.
    private const float Dazzling = 3;

    private static int _lastFrame;

    static MoonPicture() => Engine.OnReset(() => _lastFrame = 0);

    /// <summary>One in a frame, or a curve would hold up the sky. That of a photo gets all at once, since it stands for a few frames only.</summary>
    /// <param name="moon">The Moon.</param>
    /// <param name="jd">When.</param>
    /// <param name="pixels">Its size on the screen.</param>
    /// <param name="viewer">The one who looks.</param>
    /// <returns>Null until there is one.</returns>
    public static MoonPicture? Take(SolarObject moon, double jd, float pixels, IViewer viewer)
    {
        if ((_lastFrame == Clock.Frame && !SkyScreen.IsUsed) || SkyCoreBase.Navigator is not { } navigator
            || ServiceInitializer.Instance<CalendarMoonPhoto>() is not { } photo)
            return null;
        var look = new CalendarMoonSurfaceParams
        {
            ColorTag = "object",
            Brightness = Dazzling,
            SoftShadow = 1.7f - viewer.LODCoef(moon, SkyNow(jd), FirstLevel, LastLevel),
            ShadowIntensity = 0.2f - (0.2f * Math.Clamp(BaseSurface.InfoFade, 0, 1)),
        };
        using var taken = photo.Capture(jd, Math.Clamp((int)(pixels * Utils.PixelScale(1)), SmallestSize, LargestSize), look);
        if (taken == null)
            return null;
        _lastFrame = Clock.Frame;
        var texture = new Texture(taken.Width, taken.Height, PixelFormat.Rgba8, mips: true)
        { Name = "Moon of a curve", Wrap = Wrap.Clamp, Filter = Filter.Trilinear };
        taken.Pixels().CopyTo(texture.Pixels());
        texture.Upload();
        return new(texture, jd, MoonObjectCalculator.Angle(moon, jd, navigator));
    }

    public void Dispose() => Texture.Dispose();

    private static double SkyNow(double otherwise) => ServiceInitializer.Instance<ITimeData>()?.Jd ?? otherwise;
}
