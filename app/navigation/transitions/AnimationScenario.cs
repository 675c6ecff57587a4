using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>One transition: what moves, when and how. It moves pictures of the panels and serves once.</summary>
public abstract class AnimationScenario
{
    /// <summary>Seconds.</summary>
    public float Time { get; set; } = 1;
    public Func<Control?, Texture?>? CustomFromCapture { get; set; }
    public Func<Control?, Texture?>? CustomToCapture { get; set; }
    public IReadOnlyList<Sprite> PlaceholderSprites { get; set; } = [];

    /// <summary>The way in the last frame of the gesture that asked for it, in pixels.</summary>
    public Vector2 SlideDeltaPos { get; set; }

    public abstract void UpdateZOrders(Control? from, Control? to);

    /// <param name="progress">From 0 to exactly 1.</param>
    public abstract void Update(float progress);
}
