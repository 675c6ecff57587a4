namespace Ostrel.NoctovaPro.UI.CompositeDateMessage;

/// <summary>A piece of rich text that can stand inside another.</summary>
public interface ICompositeMessage
{
    /// <summary>What it is put together from, without any nesting.</summary>
    ICompositeMessage[] Content();

    /// <summary>The finished rich text.</summary>
    string Phrase();
}
