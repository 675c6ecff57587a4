using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>The geometry that all curves share.</summary>
public static class CurveCalculatorHelper
{
    /// <param name="prev">The centre of one copy.</param>
    /// <param name="next">That of another one.</param>
    /// <param name="minSqrDistance">Square of half the distance that they need.</param>
    public static bool IsEnoughSpace(Vector3D prev, Vector3D next, double minSqrDistance) => minSqrDistance < (prev - next).LengthSquared * 0.25;

    /// <summary>Where the body stands then, in the frame of its curve.</summary>
    public static Vector3D GetFixedPosition(SolarObject body, double jd, INavigator navigator, bool isHorizontal) =>
        CurveFrame.At(jd, navigator, isHorizontal).FromSky(body.GetPosition(jd, navigator));

    /// <summary>How much larger than in its middle a wide picture draws a ball at that place.</summary>
    public static float Stretch(Vector3D position)
    {
        const double Widest = 0.3;
        return SkyCoreBase.Viewer is not { } viewer ? 1
            : (float)Math.Pow(Math.Clamp(Vector3D.Dot((position - viewer.Position).Normalized, viewer.Forward), Widest, 1), -1.5);
    }

    /// <param name="position">In the sky.</param>
    /// <param name="screenMultiplier">How many times larger than it is the screen shall count.</param>
    public static bool IsVisible(Vector3D position, double screenMultiplier)
    {
        if (SkyCoreBase.Viewer is not { } viewer)
            return false;
        var place = viewer.WorldToScreenCenteredPoint(position - viewer.Position);
        return place.Z > 0 && Math.Abs(place.X) <= SkyScreen.Width * screenMultiplier / 2 && Math.Abs(place.Y) <= SkyScreen.Height * screenMultiplier / 2;
    }
}
