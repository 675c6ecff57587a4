namespace Ostrel.NoctovaPro;

/// <summary>A figure on a card, with its name above.</summary>
public sealed class ObjectInfoUnitControl : Control
{
    // From the template.
    public SpriteText header { get; set; } = null!;
    public SpriteText value { get; set; } = null!;

    public void Show(string name, string figure) => (header.Text, value.Text) = (name, figure);
}
