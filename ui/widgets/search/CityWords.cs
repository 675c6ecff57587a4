using System.Numerics;

namespace Ostrel;

/// <summary>The words of a text that looks for a city, and how names of places account for them. Sets of words have one bit for each.</summary>
public sealed partial class CityWords
{
    /// <summary>More than any place is called by.</summary>
    public const int Most = 12;

    // Many a city is called something like "mun" somewhere, and many a region has a "bay" or an "of".
    private const int LettersElsewhere = 4;

    // With fewer its second letter may be an apostrophe in the name.
    private const int LettersAlike = 3;

    // Gerona is Girona, and Lérida is Lleida.
    private const int LettersPerSlip = 3;

    // Two letters may be the beginning of anything.
    private const int FewestInitials = 3, MostInitials = 5;

    // People write few of them out.
    private static readonly (string Full, string Short)[] _shortened =
        [("saint", "st"), ("sankt", "st"), ("sainte", "ste"), ("fort", "ft"), ("mount", "mt"), ("santa", "sta"), ("santo", "sto")];

    private static readonly string[] _saints = ["san", "sao", "sant", "sankt", "saint", "sainte", "santa", "santo", "st", "ste", "sta", "сан", "санта"];

    // Many write another one than the name has, or none.
    private static readonly HashSet<string>.AlternateLookup<ReadOnlySpan<char>> _articles = new HashSet<string>(StringComparer.Ordinal)
    {
        "the", "la", "le", "les", "el", "los", "las", "il", "lo", "a", "o", "l", "s", "den", "de", "der", "die", "das",
    }.GetAlternateLookup<ReadOnlySpan<char>>();

    // With such a word begins what belongs to the name: "San Pedro de Atacama", "Frankfurt an der Oder".
    private static readonly string[] _joints =
    [
        "de", "del", "della", "di", "da", "do", "dos", "du", "des", "d", "am", "an", "ob", "aan", "op", "sur", "sous",
        "upon", "on", "na", "на", "над", "де", "дель",
    ];

    private readonly string[] _words;
    private readonly string _behindTab, _betweenTabs;
    private readonly int _articleWords, _shortenedWords;

    // How each word begins in all of its forms.
    private readonly WordStarts[] _starts;

    // The last word may only have begun.
    private readonly bool _isOpen;

    private readonly bool _hasOther;

    /// <param name="isAside">Whether a plain word only stands beside the names of cities: "near", "city".</param>
    /// <param name="isOfOther">Whether another town is meant when it does: "falls".</param>
    public CityWords(string text, Func<string, bool> isAside, Func<string, bool> isOfOther)
    {
        _words = PlainWords.Of(text).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        _isOpen = text.Length > 0 && char.IsLetterOrDigit(text[^1]);
        for (var i = 0; i < _words.Length; i++)
            if (Array.Exists(_shortened, pair => pair.Full == _words[i] || pair.Short == _words[i]))
                _shortenedWords |= 1 << i;
        _behindTab = _words.Length > 0 ? "\t" + _words[0] : "";
        _betweenTabs = _behindTab + "\t";
        _starts = [.. _words.Select((word, i) => WordStarts.OfWord(word,
            isFirstOnly: (_shortenedWords >> i & 1) != 0 || (word.Length < LettersAlike && !PlainWords.IsUnparted(word[0]))))];
        for (var i = 0; i < _words.Length - 1; i++)
            if (_articles.Contains(_words[i]))
                _articleWords |= 1 << i;
        for (var i = 0; i < _words.Length; i++)
            if ((_words[i].Length == 1 && !PlainWords.IsUnparted(_words[i][0])) || _articles.Contains(_words[i]) || isAside(_words[i]))
                Aside |= 1 << i;
        _hasOther = Array.Exists(_words, new(isOfOther));
        Carrier = Aside == All ? -1 : BitOperations.TrailingZeroCount(~Aside);
    }

    public int Count => _words.Length;
    public int All => (1 << _words.Length) - 1;

    /// <summary>Words that only stand beside names.</summary>
    public int Aside { get; }

    /// <summary>The word without which it would be another name, or -1.</summary>
    public int Carrier { get; }

    /// <summary>Too little to tell what a city is called elsewhere.</summary>
    public bool IsShort => _words is [{ Length: < LettersElsewhere } only] && char.IsAscii(only[0]);

