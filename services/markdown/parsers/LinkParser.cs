using System.Text.RegularExpressions;

namespace Ostrel.Markdown;

/// <summary>"[text](address "title")" becomes a link of rich text.</summary>
internal sealed class LinkParser : IBlockParser, IStringParser
{
    private static readonly Regex _link = ParserHelper.Pattern(
        $@"(\[({ParserHelper.NestedBrackets})\]\([ ]*({ParserHelper.NestedParentheses})[ ]*((['""])(.*?)\5[ ]*)?\))");

    public IEnumerable<IBlock> Parse(IBlock block) => [block.ReplaceText(Parse(block.Text))];

    public string Parse(string text)
    {
        if (!text.Contains('[', StringComparison.Ordinal))
            return text;
        var linked = _link.Replace(text, Link);
        if (linked.Contains("](", StringComparison.Ordinal))
            Log.Warning($"A link has no end and stays as it is: {text}");
        return linked;
    }

    private static string Link(Match match)
    {
        // Texts from outside have word joiners that keep them from being tags. No address has any.
        var (text, address, title) = (match.Groups[2].Value, match.Groups[3].Value.Replace("\u2060", ""), match.Groups[6].Value);
        if (address.StartsWith('<') && address.EndsWith('>'))
            address = address[1..^1];

        // In an address these signs would end the tag.
        var target = address.Replace("\"", "%22").Replace("<", "%3C").Replace(">", "%3E");
        return $"<a href=\"{target}\"{(title.Length > 0 ? $" title=\"{AttributeEncode(title)}\"" : "")}>{(text.Length > 0 ? text : address)}</a>";
    }

    private static string AttributeEncode(string text) => text.Replace(">", "&gt;").Replace("<", "&lt;").Replace("\"", "&quot;").Replace("'", "&#39;");
}
