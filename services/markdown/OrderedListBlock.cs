namespace Ostrel.Markdown;

/// <summary>An entry of a numbered list.</summary>
/// <param name="index">As it is written.</param>
public sealed class OrderedListBlock(string text, int index) : BaseBlock(text)
{
    public int Index { get; } = index;
    public override IBlock ReplaceText(string text) => new OrderedListBlock(text, Index);
}
