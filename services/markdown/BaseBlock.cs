/*
 * Keeps the text fixed; parsers get a changed one through ReplaceText.
 */
namespace Ostrel.Markdown;

public abstract class BaseBlock(string text) : IBlock
{
    public string Text { get; } = text;
    public abstract IBlock ReplaceText(string text);
}
