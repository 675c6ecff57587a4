/*
 * Steps through a text held in memory, with null taken as empty. The position runs from -1, before
 * the first character, to the length of the text, where it stays however often ReadNext is called;
 * IsEof goes by it, so a 0 character within the text isn't mistaken for the end.
 */
namespace Ostrel;

/// <summary>Reads a text. A new line begins with the character after the line feed; a carriage return alone ends none.</summary>
public sealed class StringReaderWrapper(string? text) : IStringReader
{
    private readonly string _text = text ?? "";
    private int _position = -1;
    /// <summary>
    /// The last character was a line feed. The count moves on only with the next one: in "a\nb" the
    /// line feed is at 0:1 and b at 1:0.
    /// </summary>
    private bool _newLine;

    public char CurrentChar => _position >= 0 && _position < _text.Length ? _text[_position] : '\0';
    public bool IsEmpty => _text.Length == 0;
    public bool IsEof => _position >= _text.Length;
    public int Line { get; private set; }
    public int LineOffset { get; private set; } = -1;

    public char ReadNext()
    {
        if (_position < _text.Length)
            _position++;
        if (IsEof)
            return '\0';
        if (_newLine)
            (Line, LineOffset) = (Line + 1, -1);
        LineOffset++;
        _newLine = _text[_position] == '\n';
        return _text[_position];
    }

    public string? ReadLine()
    {
        if (_position + 1 >= _text.Length)
        {
            _position = _text.Length;
            return null;
        }
        // The loop stops on the line end or past the text, so the slice leaves the line end out.
        // For "\r\n" the line feed is then read as well, or the next call would return an empty
        // line.
        var start = _position + 1;
        while (ReadNext() is not ('\r' or '\n') && !IsEof)
        { }
        var line = _text[start..Math.Min(_position, _text.Length)];
        if (CurrentChar == '\r' && _position + 1 < _text.Length && _text[_position + 1] == '\n')
            ReadNext();
        return line;
    }
}
