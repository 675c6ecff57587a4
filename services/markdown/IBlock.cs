namespace Ostrel.Markdown;

/// <summary>A paragraph, heading, list entry, picture or line of a text.</summary>
public interface IBlock
{
    string Text { get; }

    /// <returns>The same kind of block with another text.</returns>
    IBlock ReplaceText(string text);
}
