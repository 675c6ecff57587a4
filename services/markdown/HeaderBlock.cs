namespace Ostrel.Markdown;

/// <param name="level">1 to 6, the largest first.</param>
public sealed class HeaderBlock(string text, int level) : BaseBlock(text)
{
    public int Level { get; } = level;
    public override IBlock ReplaceText(string text) => new HeaderBlock(text, Level);
}
