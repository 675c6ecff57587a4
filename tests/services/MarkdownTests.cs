/*
 * Turns Markdown into blocks with MarkdownParser and compares them as short strings. Name writes a
 * block as its type, its level or number if it has one, and its text, so that a whole document can
 * be checked as a list. Where the input is faulty, the log is counted as well.
 */
using Ostrel.Markdown;
using Xunit;

namespace Ostrel.Tests;

public sealed class MarkdownTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly LogLines _log = new();

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    /// <summary>
    /// The same text is tried with each kind of line ending and must give the same blocks.
    /// </summary>
    [Theory]
    [InlineData("\n")]
    [InlineData("\r\n")]
    [InlineData("\r")]
    public void A_text_becomes_blocks(string end) =>
        Assert.Equal(["TextBlock Intro", "HeaderBlock2 Title", "UnorderedListBlock one", "UnorderedListBlock two", "OrderedListBlock1 first",
            "SeparatorBlock ", "TextBlock Last"], Blocks("Intro\n\n## Title ##\n\n* one\n- two\n\n1. first\n\n---\n\nLast".Replace("\n", end)));

    /// <summary>
    /// Blank input gives no block at all, hence the first row expects none. Marks inside an address
    /// stay untouched, while a quote in it becomes %22. A list number too great for an int stops at
    /// 2147483647.
    /// </summary>
    [Theory]
    [InlineData(" \t\r\n \n")]
    [InlineData("####### seven", "TextBlock ####### seven")]
    [InlineData("a --- b", "TextBlock a", "SeparatorBlock ", "TextBlock b")]
    [InlineData("**bold** and __too__, ** not", "TextBlock <b>bold</b> and <b>too</b>, ** not")]
    [InlineData("## **Big** [x](y)", "HeaderBlock2 <b>Big</b> <a href=\"y\">x</a>")]
    [InlineData("[http://a.b](<http://a.b>)", "TextBlock <a href=\"http://a.b\">http://a.b</a>")]
    [InlineData("[x](<\u2060http://a.b>)", "TextBlock <a href=\"http://a.b\">x</a>")]
    [InlineData("[](http://a.b 'A \"b\"')", "TextBlock <a href=\"http://a.b\" title=\"A &quot;b&quot;\">http://a.b</a>")]
    [InlineData("**[x](http://a/__b__)** [y](http://a/\"c__)", "TextBlock <b><a href=\"http://a/__b__\">x</a></b> <a href=\"http://a/%22c__\">y</a>")]
    [InlineData("99999999999. many", "OrderedListBlock2147483647 many")]
    public void Marks_become_tags(string text, params string[] blocks) => Assert.Equal(blocks, Blocks(text));

    [Fact]
    public void An_unclosed_link_costs_one_line()
    {
        // The unclosed link stays as it was typed, and the bold words after it are still
        // recognised.
        Assert.Equal(["TextBlock See [here](http://a and <b>there</b>"], Blocks("See [here](http://a and **there**"));
        Assert.Single(_log.All);
        // What would take for ever is given up.
        Assert.Single(MarkdownParser.Parse(new string('[', 30_000) + new string('(', 30_000)));
    }

    [Fact]
    public void Pictures_stand_between_paragraphs()
    {
        Ostrel.Service.Media.ImageContent content = new("en", null, "A *cloud*", [new("Me", null)], "x/", null, null, null);
        // Only p1 is in the list of pictures. The blanks around p2 and the quote mark before p1
        // must do no harm.
        var blocks = MarkdownParser.Parse("before\n\n> ![image](p1)\n\nafter ![image]( p2 )", [new("p1", content)], false);
        Assert.Equal(["TextBlock before", "TextImageBlock A *cloud*\n© Me", "TextBlock after", "TextImageBlock "], blocks.Select(Name));
        Assert.Equal(["p1", null], blocks.OfType<TextImageBlock>().Select(block => block.Image?.Id));
    }

    private static IEnumerable<string> Blocks(string text) => MarkdownParser.Parse(text).Select(Name);

    /// <summary>
    /// The casts give null for other kinds of block, and null prints as nothing: "HeaderBlock2
    /// Title" but "TextBlock Intro".
    /// </summary>
    private static string Name(IBlock block) =>
        $"{block.GetType().Name}{(block as HeaderBlock)?.Level}{(block as OrderedListBlock)?.Index} {block.Text}";
}
