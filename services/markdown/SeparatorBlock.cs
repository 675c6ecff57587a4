namespace Ostrel.Markdown;

/// <summary>A line between two parts of a text.</summary>
public sealed class SeparatorBlock() : BaseBlock("")
{
    public override IBlock ReplaceText(string text) => this;
}
