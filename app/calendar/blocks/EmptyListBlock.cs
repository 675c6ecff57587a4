namespace Ostrel.NoctovaPro;

/// <summary>Says that there is nothing to list, and what that means.</summary>
public sealed class EmptyListBlock : Control
{
    public SpriteText title { get; set; } = null!;
    public SpriteText text { get; set; } = null!;

    public void Init(string heading, string explanation) => (title.Text, text.Text) = (heading, explanation);
}
