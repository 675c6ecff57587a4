namespace Ostrel.NoctovaPro;

/// <summary>A fact: its name over its value.</summary>
public sealed class MoonTextBlockWithoutIcon : Control
{
    public SpriteText Text { get; set; } = null!;
    public SpriteText Value { get; set; } = null!;

    public void Init(string name, string fact) => (Text.Text, Value.Text) = (name, fact);
}
