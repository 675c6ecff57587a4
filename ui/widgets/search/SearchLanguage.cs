using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>What a text is read with besides the names of things: words of the user's language, and English ones.</summary>
public sealed class SearchLanguage
{
    // Of what is left of a word without its endings, which is also half of it: "weißes" is no form of "Wei".
    private const int ShortestStem = 3;

    // Plain, several words as one.
    private readonly Dictionary<string, SearchAsks> _words = new(StringComparer.Ordinal);
    private readonly Dictionary<string, SearchAsks>.AlternateLookup<ReadOnlySpan<char>> _lookup;
    private readonly string[] _endings;
    private readonly HashSet<string>.AlternateLookup<ReadOnlySpan<char>> _describing = new HashSet<string>().GetAlternateLookup<ReadOnlySpan<char>>();

    /// <param name="words">What people put around the words that count, as "the", "of" and "when is the next".</param>
    /// <param name="endings">By which the forms of a word differ.</param>
    /// <param name="hereWords">What people call the places from which they ask how far a thing is.</param>
    public SearchLanguage(IEnumerable<(SearchAsks Asks, IEnumerable<string> Words)> words, IEnumerable<string> endings, IEnumerable<string>? hereWords = null)
    {
        foreach (var (asks, its) in words)
            foreach (var word in its.Select(Joined).Where(static word => word.Length > 0))
                CollectionsMarshal.GetValueRefOrAddDefault(_words, word, out _) |= asks;
        _lookup = _words.GetAlternateLookup<ReadOnlySpan<char>>();
        _endings = [.. endings.Select(PlainWords.Of).Where(static ending => ending.Length > 0).Distinct().OrderByDescending(static ending => ending.Length)];
        HereWords = [.. (hereWords ?? []).Select(Joined)];

        static string Joined(string words) => PlainWords.Of(words).Replace(" ", "", StringComparison.Ordinal);
    }

    /// <summary>The nearest first.</summary>
    public IReadOnlyList<string> HereWords { get; }

    /// <summary>Words that tell what a thing is like, as "nearest" and "colourful", in whatever form. Hardly anything is called so.</summary>
    public IEnumerable<string> DescribingWords
    {
        init => _describing = new HashSet<string>(value.Select(PlainWords.Of).Select(word => word[..Stem(word)]), StringComparer.Ordinal)
            .GetAlternateLookup<ReadOnlySpan<char>>();
    }

    /// <param name="letters">Plain, several words as one.</param>
    public SearchAsks AsksOf(ReadOnlySpan<char> letters) => _lookup.TryGetValue(letters, out var asks) ? asks : SearchAsks.None;

    /// <param name="word">A plain one.</param>
    public bool IsDescribing(ReadOnlySpan<char> word) => _describing.Contains(word[..Stem(word)]);

    /// <summary>How long a plain word is without its endings.</summary>
    public int Stem(ReadOnlySpan<char> word)
    {
        var stem = word;
        var least = Math.Max(ShortestStem, (word.Length + 1) / 2);
        for (var i = 0; i < _endings.Length; i++)
            if (stem.Length - _endings[i].Length is var rest && rest >= least && stem.EndsWith(_endings[i], StringComparison.Ordinal)
                && (_endings[i] != "s" || stem[rest - 1] != 's'))
            {
                // However long the first ending is: "große" and "großer" have one stem.
                if (stem.Length == word.Length)
                    least = Math.Max(ShortestStem, (rest + 2) / 2);
                stem = stem[..rest];
                i = -1;
            }
        return stem.Length;
    }
}
