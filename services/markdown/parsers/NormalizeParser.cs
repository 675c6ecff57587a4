/*
 * Collects each line and writes it out only if it holds more than spaces, then closes the text
 * with three line feeds, so that patterns which need one also match in the last line.
 */
using System.Text;

namespace Ostrel.Markdown;

/// <summary>Ends every line with one line feed, empties lines without content and turns tabs into spaces.</summary>
internal sealed class NormalizeParser : IBlockParser, IStringParser
{
    /// <summary>
    /// BoldParser puts this sign in place of tags; one from the text itself would take a tag out of
    /// its queue.
    /// </summary>
    private const char Substitute = '\u001A';

    public IEnumerable<IBlock> Parse(IBlock block) => [block.ReplaceText(Parse(block.Text))];

    public string Parse(string text)
    {
        var (output, line, hasContent) = (new StringBuilder(text.Length + 3), new StringBuilder(), false);
        for (var i = 0; i < text.Length; i++)
        {
            switch (text[i])
            {
                case '\t':
                    // Fills up to the next multiple of four: after "ab" two spaces, after "abcd"
                    // four.
                    line.Append(' ', ParserHelper.TabWidth - (line.Length % ParserHelper.TabWidth));
                    break;
                // The line feed behind it ends the line; counting both would make two lines.
                case '\r' when i + 1 == text.Length || text[i + 1] == '\n':
                case Substitute:
                    break;
                case '\r':
                case '\n':
                    EndLine();
                    output.Append('\n');
                    break;
                default:
                    line.Append(text[i]);
                    hasContent |= text[i] != ' ';
                    break;
            }
        }
        EndLine();
        return output.Append("\n\n\n").ToString();

        void EndLine()
        {
            if (hasContent)
                output.Append(line);
            line.Clear();
            hasContent = false;
        }
    }
}
