using System.Buffers.Binary;

namespace Ostrel;

/// <summary>The direction class of each sign, read from a shipped file of ranges.</summary>
/// <remarks>The classes have the numbers of the Unicode algorithm's reference implementation.</remarks>
public sealed class BidiCharmap
{
    public const byte L = 0, LRE = 1, LRO = 2, R = 3, AL = 4, RLE = 5, RLO = 6, PDF = 7, EN = 8, ES = 9, ET = 10, AN = 11, CS = 12, NSM = 13, BN = 14,
        B = 15, S = 16, WS = 17, ON = 18, LRI = 19, RLI = 20, FSI = 21, PDI = 22;

    // A sign of 32 bits where a range begins, and its class.
    private const int RecordSize = 5;

    private readonly int[] _starts;
    private readonly byte[] _classes;

    /// <exception cref="IOException">The file is missing or can't be read.</exception>
    public BidiCharmap(string fileName)
    {
        var file = Utils.ReadAllBytes(Paths.Shipped(fileName));
        _starts = new int[file.Length / RecordSize];
        _classes = new byte[_starts.Length];
        for (var i = 0; i < _starts.Length; i++)
        {
            var record = file.AsSpan(i * RecordSize, RecordSize);
            (_starts[i], _classes[i]) = (BinaryPrimitives.ReadInt32LittleEndian(record), record[4]);
        }
    }

    /// <summary>One for each unit; both halves of a pair have that of the whole sign.</summary>
    public byte[] GetCodes(string text)
    {
        var codes = new byte[text.Length];
        for (var i = 0; i < text.Length; i++)
        {
            codes[i] = GetMappedChar(char.IsSurrogatePair(text, i) ? char.ConvertToUtf32(text, i) : text[i]);
            if (char.IsSurrogatePair(text, i))
                codes[i + 1] = codes[i++];
        }

        return codes;
    }

    /// <summary>Below the first range everything runs from the left.</summary>
    public byte GetMappedChar(int sign)
    {
        var place = Array.BinarySearch(_starts, sign);
        if (place < 0)
            place = ~place - 1;
        return place < 0 ? L : _classes[place];
    }
}
