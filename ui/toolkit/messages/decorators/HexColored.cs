namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;

/// <summary>A colour. One of the styles is the colour of the mode in which the message was made.</summary>
public sealed class HexColored(Color color, ICompositeMessage text) : MessageDecorator(text)
{
    private readonly string _hex = color.Hex();

    public HexColored(string colorTag, ICompositeMessage text) : this(Styles.Instance.ColorByKey(colorTag), text) { }

    public override string Phrase() => $"<color=#{_hex}>{base.Phrase()}</color>";
}
