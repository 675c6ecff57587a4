namespace Ostrel.NoctovaPro;

/// <summary>A way out in the share sheet. It says at its right end what became of it.</summary>
public sealed class ShareRow : Button
{
    // From the template.
    public Sprite icon { get; set; } = null!;
    public SpriteText text { get; set; } = null!;
    public SpriteText state { get; set; } = null!;
}
