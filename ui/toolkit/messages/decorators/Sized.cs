/*
 * Wraps the inner phrase in a size tag, looking the key up in the styles at each Phrase call, not
 * at construction.
 */
using System.Globalization;

namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;

/// <summary>A font size of the styles.</summary>
public sealed class Sized(string sizeTag, ICompositeMessage text) : MessageDecorator(text)
{
    private readonly string _sizeTag = sizeTag;

    public override string Phrase() => string.Create(CultureInfo.InvariantCulture, $"<size={Styles.Instance.FontSizeByKey(_sizeTag)}>{base.Phrase()}</size>");
}
