namespace Ostrel.NoctovaPro;

/// <summary>A dot that stands for a page.</summary>
public sealed class Point : Control
{
    // From the template.
    public SpriteBase Active { get; set; } = null!;
    public SpriteBase Disabled { get; set; } = null!;

    public void TurnOn(bool active) => (Active.SceneObject.Active, Disabled.SceneObject.Active) = (active, !active);
}
