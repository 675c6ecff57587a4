using System.Text.RegularExpressions;

namespace Ostrel.Markdown;

/// <summary>"**text**" and "__text__" become bold.</summary>
internal sealed partial class BoldParser : IBlockParser, IStringParser
{
    // No text has this sign any more.
    private const char Tag = '\u001A';

    private static readonly Regex _bold = ParserHelper.Pattern(@"(\*\*|__)(?=\S)(.+?[*_]*)(?<=\S)\1", RegexOptions.Singleline);

    public IEnumerable<IBlock> Parse(IBlock block) => [block.ReplaceText(Parse(block.Text))];

    public string Parse(string text)
    {
        if (!text.Contains("**", StringComparison.Ordinal) && !text.Contains("__", StringComparison.Ordinal))
            return text;

        // The address of a link may have such signs as well.
        var tags = new Queue<string>();
        var plain = Tags().Replace(text, match =>
        {
            tags.Enqueue(match.Value);
            return Tag.ToString();
        });
        return Marks().Replace(_bold.Replace(plain, "<b>$2</b>"), _ => tags.Dequeue());
    }

    [GeneratedRegex("</?[A-Za-z][^<>]*>")]
    private static partial Regex Tags();

    [GeneratedRegex("\u001A")]
    private static partial Regex Marks();
}
