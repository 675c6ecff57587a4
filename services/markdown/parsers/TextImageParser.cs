using System.Text.RegularExpressions;

namespace Ostrel.Markdown;

/// <summary>"![image](id)" is a picture alone, and one with its description after ">".</summary>
internal sealed class TextImageParser : IBlockParser
{
    private static readonly Regex _image = ParserHelper.Pattern($@"\s*((>\s?)?!\[image\]\([ ]*({ParserHelper.NestedParentheses})[ ]*\))\s*");

    public IEnumerable<IBlock> Parse(IBlock block) => block.Text.Contains("![image]", StringComparison.Ordinal)
        ? ParserHelper.Cut(block.Text, _image, static match => new TextImageBlock("", match.Groups[3].Value, match.Groups[2].Success))
        : [block];
}
