using System.Text.RegularExpressions;

namespace Ostrel.Markdown;

/// <summary>Three hyphens or more cut a text wherever they stand.</summary>
internal sealed class SeparatorParser : IBlockParser
{
    private static readonly Regex _separator = ParserHelper.Pattern(@"\s*-{3,}\s*");

    public IEnumerable<IBlock> Parse(IBlock block) => block.Text.Contains("---", StringComparison.Ordinal)
        ? ParserHelper.Cut(block.Text, _separator, static _ => new SeparatorBlock())
        : [block];
}
