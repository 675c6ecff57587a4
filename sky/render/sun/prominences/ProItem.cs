namespace Ostrel.Sky;

/// <summary>One arc of glowing gas. The shader moves it.</summary>
public sealed class ProItem : Component
{
    public ProEmitter Em { get; set; } = null!;

    /// <summary>Its place among all items of the star.</summary>
    public int Index { get; set; }

    /// <summary>Seconds, as the next one.</summary>
    public float CurrentDelayTime { get; set; }
    public float Duration { get; set; }

    /// <summary>Its own copy of the template's mesh.</summary>
    internal Mesh? Shape { get; set; }

    protected override void OnDestroy() => Shape?.Dispose();
}
