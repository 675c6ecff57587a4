using System.Text.RegularExpressions;

namespace Ostrel.Markdown;

/// <summary>Takes blank lines and spaces from the beginning and the end of paragraphs, and drops those that are empty then.</summary>
internal sealed partial class LeadingParser : IBlockParser, IStringParser
{
    public IEnumerable<IBlock> Parse(IBlock block) =>
        block is not TextBlock ? [block] : Parse(block.Text) is { Length: > 0 } text ? [block.ReplaceText(text)] : [];

    public string Parse(string text) => string.Join("\n\n", Breaks().Split(text.Trim('\n')).Select(static paragraph => paragraph.TrimStart(' ')));

    [GeneratedRegex(@"\n{2,}")]
    private static partial Regex Breaks();
}
