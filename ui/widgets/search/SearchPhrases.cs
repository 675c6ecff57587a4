using System.Runtime.InteropServices;
using System.Text;

namespace Ostrel;

/// <summary>
/// The names of things and of their kinds, as people may write them: with other endings, in one word or in several. A typed text is read with them.
/// </summary>
internal sealed class SearchPhrases(SearchLanguage language)
{
    private readonly Dictionary<string, Phrase> _exact = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Phrase> _stems = new(StringComparer.Ordinal);

    // In the order of their letters, once somebody asks what begins so.
    private List<string>? _sorted;

    public SearchLanguage Language => language;

    /// <summary>Makes the next question as fast as all others.</summary>
    public void Sort() => FirstFrom("");

    /// <summary>Takes in the text of an item. Those with figures are found as they are written.</summary>
    /// <param name="text">A whole one, plain.</param>
    /// <param name="role">What it is for an item.</param>
    public void Add(string text, SearchRole role)
    {
        if (text.AsSpan().ContainsAnyInRange('0', '9'))
            return;
        Add(_exact, text.Replace(" ", "", StringComparison.Ordinal), text, role);
        Add(_stems, Stems(text), text, role);
        _sorted = null;
    }

    /// <param name="letters">Without blanks.</param>
    public Phrase? Exact(ReadOnlySpan<char> letters) =>
        _exact.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(letters, out var phrase) ? phrase : null;

    /// <param name="words">Plain, parted by blanks.</param>
    public Phrase? Inflected(string words) => _stems.GetValueOrDefault(Stems(words));

    /// <summary>Whether one begins so.</summary>
    /// <param name="letters">Without blanks.</param>
    public bool HasBeginning(ReadOnlySpan<char> letters)
    {
        var place = FirstFrom(letters);
        return place < _sorted!.Count && _sorted[place].AsSpan().StartsWith(letters, StringComparison.Ordinal);
    }

    /// <summary>The one that is written most like a word, if any is: "Uranus" for "uranis" before "Urania". People know the first letter.</summary>
    /// <param name="word">Without blanks.</param>
    /// <param name="length">Of the part in which slips may be: who writes more makes more of them.</param>
    public Phrase? Near(string word, int length)
    {
        const int LengthOfSecondSlip = 8;
        var most = length < LengthOfSecondSlip ? 1 : 2;
        var (nearest, least) = (default(Phrase), (Slips: most, Fame: int.MaxValue, Difference: int.MaxValue));
        for (var i = FirstFrom(word.AsSpan(0, 1)); i < _sorted!.Count && _sorted[i][0] == word[0]; i++)
            if (Math.Abs(_sorted[i].Length - word.Length) is var difference && difference <= most && Slips.Between(word, _sorted[i], most) is var slips
                && slips <= least.Slips && Exact(_sorted[i]) is { } phrase
                && (slips, phrase.IsName ? 0 : 1, difference) is var unlike && unlike.CompareTo(least) < 0)
                (nearest, least) = (phrase, unlike);
        return nearest;
    }

    private static void Add(Dictionary<string, Phrase> phrases, string key, string text, SearchRole role)
    {
        ref var phrase = ref CollectionsMarshal.GetValueRefOrAddDefault(phrases, key, out _);
        if (phrase == null)
            phrase = new([text], role);
        else
            phrase = new(phrase.Texts.Contains(text) ? phrase.Texts : [.. phrase.Texts, text], phrase.Role | role);
    }

    private string Stems(string text)
    {
        var stems = new StringBuilder(text.Length);
        foreach (var word in text.AsSpan().Split(' '))
            stems.Append(text.AsSpan()[word][..language.Stem(text.AsSpan()[word])]).Append(' ');
        return stems.ToString();
    }

    private int FirstFrom(ReadOnlySpan<char> letters)
    {
        if (_sorted == null)
        {
            _sorted = [.. _exact.Keys];
            _sorted.Sort(StringComparer.Ordinal);
        }
        var (low, high) = (0, _sorted.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_sorted[middle].AsSpan().SequenceCompareTo(letters) < 0)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }

    /// <param name="Texts">By which items are found.</param>
    /// <param name="Role">What they are for these.</param>
    internal sealed record Phrase(string[] Texts, SearchRole Role)
    {
        /// <summary>An object that everybody knows is called so.</summary>
        public bool IsName => Role.HasFlag(SearchRole.Name);

        /// <summary>It means one thing, however little known, and no kind.</summary>
        public bool IsOfOne => IsName || (Role & (SearchRole.Title | SearchRole.Kind)) == SearchRole.Title;

        /// <summary>It means a kind of things that have no names. One sign of East Asia also begins many other words.</summary>
        public bool IsNameless => Role.HasFlag(SearchRole.Nameless) && Texts[0].Length > 1;
    }
}
