using System.Globalization;
using System.Text;

namespace Ostrel;

/// <summary>Character by character: white space, quoted strings and comments of string tables.</summary>
public static class StringHelper
{
    public const string HexDigits = "0123456789abcdefABCDEF";
    public const string UnsecureChars = "\"\\\b\t\r\n\f";

    // The character behind the backslash, and what it stands for.
    private const string Escapes = "\"'/\\bfnrt";
    private const string Escaped = "\"'/\\\b\f\n\r\t";

    public static IStringReader CreateReader(string? text) => new StringReaderWrapper(text);

    public static IStringReader CreateReader(TextReader reader)
    {
        ArgumentNullException.ThrowIfNull(reader);
        return new StringReaderWrapper(reader.ReadToEnd());
    }

    /// <summary>The text as it stands between quotes.</summary>
    public static string? GetSecureString(string? value)
    {
        if (string.IsNullOrEmpty(value) || value.AsSpan().IndexOfAny(UnsecureChars) < 0)
            return value;
        var secure = new StringBuilder(value.Length + 8);
        foreach (var c in value)
        {
            if (UnsecureChars.Contains(c))
                secure.Append('\\').Append(Escapes[Escaped.IndexOf(c)]);
            else
                secure.Append(c);
        }
        return secure.ToString();
    }

    public static void WriteSecureString(TextWriter writer, string? value) => writer.Write(GetSecureString(value));

    /// <summary>True at the end of the text, false on a character that isn't white; that one is then the current one.</summary>
    public static bool ReadWhiteChars(IStringReader reader, out int count)
    {
        count = 0;
        while (true)
        {
            var c = reader.ReadNext();
            if (reader.IsEof)
                return true;
            if (!char.IsWhiteSpace(c))
                return false;
            count++;
        }
    }

    public static bool ReadWhiteChars(IStringReader reader) => ReadWhiteChars(reader, out _);

    /// <summary>The body of a string after its opening quote.</summary>
    public static StringHelperStatusCode ReadStringChars(IStringReader reader, StringBuilder output, StringBuilder? numberBuffer, bool errorOnNewLine,
        out int lastLine, out int lastOffset)
    {
        numberBuffer ??= new StringBuilder();
        while (true)
        {
            (lastLine, lastOffset) = (reader.Line, reader.LineOffset);
            var c = reader.ReadNext();
            if (reader.IsEof)
                return StringHelperStatusCode.UnexpectedEoF;
            if (c == '"')
                return StringHelperStatusCode.Success;
            if (errorOnNewLine && c is '\r' or '\n')
                return StringHelperStatusCode.UnexpectedNewLine;
            if (c != '\\')
            {
                output.Append(c);
                continue;
            }

            (lastLine, lastOffset) = (reader.Line, reader.LineOffset);
            c = reader.ReadNext();
            if (reader.IsEof)
                return StringHelperStatusCode.UnexpectedEoF;
            if (c is 'u' or 'U')
            {
                numberBuffer.Clear();
                bool more;
                do
                {
                    var status = ReadStringUnicodeCharacter(reader.ReadNext(), output, numberBuffer, out more);
                    if (status != StringHelperStatusCode.Success)
                        return status;
                }
                while (more);
            }
            else if (Escapes.IndexOf(c) is >= 0 and var escape)
                output.Append(Escaped[escape]);
            else
                return StringHelperStatusCode.UnknownEscapedChar;
        }
    }

    /// <summary>Takes one digit of a four-digit character; <paramref name="more"/> while some are wanted.</summary>
    public static StringHelperStatusCode ReadStringUnicodeCharacter(char c, StringBuilder output, StringBuilder number, out bool more)
    {
        var isDigit = HexDigits.Contains(c);
        if (isDigit)
            number.Append(c);
        more = isDigit && number.Length < 4;
        return more ? StringHelperStatusCode.Success : AddUnicodeChar(output, number, true);
    }

    public static StringHelperStatusCode AddUnicodeChar(StringBuilder output, StringBuilder number, bool clearNumber)
    {
        if (number.Length != 4)
            return number.Length < 4 ? StringHelperStatusCode.TooShortEscapedChar : StringHelperStatusCode.TooLongEscapedChar;
        if (!ushort.TryParse(number.ToString(), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var unit))
            return StringHelperStatusCode.UnknownEscapedChar;
        output.Append((char)unit);
        if (clearNumber)
            number.Clear();
        return StringHelperStatusCode.Success;
    }

    /// <summary>Skips a comment after its opening; true when the text ended in it.</summary>
    public static bool ReadCommentChars(IStringReader reader, bool multiline)
    {
        var previous = '\0';
        while (true)
        {
            var c = reader.ReadNext();
            if (reader.IsEof)
                return true;
            if (multiline ? previous == '*' && c == '/' : c is '\r' or '\n')
                return false;
            previous = c;
        }
    }

    /// <summary>Digits, signs, a point and an exponent. What ends them is read too, and is then the current character, as with the two below.</summary>
    public static void ReadDecimalNumberChars(IStringReader reader, StringBuilder output) =>
        ReadWhile(reader, output, static c => char.IsDigit(c) || c is '+' or '-' or '.' or 'E' or 'e');

    /// <summary>Digits and signs.</summary>
    public static void ReadIntegerNumberChars(IStringReader reader, StringBuilder output) =>
        ReadWhile(reader, output, static c => char.IsDigit(c) || c is '+' or '-');

    /// <summary>Letters.</summary>
    public static void ReadKeywordChars(IStringReader reader, StringBuilder output) => ReadWhile(reader, output, char.IsLetter);

    /// <summary>Removes white space at both ends, in place.</summary>
    public static void Trim(StringBuilder text)
    {
        var (start, end) = (0, text.Length);
        while (end > 0 && char.IsWhiteSpace(text[end - 1]))
            end--;
        while (start < end && char.IsWhiteSpace(text[start]))
            start++;
        text.Length = end;
        text.Remove(0, start);
    }

    private static void ReadWhile(IStringReader reader, StringBuilder output, Func<char, bool> isMeant)
    {
        for (var c = reader.ReadNext(); !reader.IsEof && isMeant(c); c = reader.ReadNext())
            output.Append(c);
    }
}
