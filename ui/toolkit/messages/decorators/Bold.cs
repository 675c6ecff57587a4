/*
 * Wraps the inner phrase in bold tags at each call.
 */
namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;

public sealed class Bold(ICompositeMessage text) : MessageDecorator(text)
{
    public override string Phrase() => $"<b>{base.Phrase()}</b>";
}
