/*
 * Passes the inner phrase on for subclasses to wrap, and counts as one piece so its markup stays
 * whole.
 */
namespace Ostrel.NoctovaPro.UI.CompositeDateMessage;

/// <summary>Puts something around a message.</summary>
public abstract class MessageDecorator(ICompositeMessage origin) : ICompositeMessage
{
    private readonly ICompositeMessage _origin = origin;

    public virtual ICompositeMessage[] Content() => [this];
    public virtual string Phrase() => _origin.Phrase();
}
