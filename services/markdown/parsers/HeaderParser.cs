/*
 * Cuts headings out of paragraphs and passes other blocks on.
 */
using System.Text.RegularExpressions;

namespace Ostrel.Markdown;

/// <summary>"## Title"</summary>
internal sealed class HeaderParser : IBlockParser
{
    /// <summary>
    /// Closing hashes are dropped: "## Title ##" and a line feed give level 2 and "Title".
    /// </summary>
    private static readonly Regex _header = ParserHelper.Pattern(@"^(\#{1,6})[ ]+(.+?)[ ]*\#*\n+", RegexOptions.Multiline);

    public IEnumerable<IBlock> Parse(IBlock block) => block is TextBlock
        ? ParserHelper.Cut(block.Text, _header, static match => new HeaderBlock(match.Groups[2].Value, match.Groups[1].Length))
        : [block];
}
