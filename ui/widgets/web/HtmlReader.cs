/*
 * Turns HTML into a flat list of Markdown blocks. Read parses the page and walks the tree under
 * its body with a stack, calling Enter before an element's children, Write for text and Leave
 * after the children. Text gathers in one buffer until an element that stands on lines of its own
 * opens or closes; EndBlock then makes a block of the kind chosen last. Each Read has its own
 * reader, because this state only makes sense along one walk.
 */
using System.Text;
using AngleSharp.Dom;
using AngleSharp.Html.Parser;
using Ostrel.Markdown;

namespace Ostrel;

/// <summary>Takes the headings, paragraphs, lists and links from a page, and leaves out all else. Nothing is fetched and nothing runs.</summary>
/// <param name="target">Where a link of the page leads; none for one that leads nowhere, whose text stays.</param>
internal sealed class HtmlReader(Func<string, string?> target)
{
    private static readonly HashSet<string> _hidden =
    [
        "script", "style", "template", "title", "svg", "math", "img", "video", "audio", "canvas", "iframe", "object", "embed", "select", "textarea", "datalist",
    ];

    private static readonly HashSet<string> _lines =
    [
        "address", "article", "aside", "blockquote", "body", "caption", "dd", "details", "div", "dl", "dt", "fieldset", "figcaption", "figure", "footer",
        "form", "h1", "h2", "h3", "h4", "h5", "h6", "header", "hr", "li", "main", "nav", "ol", "p", "pre", "section", "summary", "table",
        "td", "th", "tr", "ul",
    ];

    private readonly List<IBlock> _blocks = [];
    private readonly StringBuilder _text = new();
    /// <summary>
    /// Marks of the open lists, the innermost on top: the number of the next entry, or int.MinValue
    /// for bullets.
    /// </summary>
    private readonly Stack<int> _entries = new();
    private Func<string, IBlock> _kind = Paragraph;
    private string? _link;

    // Where the text ends in a link that may go on.
    private int _linkEnd;
    /// <summary>
    /// True at the start of a block and after white space, so a further gap is dropped even when it
    /// begins another text node.
    /// </summary>
    private bool _hasGap = true;

    public static IReadOnlyList<IBlock> Read(string html, Func<string, string?> target)
    {
        using var page = new HtmlParser().ParseDocument(html);
        var reader = new HtmlReader(target);

        // Pages may be nested deeper than calls.
        var open = new Stack<(INode Node, int Child)>();
        if (page.Body != null)
            open.Push((page.Body, 0));
        while (open.TryPop(out var at))
        {
            if (at.Child == at.Node.ChildNodes.Length)
            {
                reader.Leave(at.Node.NodeName.ToLowerInvariant());
                continue;
            }

            // Put back with its next child noted before the current child goes on top, so the walk
            // resumes behind that child.
            open.Push(at with { Child = at.Child + 1 });
            var node = at.Node.ChildNodes[at.Child];
            if (node is IText words)
                reader.Write(words.Data);
            else if (node is IElement element && reader.Enter(element))
                open.Push((node, 0));
        }

        return reader._blocks;
    }

    /// <returns>False for what isn't shown.</returns>
    private bool Enter(IElement element)
    {
        var name = element.LocalName;
        if (_hidden.Contains(name) || element.HasAttribute("hidden"))
            return false;
        // Text before the element belongs to the old kind, so it is flushed before the kind
        // changes below.
        if (_lines.Contains(name))
            EndBlock();
        switch (name)
        {
            case ['h', >= '1' and <= '6']:
                var level = name[1] - '0';
                _kind = text => new HeaderBlock(text, level);
                break;
            case "ol":
                _entries.Push(int.TryParse(element.GetAttribute("start"), out var first) ? first : 1);
                break;
            case "ul":
                _entries.Push(int.MinValue);
                break;
            // The guard pops the mark even when it stands for bullets, so the case below pushes it
            // back. With a start of 5, two entries take 5 and 6 and leave 7.
            case "li" when _entries.TryPop(out var number) && number != int.MinValue:
                _entries.Push(number + 1);
                _kind = text => new OrderedListBlock(text, number);
                break;
            case "li":
                _entries.Push(int.MinValue);
                _kind = static text => new UnorderedListBlock(text);
                break;
            // No text has the length -1, so the first words of a link open a tag of their own.
            case "a":
                (_link, _linkEnd) = (element.GetAttribute("href") is { } address ? target(address) : null, -1);
                break;
            case "br":
                (_hasGap, _) = (true, _text.Append('\n'));
                break;
        }

        return true;
    }

    private void Leave(string name)
    {
        if (name == "a")
            _link = null;
        if (!_lines.Contains(name))
            return;
        EndBlock();
        if (name is "ol" or "ul")
            _entries.TryPop(out _);
        // An entry or heading without text hasn't used up its kind, which would otherwise pass to
        // the text after it.
        if (name is "li" or ['h', >= '1' and <= '6'])
            _kind = Paragraph;
    }

    private void Write(string words)
    {
        var shown = new StringBuilder(words.Length);
        foreach (var sign in words)
        {
            var isGap = sign is ' ' or '\n' or '\t' or '\r' or '\f';
            if (!isGap)
                shown.Append(sign);
            else if (!_hasGap)
                shown.Append(' ');
            _hasGap = isGap;
        }

        if (shown.Length == 0)
            return;
        var letters = TagProcessing.ToLetters(shown.ToString());
        if (_link == null)
        {
            _text.Append(letters);
            return;
        }

        // Bold words in a link don't make two of it.
        if (_linkEnd == _text.Length)
            _text.Length -= TagProcessing.LinkClosing.Length;
        else
            _text.Append(TagProcessing.LinkTo(_link));
        // As long as the text still has this length, further words of the link first cut off the
        // closing tag and then add it again behind them.
        _linkEnd = _text.Append(letters).Append(TagProcessing.LinkClosing).Length;
    }

    private void EndBlock()
    {
        var text = _text.ToString().Trim();
        _text.Clear();
        (_hasGap, _linkEnd) = (true, -1);
        // The kind stays when there is no text: a p inside an li ends an empty block first, and
        // its words must still become the entry.
        if (text.Length == 0)
            return;
        _blocks.Add(_kind(text));

        // What follows in an entry or heading stands below it.
        _kind = Paragraph;
    }

    private static IBlock Paragraph(string text) => new TextBlock(text);
}
