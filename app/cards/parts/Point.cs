namespace Ostrel.NoctovaPro;

/// <summary>A dot that stands for a page.</summary>
public sealed class Point : Control
{
    // From the template.
    public SpriteBase _active { get; set; } = null!;
    public SpriteBase _disabled { get; set; } = null!;

    public void TurnOn(bool active) => (_active.SceneObject.Active, _disabled.SceneObject.Active) = (active, !active);
}