    /// <summary>Whether it is one word that may hold several: "大阪市".</summary>
    public bool IsUnparted => _words is [[var letter, ..]] && PlainWords.IsUnparted(letter);

    /// <summary>Whether <see cref="AreInitialsOf"/> is worth a question.</summary>
    /// <param name="first">How the name begins.</param>
    public bool MayBeInitials(char first) => _words is [{ Length: >= FewestInitials and <= MostInitials } initials] && initials[0] == first;

    /// <summary>Many places share such a name, and another word tells which is meant.</summary>
    public bool IsOfSaint => _saints.Contains(_words[0]);

    /// <summary>Whether the name goes on behind some of its words.</summary>
    public bool IsJoined(int words) => _hasOther || BitOperations.Log2((uint)words) + 1 is var next && next < _words.Length && _joints.Contains(_words[next]);

    /// <summary>How many letters some of the words have.</summary>
    public int Letters(int words)
    {
        var letters = 0;
        for (var i = 0; i < _words.Length; i++)
            letters += (words >> i & 1) * _words[i].Length;
        return letters;
    }

    /// <summary>Where the words tell a region or a country: "NY", "scotland", "new south wa".</summary>
    /// <param name="name">The plain words of its name.</param>
    /// <param name="isCode">Only the whole word fits.</param>
    public int Told(string[] name, bool isCode)
    {
        var told = 0;
        for (var start = 0; start < _words.Length; start++)
        {
            var count = 0;
            while (count < name.Length && start + count < _words.Length && Fits(name[count], start + count, !isCode))
                count++;
            if (count == name.Length || (count > 0 && !isCode && start + count == _words.Length))
                told |= ((1 << count) - 1) << start;
        }
        return told;
    }

    /// <summary>The words that are some of these.</summary>
    public int Among(IReadOnlySet<string>? others)
    {
        var among = 0;
        for (var i = 0; i < _words.Length && others != null; i++)
            if (_words[i].Length >= LettersElsewhere && (others.Contains(_words[i])
                || (_isOpen && i == _words.Length - 1 && others.Any(other => other.StartsWith(_words[i], StringComparison.Ordinal)))))
                among |= 1 << i;
        return among;
    }

    /// <summary>How words have to begin in the names of a city, besides those that are accounted for.</summary>
    public WordStarts Starts(int around, bool isPartly)
    {
        // Where all words tell the country, the city may be called like it.
        if (around == All)
            return _starts[BitOperations.TrailingZeroCount(~_articleWords)];
        var all = default(WordStarts);
        for (var i = 0; i < _words.Length; i++)
            if (isPartly ? i == Carrier : ((around | _articleWords) >> i & 1) == 0)
                all = all.And(_starts[i]);
        return all;
    }

    /// <summary>A quick look at all that a city is called elsewhere: a short word has to be a whole name.</summary>
    /// <param name="names">Each behind a tab.</param>
    public bool MayBeIn(ReadOnlySpan<char> names) => !IsShort || (_words[0].Length > 1 && (names.IndexOf(_betweenTabs) >= 0 || names.EndsWith(_behindTab)));

    /// <summary>And at one of these names: it has to begin with a word, behind an article.</summary>
    public bool MayBegin(ReadOnlySpan<char> name)
    {
        foreach (var word in _words)
            if (word[0] == name[0])
                return true;
        return name.Contains(' ');
    }

    /// <summary>Whether a word of a name seems to be another spelling of the first one: it begins alike, or few letters differ.</summary>
    public bool IsLike(ReadOnlySpan<char> name, int letters)
    {
        // All saints begin alike.
        var word = _words is [var title, var saint, ..] && _saints.Contains(title) ? saint : _words[0];
        var slips = word.Length / LettersPerSlip;
        foreach (var part in new Parts(name))
            if (part[0] == word[0] && (part.CommonPrefixLength(word) >= Math.Min(letters, word.Length) || Slips.Between(word, part, slips) <= slips))
                return true;
        return false;
    }

    /// <summary>Whether the only word has the first letters of a name: New York City is "NYC".</summary>
    public bool AreInitialsOf(ReadOnlySpan<char> name)
    {
        if (_words is not [{ Length: >= FewestInitials and <= MostInitials } initials])
            return false;
        var count = 0;
        foreach (var part in new Parts(name))
            if (count == initials.Length || part[0] != initials[count++])
                return false;
        return count == initials.Length;
    }
}
