namespace Ostrel;

/// <summary>What a text is read with besides the names of things: words of the user's language, and English ones.</summary>
public sealed class SearchLanguage
{
    // Of what is left of a word without its endings, which is also half of it: "weißes" is no form of "Wei".
    private const int ShortestStem = 3;

    private readonly HashSet<string> _littleWords, _whenWords, _factWords;
    private readonly string[] _endings;

    /// <param name="littleWords">What people put around the words that count, as "the", "of" and "when is the next".</param>
    /// <param name="whenWords">Those of them that ask for a moment.</param>
    /// <param name="endings">By which the forms of a word differ.</param>
    /// <param name="factWords">Little ones too, that ask what a thing is like: "how far", "size".</param>
    /// <param name="hereWords">What people call the places from which they ask how far a thing is.</param>
    public SearchLanguage(IEnumerable<string> littleWords, IEnumerable<string> whenWords, IEnumerable<string> endings,
        IEnumerable<string>? factWords = null, IEnumerable<string>? hereWords = null)
    {
        _whenWords = new(whenWords.Select(Joined), StringComparer.Ordinal);
        _factWords = new((factWords ?? []).Select(Joined), StringComparer.Ordinal);
        _littleWords = new(littleWords.Select(Joined).Concat(_whenWords).Concat(_factWords), StringComparer.Ordinal);
        _littleWords.Remove("");
        _endings = [.. endings.Select(PlainWords.Of).Where(static ending => ending.Length > 0).Distinct().OrderByDescending(static ending => ending.Length)];
        LittleWords = _littleWords.GetAlternateLookup<ReadOnlySpan<char>>();
        WhenWords = _whenWords.GetAlternateLookup<ReadOnlySpan<char>>();
        FactWords = _factWords.GetAlternateLookup<ReadOnlySpan<char>>();
        HereWords = [.. (hereWords ?? []).Select(Joined)];

        static string Joined(string words) => PlainWords.Of(words).Replace(" ", "", StringComparison.Ordinal);
    }

    /// <summary>Plain, several words as one.</summary>
    public HashSet<string>.AlternateLookup<ReadOnlySpan<char>> LittleWords { get; }
    public HashSet<string>.AlternateLookup<ReadOnlySpan<char>> WhenWords { get; }
    public HashSet<string>.AlternateLookup<ReadOnlySpan<char>> FactWords { get; }

    /// <summary>The nearest first.</summary>
    public IReadOnlyList<string> HereWords { get; }

    /// <summary>How long a plain word is without its endings.</summary>
    public int Stem(ReadOnlySpan<char> word)
    {
        var stem = word;
        for (var i = 0; i < _endings.Length; i++)
            if (stem.Length - _endings[i].Length >= Math.Max(ShortestStem, (word.Length + 1) / 2) && stem.EndsWith(_endings[i], StringComparison.Ordinal))
            {
                stem = stem[..^_endings[i].Length];
                i = -1;
            }
        return stem.Length;
    }
}
