namespace Ostrel.Markdown;

/// <summary>Cuts a text into blocks whose marks have become the tags of rich text.</summary>
public static partial class MarkdownParser
{
    public static IBlock[] Parse(string? text) => string.IsNullOrEmpty(text) ? [] : [new TextBlock(text)];
}
