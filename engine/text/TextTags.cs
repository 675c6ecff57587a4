using System.Globalization;

namespace Ostrel;

/// <summary>How the text looks from <paramref name="Start"/> on. Colour none: that of the whole text.</summary>
internal readonly record struct TextPart(int Start, int Size, FontFace Face, Color? Color);

/// <summary>Takes the tags b, i, size and color out of a text. A tag counts only with its partner; anything else in angle brackets is text.</summary>
internal sealed class TextTags
{
    private static readonly string[] _names = ["b", "i", "size", "color"];

    private readonly Stack<Tag> _open = [];
    private readonly List<Tag> _tags = [];
    private readonly Stack<TextPart> _outer = [];

    /// <summary>The text without its tags, and for each of its units the place in the text as given; one more at the end.</summary>
    public List<char> Plain { get; } = [];
    public List<int> Source { get; } = [];
    public List<TextPart> Parts { get; } = [];

    public void Read(string text, in TextStyle style)
    {
        Plain.Clear();
        Source.Clear();
        Parts.Clear();
        FindTags(text);

        var part = new TextPart(0, style.Size, style.Face, null);
        Parts.Add(part);
        var next = 0;
        foreach (var tag in _tags)
        {
            Copy(text, next, tag.Start);
            next = tag.End;
            if (tag.IsClosing)
            {
                part = _outer.Pop();
            }
            else
            {
                _outer.Push(part);
                part = Apply(part, tag.Name, text.AsSpan(tag.Start, tag.End - tag.Start));
            }
            part = part with { Start = Plain.Count };
            if (Parts[^1].Start == part.Start)
                Parts.RemoveAt(Parts.Count - 1);
            Parts.Add(part);
        }
        Copy(text, next, text.Length);
        Source.Add(text.Length);
    }

    private void Copy(string text, int from, int to)
    {
        Plain.AddRange(text.AsSpan(from, to - from));
        for (var i = from; i < to; i++)
            Source.Add(i);
    }

    private void FindTags(string text)
    {
        _open.Clear();
        _tags.Clear();
        for (var start = text.IndexOf('<'); start >= 0; start = text.IndexOf('<', start + 1))
        {
            var length = text.AsSpan(start).IndexOf('>') + 1;
            if (length == 0)
                break;
            var tag = text.AsSpan(start + 1, length - 2);
            var isClosing = tag.StartsWith('/');
            var name = isClosing ? Array.IndexOf(_names, tag[1..].ToString()) : Opening(tag);
            if (name < 0 || tag.Contains('<'))
                continue;
            if (!isClosing)
            {
                _open.Push(new Tag(start, start + length, name, false));
            }
            else if (_open.Count > 0 && _open.Peek().Name == name)
            {
                _tags.Add(_open.Pop());
                _tags.Add(new Tag(start, start + length, name, true));
            }
        }
        _tags.Sort((a, b) => a.Start - b.Start);
    }

    /// <summary>b and i stand alone, size and color are followed by a value.</summary>
    private static int Opening(ReadOnlySpan<char> tag) => tag switch
    {
        "b" => 0,
        "i" => 1,
        _ when tag.StartsWith("size") => 2,
        _ when tag.StartsWith("color") => 3,
        _ => -1
    };

    /// <summary>A value that can't be read changes nothing.</summary>
    private static TextPart Apply(TextPart part, int name, ReadOnlySpan<char> tag)
    {
        var value = tag[(tag.IndexOf('=') + 1)..^1].Trim().Trim('"');
        return name switch
        {
            0 => part with { Face = part.Face is FontFace.Italic or FontFace.BoldItalic ? FontFace.BoldItalic : FontFace.Bold },
            1 => part with { Face = part.Face is FontFace.Bold or FontFace.BoldItalic ? FontFace.BoldItalic : FontFace.Italic },
            2 => int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var size) && size > 0 ? part with { Size = size } : part,
            _ => ReadColor(value) is { } color ? part with { Color = color } : part
        };
    }

    /// <summary>#RRGGBB, #RRGGBBAA or a name such as "red".</summary>
    private static Color? ReadColor(ReadOnlySpan<char> value)
    {
        if (System.Drawing.Color.FromName(value.ToString()) is { IsKnownColor: true, IsSystemColor: false } known)
            return new Color(known.R / 255f, known.G / 255f, known.B / 255f, known.A / 255f);
        if (value.Length is not (7 or 9) || value[0] != '#'
            || !uint.TryParse(value[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits))
            return null;
        if (value.Length == 7)
            bits = (bits << 8) | 255;
        return new Color((bits >> 24) / 255f, ((bits >> 16) & 255) / 255f, ((bits >> 8) & 255) / 255f, (bits & 255) / 255f);
    }

    private readonly record struct Tag(int Start, int End, int Name, bool IsClosing);
}
