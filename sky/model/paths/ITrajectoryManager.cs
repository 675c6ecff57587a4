using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Shows the paths of objects: one for each object and viewer.</summary>
public interface ITrajectoryManager
{
    /// <summary>Once a frame. In the fast way no path samples itself anew for its size.</summary>
    void Update(bool fast, double jd);

    /// <summary>Shows a path, or shows it again. An object without a period has none.</summary>
    /// <param name="obj">Whose path.</param>
    /// <param name="viewer">For whom.</param>
    /// <param name="template">Makes the line.</param>
    /// <param name="parent">Where the line goes.</param>
    /// <param name="jd">The present.</param>
    /// <param name="name">Part of the line's name.</param>
    /// <param name="settings">How long it is. They hold from the first show on.</param>
    /// <param name="lineColor">The line.</param>
    /// <param name="dotColor">The mark at the present.</param>
    /// <param name="animated">Fades in.</param>
    void ShowTrajectory(ITrajectoryObject? obj, IViewer viewer, Template template, SceneObject parent,
        double jd, string name, TrajectorySettings settings, Color lineColor, Color dotColor, bool animated);
    void HideTrajectory(ITrajectoryObject? obj, IViewer? viewer, bool animated);

    /// <summary>All of them.</summary>
    void HideTrajectories(bool animated);
    ITrajectory? GetTrajectory(ITrajectoryObject? obj, IViewer? viewer);
    IReadOnlyList<ITrajectoryObject> GetTrajectoryObjects(IViewer viewer);

    /// <summary>The path that passes nearest to a place on the screen, and the date of that point.</summary>
    /// <param name="pos">Pixels from the lower left corner.</param>
    /// <param name="pixelRadius">It must be nearer than this.</param>
    /// <param name="jd">0 without a hit.</param>
    /// <param name="trajectory">The path that was hit.</param>
    bool HitTest(Vector2 pos, float pixelRadius, out double jd, [NotNullWhen(true)] out ITrajectory? trajectory);

    /// <summary>Colours all of them, after a change of style; the chosen object's path has colours of its own.</summary>
    void RefreshColors(Color lineColor, Color dotColor, Color lineSelectedColor,
        Color dotSelectedColor, ITrajectoryObject? selectedObject, IViewer? selectedViewer);
}
