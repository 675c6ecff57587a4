using System.Globalization;

namespace Ostrel.Astronomy;

/// <summary>Reads a table of a theory: plain text inside this library, one row a line, its values separated by single blanks.</summary>
/// <remarks>Lines that begin with # are comments. A damaged table is a fault of the build and throws.</remarks>
internal ref struct TheoryTable
{
    private ReadOnlySpan<byte> text;
    private ReadOnlySpan<byte> row;

    /// <summary>Opens a table by its file name.</summary>
    public static unsafe TheoryTable Open(string name)
    {
        // The text stands in memory as long as the library: no copy is needed.
        using var stream = (UnmanagedMemoryStream?)typeof(TheoryTable).Assembly.GetManifestResourceStream(name)
            ?? throw new FileNotFoundException($"The table {name} is missing in this build.");
        return new TheoryTable { text = new ReadOnlySpan<byte>(stream.PositionPointer, checked((int)stream.Length)) };
    }

    /// <summary>The running row has more values.</summary>
    public readonly bool HasMore => !row.IsEmpty;

    /// <summary>Goes to the next row; false at the end.</summary>
    public bool NextRow()
    {
        do
        {
            if (text.IsEmpty)
            {
                return false;
            }

            row = Cut(ref text, (byte)'\n');
        }
        while (row.IsEmpty || row[0] == '#');
        return true;
    }

    /// <summary>Takes the next value of the row as it stands.</summary>
    public ReadOnlySpan<byte> Word() => Cut(ref row, (byte)' ');

    public double Number() => double.Parse(Word(), NumberStyles.Float, CultureInfo.InvariantCulture);

    public int Integer() => int.Parse(Word(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);

    private static ReadOnlySpan<byte> Cut(ref ReadOnlySpan<byte> rest, byte separator)
    {
        int end = rest.IndexOf(separator);
        ReadOnlySpan<byte> first = end < 0 ? rest : rest[..end];
        rest = end < 0 ? default : rest[(end + 1)..];
        return first;
    }
}
