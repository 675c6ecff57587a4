using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Ostrel;

// For a word that finds nothing: names that are written almost like it.
public sealed partial class SearchTable
{
    // Shorter words are like too many.
    private const int ShortestNear = 4, LengthOfSecondSlip = 8, LongestNear = 40;

    private const byte Unlike = byte.MaxValue;

    /// <summary>What has a name that begins almost like a prepared text, the likest first. People know the first letter.</summary>
    /// <param name="typed">One slip in it is forgiven, two in a long one: a letter too many, too few, another one, or two that changed places.</param>
    /// <param name="most">So many are enough.</param>
    [MethodImpl(EarlyCode.Whole)]
    internal List<SearchItem> Near(string typed, int most)
    {
        if (typed.Length is < ShortestNear or > LongestNear)
            return [];
        var slips = typed.Length < LengthOfSecondSlip ? 1 : 2;
        var keys = CollectionsMarshal.AsSpan(_keys);
        var unlike = new byte[keys.Length];
        for (var i = 0; i < keys.Length; i++)
            unlike[i] = (char)keys[i] == typed[0] && _texts[i].Length >= typed.Length - slips ? Slips(typed, _texts[i], slips) : Unlike;

        var found = new List<SearchItem>[slips + 1];
        foreach (var number in _order)
        {
            var row = _items[number];
            var least = Unlike;
            for (var i = 0; i < row.Count; i++)
                if (row.Texts[i].priority is (int)SearchWordPriority.NameOfObject or (int)SearchWordPriority.AlternativeNameOfObject)
                    least = Math.Min(least, unlike[_cells[row.Start + i]]);
            if (least != Unlike)
                (found[least] ??= []).Add(row.Item);
        }
        return [.. found.Where(static items => items != null).SelectMany(static items => items).Take(most)];
    }

    /// <summary>How many slips lead from a text to the beginning of another.</summary>
    [MethodImpl(EarlyCode.Whole)]
    private static byte Slips(ReadOnlySpan<char> typed, ReadOnlySpan<char> text, int most)
    {
        const int Width = LongestNear + 4;
        text = text[..Math.Min(text.Length, typed.Length + most)];
        Span<byte> before = stackalloc byte[Width], last = stackalloc byte[Width], row = stackalloc byte[Width];
        for (var k = 0; k <= text.Length; k++)
            last[k] = (byte)k;
        for (var i = 1; i <= typed.Length; i++)
        {
            var least = row[0] = (byte)i;
            for (var k = 1; k <= text.Length; k++)
            {
                var slips = Math.Min(Math.Min(last[k], row[k - 1]) + 1, last[k - 1] + (typed[i - 1] == text[k - 1] ? 0 : 1));
                if (i > 1 && k > 1 && typed[i - 1] == text[k - 2] && typed[i - 2] == text[k - 1])
                    slips = Math.Min(slips, before[k - 2] + 1);
                row[k] = (byte)slips;
                least = Math.Min(least, row[k]);
            }
            if (least > most)
                return Unlike;
            var free = before;
            before = last;
            last = row;
            row = free;
        }
        var end = last[0];
        for (var k = 1; k <= text.Length; k++)
            end = Math.Min(end, last[k]);
        return end <= most ? end : Unlike;
    }
}
