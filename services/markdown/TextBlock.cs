/*
 * Carries plain paragraphs, the one kind that HeaderParser and ListParser cut.
 */
namespace Ostrel.Markdown;

/// <summary>A paragraph.</summary>
public sealed class TextBlock(string text) : BaseBlock(text)
{
    public override IBlock ReplaceText(string text) => new TextBlock(text);
}
