namespace Ostrel.NoctovaPro;

/// <summary>Plays transitions between two screens.</summary>
public sealed class AnimationController : Control
{
}
