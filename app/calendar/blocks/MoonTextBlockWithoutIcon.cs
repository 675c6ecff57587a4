namespace Ostrel.NoctovaPro;

/// <summary>A fact: its name over its value.</summary>
public sealed class MoonTextBlockWithoutIcon : Control
{
    public SpriteText text { get; set; } = null!;
    public SpriteText value { get; set; } = null!;

    public void Init(string name, string fact) => (text.Text, value.Text) = (name, fact);
}
