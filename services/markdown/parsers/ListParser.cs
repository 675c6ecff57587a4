/*
 * Cuts list entries out of paragraphs and passes other blocks on.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel.Markdown;

/// <summary>"- Entry" and "1. Entry", one line each.</summary>
internal sealed class ListParser : IBlockParser
{
    private const string Marker = @"[*+-]|\d+[.]";

    /// <summary>
    /// Cut goes on with the text behind each entry, which begins with the line feed that ended it.
    /// "\A\n?" takes that in, or it would become a paragraph between two entries.
    /// </summary>
    private static readonly Regex _entry = ParserHelper.Pattern(
        $@"(?:(?<=\n)|\A\n?)(([ ]{{0,{ParserHelper.TabWidth - 1}}}((?:{Marker}))[ ]+)(?s:.+?)$)", RegexOptions.Multiline);

    public IEnumerable<IBlock> Parse(IBlock block) => block is TextBlock ? ParserHelper.Cut(block.Text, _entry, Entry) : [block];

    private static IBlock Entry(Match match)
    {
        // Group 2 is indent, marker and spaces: "  12. Text" gives "Text" and "12.".
        var (text, marker) = (match.Groups[1].Value[match.Groups[2].Length..], match.Groups[3].Value);

        // Nobody counts so far that a number has no room.
        return !marker.EndsWith('.') ? new UnorderedListBlock(text)
            : new OrderedListBlock(text, int.TryParse(marker[..^1], NumberStyles.None, CultureInfo.InvariantCulture, out var index) ? index : int.MaxValue);
    }
}
