using System.Text.RegularExpressions;

namespace Ostrel.Markdown;

/// <summary>What the parsers have in common.</summary>
internal static class ParserHelper
{
    /// <summary>Columns of a tab.</summary>
    public const int TabWidth = 4;

    // Brackets within brackets.
    private const int NestDepth = 6;

    // Texts come from a server too. No honest one needs so long, not even on a busy machine.
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(5);

    /// <summary>Anything in which all square brackets have their partner.</summary>
    public static string NestedBrackets { get; } = RepeatString(@"(?>[^\[\]]+|\[", NestDepth) + RepeatString(@"\])*", NestDepth);

    /// <summary>The same for round ones, without white space.</summary>
    public static string NestedParentheses { get; } = RepeatString(@"(?>[^()\s]+|\(", NestDepth) + RepeatString(@"\))*", NestDepth);

    public static Regex Pattern(string pattern, RegexOptions options = RegexOptions.None) =>
        new(pattern, options | RegexOptions.Compiled | RegexOptions.CultureInvariant, _patience);

    /// <summary>Makes blocks of all places that match; what stands between them becomes paragraphs.</summary>
    public static IEnumerable<IBlock> Cut(string text, Regex pattern, Func<Match, IBlock> make)
    {
        while (pattern.Match(text) is { Success: true } match)
        {
            if (match.Index > 0)
                yield return new TextBlock(text[..match.Index]);
            yield return make(match);
            text = text[(match.Index + match.Length)..];
        }
        if (text.Length > 0)
            yield return new TextBlock(text);
    }

    private static string RepeatString(string text, int count) => string.Concat(Enumerable.Repeat(text, count));
}
