namespace Ostrel.Markdown;

/// <summary>An entry of a list with bullets.</summary>
public sealed class UnorderedListBlock(string text) : BaseBlock(text)
{
    public override IBlock ReplaceText(string text) => new UnorderedListBlock(text);
}
