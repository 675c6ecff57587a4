using System.Numerics;

namespace Ostrel;

/// <summary>The words of a text that looks for a city, and how names of places account for them. Sets of words have one bit for each.</summary>
public sealed class CityWords
{
    /// <summary>More than any place is called by.</summary>
    public const int Most = 12;

    // Many a city is called something like "mun" somewhere.
    private const int LettersElsewhere = 4;

    // Two letters may be the beginning of anything.
    private const int FewestInitials = 3;

    // People write few of them out.
    private static readonly (string Full, string Short)[] _shortened =
        [("saint", "st"), ("sankt", "st"), ("sainte", "ste"), ("fort", "ft"), ("mount", "mt"), ("santa", "sta"), ("santo", "sto")];

    // Many write another one than the name has, or none.
    private static readonly HashSet<string>.AlternateLookup<ReadOnlySpan<char>> _articles = new HashSet<string>(StringComparer.Ordinal)
    {
        "the", "la", "le", "les", "el", "los", "las", "il", "lo", "a", "o", "l", "s", "den", "de", "der", "die", "das",
    }.GetAlternateLookup<ReadOnlySpan<char>>();

    private readonly string[] _words;
    private readonly int _articleWords;

    // How each word begins in all of its forms.
    private readonly string[] _probes;

    // The last word may only have begun.
    private readonly bool _isOpen;

    public CityWords(string text)
    {
        _words = PlainWords.Of(text).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        _isOpen = text.Length > 0 && char.IsLetterOrDigit(text[^1]);
        _probes = Array.ConvertAll(_words, static word =>
            PlainWords.IsUnparted(word[0]) || Array.Exists(_shortened, pair => pair.Full == word || pair.Short == word) ? word[..1]
                : word.Length > 2 ? word[..^1] : word);
        for (var i = 0; i < _words.Length - 1; i++)
            if (_articles.Contains(_words[i]))
                _articleWords |= 1 << i;
    }

    public int Count => _words.Length;
    public int All => (1 << _words.Length) - 1;

    /// <summary>Too little to tell what a city is called elsewhere.</summary>
    public bool IsShort => _words is [{ Length: < LettersElsewhere } only] && char.IsAscii(only[0]);

    /// <summary>How many letters some of the words have.</summary>
    public int Letters(int words)
    {
        var letters = 0;
        for (var i = 0; i < _words.Length; i++)
            letters += (words >> i & 1) * _words[i].Length;
        return letters;
    }

    /// <summary>Where the words tell a region or a country: "NY", "scotland", "new south wa".</summary>
    /// <param name="name">As people read it.</param>
    /// <param name="isCode">Only the whole word fits.</param>
    public int Told(string? name, bool isCode)
    {
        if (string.IsNullOrEmpty(name))
            return 0;
        var (told, parts) = (0, PlainWords.Of(name).Split(' '));
        for (var start = 0; start < _words.Length; start++)
        {
            var count = 0;
            while (count < parts.Length && start + count < _words.Length && Fits(parts[count], start + count, !isCode))
                count++;
            if (count == parts.Length || (count > 0 && !isCode && start + count == _words.Length))
                told |= ((1 << count) - 1) << start;
        }
        return told;
    }

    /// <summary>A quick look at names before they are read: false when no word can be among them that has to be.</summary>
    public bool MayBeIn(ReadOnlySpan<char> names, int around, bool isPartly)
    {
        for (var i = 0; i < _words.Length; i++)
        {
            var isOpen = around == All || (around >> i & 1) == 0;
            if (isOpen && names.IndexOf(_probes[i]) >= 0)
                return true;
            if (isOpen && !isPartly && around != All && (_articleWords >> i & 1) == 0)
                return false;
        }
        return false;
    }

    /// <summary>Whether a name seems to be another spelling of the first word, or has it.</summary>
    public bool IsLike(ReadOnlySpan<char> name, int letters) => name.CommonPrefixLength(_words[0]) >= letters || name.IndexOf(_words[0]) >= 0;

    /// <summary>Whether the only word has the first letters of a name: New York City is "NYC".</summary>
    public bool AreInitialsOf(ReadOnlySpan<char> name)
    {
        if (_words is not [{ Length: >= FewestInitials } initials])
            return false;
        var count = 0;
        foreach (var part in new Parts(name))
            if (count == initials.Length || part[0] != initials[count++])
                return false;
        return count == initials.Length;
    }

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
                    if ((isPartly || (match.Words | around) == All) && match.IsBetterThan(best))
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
