using System.Numerics;

namespace Ostrel;

// How names account for the words.
public sealed partial class CityWords
{
    /// <summary>How a name of a city accounts for the words that its region and country leave open; none when it doesn't.</summary>
    /// <param name="name">Plain.</param>
    /// <param name="around">Words that are accounted for.</param>
    /// <param name="isPartly">Some may stay open.</param>
    public Match Of(ReadOnlySpan<char> name, int around, bool isPartly)
    {
        var best = default(Match);
        var (skipped, isFromStart) = (0, true);
        foreach (var first in new Parts(name))
        {
            for (var start = 0; start < _words.Length; start++)
                if (Fits(first, start, mayBegin: true) || IsJoined(first, start, isPartly))
                {
                    var match = From(name, skipped, start, isPartly) with { IsFromStart = isFromStart };
                    match = match with { IsWhole = match.IsWhole && isFromStart };
                    if ((isPartly ? (match.Words >> Carrier & 1) != 0 : (match.Words | around) == All) && match.IsBetterThan(best))
                        best = match;
                }
            skipped++;
            isFromStart &= _articles.Contains(first);
        }
        return best;
    }

    private Match From(ReadOnlySpan<char> name, int skipped, int start, bool isPartly)
    {
        var (words, next, isWhole, rest) = (0, start, true, 0);
        foreach (var part in new Parts(name))
        {
            if (skipped-- > 0)
                continue;
            var place = next;
            while (isPartly && place < _words.Length - 1 && !Fits(part, place, mayBegin: false) && !IsJoined(part, place, isPartly))
                place++;
            if (place < _words.Length && IsJoined(part, place, isPartly))
                rest += _words[place].Length - part.Length;
            else if (place >= _words.Length || !Fits(part, place, mayBegin: true))
            {
                isWhole = false;
                continue;
            }
            else
                isWhole &= Fits(part, place, mayBegin: false);
            words |= 1 << place;
            next = place + 1;
        }

        // An article before it is part of the name.
        if (start > 0)
            words |= _articleWords & (1 << (start - 1));
        return new(words, isWhole, false, rest);
    }

    private bool Fits(ReadOnlySpan<char> part, int place, bool mayBegin)
    {
        var word = _words[place].AsSpan();
        if (part[0] != word[0])
            return false;
        if (part.SequenceEqual(word) || (mayBegin && _isOpen && place == _words.Length - 1 && part.StartsWith(word)))
            return true;
        if ((_shortenedWords >> place & 1) != 0)
            foreach (var (full, brief) in _shortened)
                if ((part.SequenceEqual(full) || part.SequenceEqual(brief)) && (word.SequenceEqual(full) || word.SequenceEqual(brief)))
                    return true;
        return part.Length == word.Length + 1 && part[^2] == '\'' && part[..^2].SequenceEqual(word[..^1]) && part[^1] == word[^1];
    }

    /// <summary>No blank parts a name from the word for a town: "大阪市".</summary>
    private bool IsJoined(ReadOnlySpan<char> part, int place, bool isPartly) =>
        isPartly && part.Length > 1 && PlainWords.IsUnparted(part[0]) && part.Length < _words[place].Length && _words[place].AsSpan().StartsWith(part);

    /// <param name="Words">Those that the name accounts for.</param>
    /// <param name="IsWhole">It has no others.</param>
    /// <param name="IsFromStart">They are its first ones.</param>
    /// <param name="Rest">Letters that are joined to it.</param>
    public readonly record struct Match(int Words, bool IsWhole, bool IsFromStart, int Rest)
    {
        public bool IsBetterThan(Match other) => (IsWhole, IsFromStart, BitOperations.PopCount((uint)Words), -Rest)
            .CompareTo((other.IsWhole, other.IsFromStart, BitOperations.PopCount((uint)other.Words), -other.Rest)) > 0;
    }

    /// <summary>The words of a plain name, with an ending behind an apostrophe: "saint-john's".</summary>
    private ref struct Parts(ReadOnlySpan<char> name)
    {
        private ReadOnlySpan<char> _rest = name;

        public ReadOnlySpan<char> Current { get; private set; }
        public readonly Parts GetEnumerator() => this;

        public bool MoveNext()
        {
            var start = 0;
            while (start < _rest.Length && !char.IsLetterOrDigit(_rest[start]))
                start++;
            var end = start;
            while (end < _rest.Length && (char.IsLetterOrDigit(_rest[end]) || IsEnding(_rest[end..])))
                end++;
            Current = _rest[start..end];
            _rest = _rest[end..];
            return Current.Length > 0;
        }

        private static bool IsEnding(ReadOnlySpan<char> rest) =>
            rest is ['\'', _, ..] && char.IsLetter(rest[1]) && (rest.Length == 2 || !char.IsLetterOrDigit(rest[2]));
    }
}
