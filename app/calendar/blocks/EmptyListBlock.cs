namespace Ostrel.NoctovaPro;

/// <summary>Says that there is nothing to list, and what that means.</summary>
public sealed class EmptyListBlock : Control
{
    public SpriteText Title { get; set; } = null!;
    public SpriteText Text { get; set; } = null!;

    public void Init(string heading, string explanation) => (Title.Text, Text.Text) = (heading, explanation);
}
