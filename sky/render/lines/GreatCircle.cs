namespace Ostrel.Sky;

/// <summary>A line right round the sky. Most of the time it lies outside the picture, and its thousands of corners need no work.</summary>
internal static class GreatCircle
{
    // Lines have ticks: for a picture at the distance of 1.
    private const double Margin = 0.03;

    /// <param name="viewer">In its middle.</param>
    /// <param name="pole">A unit vector at right angles to it.</param>
    public static bool IsInView(IViewer viewer, Vector3D pole)
    {
        // All of the picture is on one side of the line when its corners are.
        var (inView, perPixel) = (viewer.Rotation.Inverse() * pole, viewer.UniversalTan / Math.Max(SkyScreen.Width, SkyScreen.Height));
        return Math.Abs(inView.Z) < (perPixel * ((Math.Abs(inView.X) * SkyScreen.Width) + (Math.Abs(inView.Y) * SkyScreen.Height))) + Margin;
    }
}
