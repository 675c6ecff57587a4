using System.Globalization;

namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;

/// <summary>A link with a number, by which the one who shows the text knows what it leads to.</summary>
public sealed class Href(int index, ICompositeMessage text) : MessageDecorator(text)
{
    private readonly int _index = index;

    public override string Phrase() => string.Create(CultureInfo.InvariantCulture, $"<a href=\"{_index}\">{base.Phrase()}</a>");
}
