/*
 * Sends a text, first as one paragraph, through a row of parsers, each fed the blocks that the one
 * before gave out. Pictures leave that row with only their ids. Resolve then looks them up and
 * builds their captions with the shorter row of string parsers.
 */
using System.Text.RegularExpressions;
using Ostrel.Service.Media;

namespace Ostrel.Markdown;

/// <summary>Cuts a text into blocks whose marks have become the tags of rich text.</summary>
public static class MarkdownParser
{
    /// <summary>
    /// The order matters: a heading matches only with a line feed behind it, which NormalizeParser
    /// adds at the end of the text and LeadingParser trims away again.
    /// </summary>
    private static readonly IBlockParser[] _before = [new NormalizeParser(), new HeaderParser(), new ListParser(), new LeadingParser(), new SeparatorParser()];
    /// <summary>
    /// Links come first, because BoldParser sets finished tags aside and so leaves "__" in an
    /// address alone.
    /// </summary>
    private static readonly IBlockParser[] _after = [new LinkParser(), new BoldParser()];
    private static readonly IBlockParser[] _blockParsers = [.. _before, .. _after];
    /// <summary>
    /// Pictures go before links, or LinkParser would take the "[image](id)" in them for a link.
    /// </summary>
    private static readonly IBlockParser[] _blockWithImagesParsers = [.. _before, new TextImageParser(), .. _after];
    private static readonly IStringParser[] _stringParsers = [new NormalizeParser(), new LeadingParser(), new LinkParser(), new BoldParser()];

    public static IBlock[] Parse(string? text) => ParseBlocks(text, _blockParsers);

    /// <summary>With pictures between the paragraphs.</summary>
    /// <param name="images">Where they are looked for by their ids.</param>
    /// <param name="skipBlockInitialization">Leaves them without picture and text.</param>
    public static IBlock[] Parse(string? text, MediaItem<ImageContent>[]? images, bool skipBlockInitialization)
    {
        var blocks = ParseBlocks(text, _blockWithImagesParsers);
        return skipBlockInitialization ? blocks : [.. blocks.Select(block => block is TextImageBlock image ? Resolve(image, images) : block)];
    }

    private static IBlock[] ParseBlocks(string? text, IBlockParser[] parsers)
    {
        if (string.IsNullOrEmpty(text))
            return [];
        try
        {
            IBlock[] blocks = [new TextBlock(text)];
            // The spread runs the lazy parsers right here, so that a timeout of their patterns is
            // caught below.
            foreach (var parser in parsers)
                blocks = [.. blocks.SelectMany(parser.Parse)];
            return blocks;
        }
        catch (RegexMatchTimeoutException)
        {
            Log.Error($"The marks of a text can't be read, so it is shown with them: {text[..Math.Min(text.Length, 100)]}");
            return [new TextBlock(text)];
        }
    }

    private static string ParseText(string text, IStringParser[] parsers)
    {
        // An empty text stays empty; NormalizeParser would make three line feeds of it.
        foreach (var parser in parsers)
            if (text.Length > 0)
                text = parser.Parse(text);
        return text;
    }

    private static TextImageBlock Resolve(TextImageBlock block, MediaItem<ImageContent>[]? images)
    {
        if (images?.FirstOrDefault(image => image?.Id == block.ImageId) is not { } found)
        {
            var message = $"MarkdownParser.Parse(): Can't set imageBlock with id = {block.ImageId}. Image array "
                + (images is { Length: > 0 } ? "does not contain image with this id." : "is empty or null.");
            Log.Error(message);
            CrashReporterHelper.LogException(new FormatException(message));
            return block.SetImage(null, "");
        }
        var caption = block.HasText && found.Content?.Description is { } description ? ParseText(description, _stringParsers) : "";
        var author = found.Content?.Copyrights?.FirstOrDefault()?.Author;
        // Caption "A" and author "B" give "A", a line feed and "© B"; an empty part leaves no
        // blank line.
        return block.SetImage(found, string.Join('\n', new[] { caption, string.IsNullOrEmpty(author) ? "" : "© " + author }.Where(line => line.Length > 0)));
    }
}
