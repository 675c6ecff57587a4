using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Puts the picture of a figure into the sky: the object stands towards the constellation's middle, the picture below it towards its own.</summary>
public static class FigurePlace
{
    // Scene units from the observer, and the size of a picture of scale 1.
    private const double MagicDistance = 40;
    private const float MagicScaleMultiplier = 10;

    public static void Set(SceneObject figure, SceneObject picture, Constellation constellation, IViewer viewer, double jd)
    {
        if (SkyCoreBase.Navigator is not { } navigator)
            return;
        var toMiddle = constellation.GetDirection(viewer, jd, navigator).Normalized;
        var toPicture = constellation.ImageDirection.Normalized;
        var (turn, pictureTurn) = (Turned(toMiddle, constellation.Angle), Turned(toPicture, constellation.Angle));
        figure.Position = viewer.AstroToScene((toMiddle * MagicDistance) + navigator.Position(jd));
        figure.Rotation = viewer.AstroToScene(turn);
        picture.LocalPosition = (Vector3)(turn.Inverse() * ((toPicture - toMiddle) * MagicDistance));
        picture.LocalRotation = (Quaternion)(turn.Inverse() * pictureTurn);
        picture.LocalScale = new Vector3(MagicScaleMultiplier * constellation.Scale);
    }

    /// <summary>Of its picture, in degrees.</summary>
    public static double Width(Constellation constellation) =>
        2 * double.RadiansToDegrees(Math.Atan(MagicScaleMultiplier * constellation.Scale / MagicDistance));

    /// <summary>The same in pixels of the screen. A flat picture of the sky is larger towards its edge.</summary>
    public static double Width(Constellation constellation, IViewer viewer) =>
        MagicScaleMultiplier * constellation.Scale / MagicDistance * Math.Max(SkyScreen.Width, SkyScreen.Height)
            / (viewer.UniversalTan * Math.Max(Vector3D.Dot(viewer.Forward, constellation.ImageDirection.Normalized), 0.5));

    /// <summary>The directions of the parts of its picture that have something on it; without one those of its middle.</summary>
    public static IReadOnlyList<Vector3D> Outline(Constellation constellation)
    {
        var toPicture = constellation.ImageDirection.Normalized;
        if (constellation.Model is not { } model || Resources.Load<Texture>($"{NxProConstellationSceneObject.Sprites}/{model}") is not { } drawing)
            return [constellation.Direction];
        var (turn, half) = (Turned(toPicture, constellation.Angle), MagicScaleMultiplier * constellation.Scale / MagicDistance);

        // The figure that will be seen there takes the same picture, and gives it back.
        return [.. FigureMesh.Drawn(drawing).Select(at => (toPicture + (turn * new Vector3D(at.X * half, at.Y * half, 0))).Normalized)];
    }

    /// <summary>Towards a direction and round it, in degrees.</summary>
    private static QuaternionD Turned(Vector3D direction, double angle) =>
        QuaternionD.AngleAxis(double.DegreesToRadians(angle), direction) * QuaternionD.LookRotation(direction);
}
