/*
 * Joins the given texts, or the phrases of the given messages, once at construction; null texts
 * add nothing, and Phrase returns the stored string.
 */
namespace Ostrel.NoctovaPro.UI.CompositeDateMessage;

/// <summary>Plain text.</summary>
public class Message : ICompositeMessage
{
    private readonly string _text;

    public Message(params ICompositeMessage[] messages) => _text = string.Concat(messages.Select(static message => message.Phrase()));
    public Message(params string?[] texts) => _text = string.Concat(texts);

    public virtual ICompositeMessage[] Content() => [this];
    public virtual string Phrase() => _text;
}
