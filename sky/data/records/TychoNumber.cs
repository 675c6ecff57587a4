using System.Globalization;

namespace Ostrel.Sky.Data;

/// <summary>A star's number in the Tycho-2 Catalogue, such as 3579-1234-1. A star without a Hipparcos number has its id from it.</summary>
/// <param name="Region">Of the sky, up to 9537.</param>
/// <param name="Star">In the region, up to 12121.</param>
/// <param name="Component">Of a star that is several, from 1 to 3.</param>
public readonly record struct TychoNumber(int Region, int Star, int Component)
{
    /// <summary>Hipparcos numbers are far below. Ids are kept in favourites and links.</summary>
    private const int FirstId = 1 << 30;

    public int Id => FirstId + ((Region << 16) | (Star << 2) | Component);

    /// <returns>Nothing for a star that has its id from another catalogue.</returns>
    public static TychoNumber? Of(int id) => id >= FirstId ? new((id - FirstId) >> 16, (id >> 2) & 0x3FFF, id & 3) : null;

    /// <summary>Reads it as it is written, with "TYC" before it or without.</summary>
    public static TychoNumber? Read(ReadOnlySpan<char> text)
    {
        text = text.Trim();
        if (text.StartsWith("TYC", StringComparison.OrdinalIgnoreCase))
            text = text[3..].TrimStart();
        Span<Range> parts = stackalloc Range[4];
        return text.Split(parts, '-') == 3 && Part(text[parts[0]], 9537) is { } region && Part(text[parts[1]], 12121) is { } star
            && Part(text[parts[2]], 3) is { } component ? new(region, star, component) : null;

        static int? Part(ReadOnlySpan<char> digits, int last) =>
            int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number >= 1 && number <= last ? number : null;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Region}-{Star}-{Component}");
}
