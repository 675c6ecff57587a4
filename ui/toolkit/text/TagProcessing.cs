using System.Text;

namespace Ostrel;

/// <summary>Reads the tags of a rich text. What isn't a tag, or has no partner, stays text: nothing is lost but the styling.</summary>
public static class TagProcessing
{
    /// <summary>Stands where a link's colour will be written; as a colour it means nothing.</summary>
    public const string Placeholder = "<color=#XXXXXX>";

    public const string LinkClosing = "</a>";

    /// <summary>Takes no room and lets no line end at it, but after it nothing is a tag any more.</summary>
    private const char Joiner = '\u2060';

    private const string LinkOpening = "<a ";
    private const string ColorClosing = "</color>";

    /// <summary>Openings that run to the next "&gt;", with their closings; the first two are whole.</summary>
    private static readonly (string Opening, string Closing)[] _styles = [("<b>", "</b>"),
        ("<i>", "</i>"), ("<size", "</size>"), ("<color", ColorClosing), ("<material", "</material>")];

    public static TagProcessingResult Process(string str)
    {
        var (result, tags, open, links) = (new StringBuilder(), new List<(int Start, int Length)>(), new List<Open>(), new List<HrefInfo>());
        var linkCount = 0;
        for (var p = 0; p < str.Length;)
        {
            var length = str[p] == '<' ? Step(p) : 0;
            if (length == 0)
                result.Append(str[p]);
            p += Math.Max(length, 1);
        }

        var map = new bool[result.Length];
        foreach (var (start, length) in tags)
            map.AsSpan(start, length).Fill(true);
        foreach (var link in links)
        {
            var shown = map.AsSpan(0, link.StartInTextWithStyleTags).Count(false);
            (link.StartInTextWithNoTags, link.Length) = (shown, map.AsSpan(0, link.Length).Count(false) - shown);
        }
        links.Sort((a, b) => a.StartInTextWithStyleTags - b.StartInTextWithStyleTags);
        return new(result.ToString(), map, links);

        // The number of characters that were a tag.
        int Step(int p)
        {
            var rest = str.AsSpan(p);
            if (rest.StartsWith("<quad") && rest.IndexOf("/>") is >= 0 and var quad)
            {
                tags.Add((result.Length, quad + 2));
                result.Append(rest[..(quad + 2)]);
                return quad + 2;
            }
            if (rest.StartsWith(LinkOpening) && rest.IndexOf('>') is >= 0 and var end && rest.IndexOf(LinkClosing) > end)
            {
                open.Add(new(LinkClosing, result.Length, Placeholder.Length, Target(rest[..end]), linkCount++));
                result.Append(Placeholder);
                return end + 1;
            }
            foreach (var (opening, closing) in _styles)
            {
                if (rest.StartsWith(opening) && rest.IndexOf('>') is >= 0 and var last)
                {
                    open.Add(new(closing, result.Length, last + 1));
                    result.Append(rest[..(last + 1)]);
                    return last + 1;
                }
                if (rest.StartsWith(closing) && open.Count > 0 && open[^1].Closing == closing)
                {
                    Close(closing);
                    return closing.Length;
                }
            }
            if (!rest.StartsWith(LinkClosing) || open.FindLastIndex(one => one.Closing == LinkClosing) is not (>= 0 and var link))
                return 0;
            // Tags that cross the link's end have lost their partner.
            open.RemoveRange(link + 1, open.Count - link - 1);
            if (open[^1].Href is { } href)
                links.Add(new(href) { Number = open[^1].Number, StartInTextWithStyleTags = open[^1].Start, Length = result.Length });
            Close(ColorClosing);
            return LinkClosing.Length;
        }

        void Close(string closing)
        {
            tags.Add((open[^1].Start, open[^1].Length));
            tags.Add((result.Length, closing.Length));
            open.RemoveAt(open.Count - 1);
            result.Append(closing);
        }
    }

    /// <summary>Makes letters of all tags in a text from outside, before any of our own come to it. It looks the same as plain text would.</summary>
    public static string ToLetters(string foreign) => foreign.Replace("<", "<" + Joiner);

    /// <summary>Where a link begins; it ends with <see cref="LinkClosing"/>.</summary>
    public static string LinkTo(string url) =>
        // These signs would end the tag.
        $"<a href=\"{url.Replace("\"", "%22").Replace("<", "%3C").Replace(">", "%3E")}\">";

    /// <summary>Closes the tags that a cut has left open.</summary>
    public static string Fix(string str)
    {
        var open = new Stack<string>();
        for (var p = str.IndexOf('<'); p >= 0; p = p + 1 < str.Length ? str.IndexOf('<', p + 1) : -1)
        {
            var rest = str.AsSpan(p);
            foreach (var (opening, closing) in _styles)
            {
                if (rest.StartsWith(opening) && rest.Contains('>'))
                    open.Push(closing);
                else if (rest.StartsWith(closing) && open.TryPeek(out var expected) && expected == closing)
                    open.Pop();
            }
        }
        return open.Count == 0 ? str : str + string.Concat(open);
    }

    private static string? Target(ReadOnlySpan<char> tag)
    {
        const string Attribute = "href=\"";
        var start = tag.IndexOf(Attribute);
        if (start < 0)
            return null;
        tag = tag[(start + Attribute.Length)..];
        var end = tag.IndexOf('"');
        return end < 0 ? null : tag[..end].ToString();
    }

    private readonly record struct Open(string Closing, int Start, int Length, string? Href = null, int Number = 0);
}
