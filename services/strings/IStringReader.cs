namespace Ostrel;

/// <summary>Characters one after the other, with the place in the text for messages. Lines and offsets count from 0.</summary>
public interface IStringReader
{
    /// <summary>The next character; 0 at the end.</summary>
    char ReadNext();

    /// <summary>The rest of the line without its end; null at the end of the text.</summary>
    string? ReadLine();

    /// <summary>What was read last; 0 before the first character and after the end.</summary>
    char CurrentChar { get; }

    /// <summary>There never was a character.</summary>
    bool IsEmpty { get; }

    /// <summary>The last reading ran past the end.</summary>
    bool IsEof { get; }
    int Line { get; }

    /// <summary>-1 before the first character of a line.</summary>
    int LineOffset { get; }
}
