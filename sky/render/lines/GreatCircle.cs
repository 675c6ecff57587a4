namespace Ostrel.Sky;

/// <summary>A line right round the sky. Most of the time it lies outside the picture, and its thousands of corners need no work.</summary>
internal static class GreatCircle
{
    // The corners of the picture lie farther out than the cone round the view, and lines have ticks. Shares of the sphere's radius.
    private const double Corners = 1.2, Margin = 0.03;

    /// <param name="viewer">In its middle.</param>
    /// <param name="pole">A unit vector at right angles to it.</param>
    public static bool IsInView(IViewer viewer, Vector3D pole)
    {
        var cos = viewer.UniversalCos;
        return cos <= 0 || Math.Abs(Vector3D.Dot(viewer.Forward, pole)) < (Corners * Math.Sqrt(1 - (cos * cos))) + Margin;
    }
}
