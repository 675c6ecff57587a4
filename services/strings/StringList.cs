/*
 * Keeps texts by key and turns them into table text and back. The Read overloads meet in the one
 * that takes an IStringReader: it asks ReadNextToken what comes next, lets StringHelper read the
 * rest of a string or comment, and gathers key and value until a semicolon hands them to Add.
 * Writing goes the other way through Line, whose escapes ReadText undoes. Keys are compared
 * ordinally, so "Key" and "KEY" are two entries.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Ostrel;

/// <summary>A table of texts by key, in the order of its file: <c>"KEY" = "text";</c> with comments as in C.</summary>
public sealed class StringList : IEnumerable<KeyValuePair<string, string>>
{
    private readonly Dictionary<string, string> _items;

    public StringList() => _items = new Dictionary<string, string>(StringComparer.Ordinal);

    /// <summary>
    /// Copies the entries, so later changes to the given dictionary don't show here.
    /// </summary>
    public StringList(IDictionary<string, string> items)
    {
        ArgumentNullException.ThrowIfNull(items);
        _items = new Dictionary<string, string>(items, StringComparer.Ordinal);
    }

    public int Count => _items.Count;
    /// <summary>
    /// A live view, not a snapshot: later calls of Add, Remove and Clear show in it.
    /// </summary>
    public IReadOnlyDictionary<string, string> Items => _items;
    /// <summary>
    /// Throws KeyNotFoundException for a key that isn't there; TryGetValue is the way to ask
    /// without that.
    /// </summary>
    public string this[string key] => _items[key];

    public bool Contains(string key) => _items.ContainsKey(key);
    public bool TryGetValue(string key, [MaybeNullWhen(false)] out string value) => _items.TryGetValue(key, out value);
    public IReadOnlyCollection<string> GetKeys() => _items.Keys;

    /// <summary>An empty text never replaces one that is there.</summary>
    public void Add(string key, string value)
    {
        // "A" = "x" followed by "A" = "" leaves x, while the reverse order ends with x too. An
        // empty text is still stored for a new key, so Contains finds it.
        if (value.Length > 0 || !_items.ContainsKey(key))
            _items[key] = value;
    }

    /// <summary>
    /// After a removal a new key may take the freed place, so the entries need no longer come in
    /// the order they were added.
    /// </summary>
    public bool Remove(string key) => _items.Remove(key);
    public void Clear() => _items.Clear();
    /// <summary>
    /// Escaped but without the quotes around it. A missing key throws, as with the indexer.
    /// </summary>
    public string? GetSecureStringValue(string key) => StringHelper.GetSecureString(this[key]);

    public void Write(StringBuilder output)
    {
        ArgumentNullException.ThrowIfNull(output);
        foreach (var entry in _items)
            output.Append(Line(entry));
    }

    /// <summary>Each entry ends with the writer's own line break besides.</summary>
    public void Write(TextWriter output)
    {
        ArgumentNullException.ThrowIfNull(output);
        foreach (var entry in _items)
            output.WriteLine(Line(entry));
    }

    /// <summary>
    /// Read takes this text back to the same entries, provided no key is empty.
    /// </summary>
    public override string ToString()
    {
        var output = new StringBuilder();
        Write(output);
        return output.ToString();
    }

    public IEnumerator<KeyValuePair<string, string>> GetEnumerator() => _items.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <exception cref="FormatException">The text isn't a table; the message says where.</exception>
    public static StringList Read(string? text) => Read(StringHelper.CreateReader(text));

    /// <exception cref="FormatException">The text isn't a table; the message says where.</exception>
    public static StringList Read(TextReader reader) => Read(StringHelper.CreateReader(reader));

    /// <exception cref="FormatException">The text isn't a table; the message says where.</exception>
    public static StringList Read(IStringReader reader)
    {
        ArgumentNullException.ThrowIfNull(reader);
        var table = new StringList();
        // Shared by all strings of the table; ReadText empties them before each use.
        var (body, number) = (new StringBuilder(), new StringBuilder());
        string? key = null, value = null;
        // True from the equals sign to the semicolon. It decides whether the next string is a key
        // or a value.
        var assigned = false;
        while (true)
        {
            // Each case leaves the reader on the last character it used, so that the next token
            // starts right behind it.
            switch (ReadNextToken(reader))
            {
                case StringListToken.String:
                    // Tested before the string is read, so the position is that of its opening
                    // quote. It catches "A" = "b" "c", where the semicolon is missing.
                    if (key != null && value != null)
                        throw new FormatException($"Invalid definition found at: ({reader.Line}:{reader.LineOffset})");
                    var text = ReadText(reader, body, number);
                    if (assigned)
                        value = text;
                    else if (key != null)
                        throw new FormatException("Missing identity operator");
                    else
                        key = text;
                    break;
                case StringListToken.Identity:
                    if (assigned)
                        throw new FormatException("Double identity operator found");
                    // Refuses = "x" and "" = "x". From here on an assigned entry has a key that
                    // isn't empty, which the semicolon and end cases build on.
                    if (string.IsNullOrEmpty(key))
                        throw new FormatException("Empty assignment found");
                    assigned = true;
                    break;
                // With no key pending a semicolon means nothing, so a second one after an entry is
                // passed over.
                case StringListToken.Semicolon when string.IsNullOrEmpty(key):
                    break;
                case StringListToken.Semicolon:
                    if (!assigned)
                        throw new FormatException($"Single text without valid assignment found: \"{key}\"");
                    // "A" = ; ends here with the exception, since no string followed the equals
                    // sign. A repeated key is no error: Add settles which text stays.
                    table.Add(key, value ?? throw new FormatException($"Incomplete definition at: ({reader.Line}:{reader.LineOffset})"));
                    (key, value, assigned) = (null, null, false);
                    break;
                case StringListToken.CommentLine:
                    // The result can be dropped, here and below: when the text ends inside the
                    // comment, the reader stays at the end and the next token is Eof.
                    StringHelper.ReadCommentChars(reader, multiline: false);
                    break;
                case StringListToken.CommentMultiline:
                    StringHelper.ReadCommentChars(reader, multiline: true);
                    break;
                case StringListToken.Eof:
                    // Only a semicolon clears this flag, so the last entry needs one as well: "A"
                    // = "b" at the very end is refused.
                    if (assigned)
                        throw new FormatException("Missing value for key at the end of the file");
                    return string.IsNullOrEmpty(key) ? table : throw new FormatException("Missing definition for key at the of the file");
                default:
                    throw new FormatException($"Invalid token found at ({reader.Line}:{reader.LineOffset})");
            }
        }
    }

    /// <summary>
    /// Reads just enough to tell the kind. After String the reader stands on the opening quote and
    /// after a comment token on its second character; the caller must read the rest before asking
    /// again.
    /// </summary>
    public static StringListToken ReadNextToken(IStringReader reader)
    {
        if (StringHelper.ReadWhiteChars(reader))
            return StringListToken.Eof;
        switch (reader.CurrentChar)
        {
            case ';':
                return StringListToken.Semicolon;
            case '=':
                return StringListToken.Identity;
            case '"':
                return StringListToken.String;
            case '/':
                // A slash alone says nothing, so one more character is read. That moves the reader
                // on, and the message takes 1 off the offset to point at the slash.
                return reader.ReadNext() switch
                {
                    '*' => StringListToken.CommentMultiline,
                    '/' => StringListToken.CommentLine,
                    _ => throw new FormatException($"Invalid comment token at ({reader.Line}:{reader.LineOffset - 1})"),
                };
            default:
                return StringListToken.Invalid;
        }
    }

    /// <summary>
    /// Key and value are both escaped, so a quote or line break in them can't end the string early:
    /// the value a"b is written as "a\"b". The line break is the same on each platform.
    /// </summary>
    private static string Line(KeyValuePair<string, string> entry) =>
        $"\"{StringHelper.GetSecureString(entry.Key)}\" = \"{StringHelper.GetSecureString(entry.Value)}\";\r\n";

    /// <summary>
    /// Expects the opening quote to have been read already, and reads through the closing one. Line
    /// breaks between the quotes are allowed and become part of the text.
    /// </summary>
    private static string ReadText(IStringReader reader, StringBuilder body, StringBuilder number)
    {
        body.Clear();
        number.Clear();
        return StringHelper.ReadStringChars(reader, body, number, errorOnNewLine: false, out _, out _) switch
        {
            StringHelperStatusCode.Success => body.ToString(),
            StringHelperStatusCode.UnexpectedEoF => throw new FormatException($"Unexpected end of file while reading a string: \"{body}\""),
            StringHelperStatusCode.UnexpectedNewLine => throw new FormatException($"Unexpected new line character in the middle of a string: \"{body}\""),
            StringHelperStatusCode.UnknownEscapedChar =>
                throw new FormatException($"Unknown escape combination: {reader.CurrentChar} at line {reader.Line + 1}"),
            StringHelperStatusCode.TooShortEscapedChar => throw new FormatException($"Invalid escape definition of Unicode character: {reader.CurrentChar}"),
            _ => throw new FormatException($"Too long Unicode number definition: {number}"),
        };
    }
}
