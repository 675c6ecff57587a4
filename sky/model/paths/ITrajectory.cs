using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A path that is drawn in the sky, as the camera and the screens see it.</summary>
public interface ITrajectory
{
    /// <summary>Whose path it is; null once it is gone.</summary>
    ITrajectoryObject? TrajectoryObject { get; }

    /// <summary>The line in the scene: inactive, it is left out of a picture.</summary>
    SceneObject? Line { get; }

    /// <summary>The dates of the drawn part; 0 without one.</summary>
    double FirstVisibleJD { get; }
    double LastVisibleJD { get; }

    /// <param name="priority">It may sample itself anew for its size on the screen, which is slow.</param>
    /// <param name="jd">The present.</param>
    void Update(bool priority, double jd);

    /// <param name="pos">Pixels from the lower left corner.</param>
    /// <param name="jd">When the object is at the nearest point of the line.</param>
    /// <param name="pixelDistance">How far that point is.</param>
    bool HitTest(Vector2 pos, out double jd, out double pixelDistance);
}
