using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Takes the gestures on the sky. Pixels from the lower left corner.</summary>
public interface ITouchController
{
    void TouchBegin(Vector2 pos);
    void TouchEnd();
    void TouchMove(Vector2 pos, Vector2 deltaPos);

    /// <summary>Two fingers side by side.</summary>
    void TouchMove2(ReadOnlySpan<Vector2> pos, ReadOnlySpan<Vector2> deltaPos);
    void TouchZoom(ReadOnlySpan<Vector2> pos, ReadOnlySpan<Vector2> deltaPos);

    /// <summary>Notches, positive towards the sky.</summary>
    /// <param name="at">What is there stays there. Without it the middle does.</param>
    void TouchWheel(float wheel, Vector2? at = null);

    /// <summary>The finger was lifted while it moved.</summary>
    void TouchSlide(Vector2 pos, Vector2 deltaPos, float deltaTime);

    /// <summary>Whether a tap belongs to the path under it.</summary>
    bool TrajectoryClick(Vector2 pos);
    bool TrajectoryHitTest(Vector2 pos);
}
