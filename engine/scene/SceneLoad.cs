namespace Ostrel;

/// <summary>A scene on its way. While held it stops at exactly 0.9 and doesn't come alive.</summary>
public sealed class SceneLoad : Operation
{
    public bool Hold { get; set; }
    public Scene Scene { get; internal set; } = null!;
}
