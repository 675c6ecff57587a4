using System.Runtime.CompilerServices;

namespace Ostrel;

/// <summary>Counts the slips of the pen in a word: a letter too many, too few, another one, or two that changed places.</summary>
internal static class Slips
{
    private const int Longest = 40;

    /// <summary>How many lead from a typed word to the beginning of another one; more than <paramref name="most"/> for any larger number.</summary>
    [MethodImpl(EarlyCode.Whole)]
    public static int Between(ReadOnlySpan<char> typed, ReadOnlySpan<char> text, int most)
    {
        if (typed.Length > Longest)
            return most + 1;
        const int Width = Longest + 4;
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
                return most + 1;
            var free = before;
            before = last;
            last = row;
            row = free;
        }
        var end = last[0];
        for (var k = 1; k <= text.Length; k++)
            end = Math.Min(end, last[k]);
        return Math.Min(end, most + 1);
    }
}
