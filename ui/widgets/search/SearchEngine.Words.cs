using System.Globalization;

namespace Ostrel;

// From a typed text to the words that are looked for.
public sealed partial class SearchEngine
{
    private const string Separators = "\\().,-\t\r\n\u02BB\u3001\u3000";
    private const string SoftSeparators = Separators + "/";

    private readonly Dictionary<string, string> specialWordsFixes = new() { ["norad"] = "norad id", ["cospar"] = "cospar id" };

    // Catalogues, whose numbers belong to the word. Of two that fit the first counts.
    private readonly List<string> specialWords = ["hr", "hd", "hip", "tyc", "norad id", "norad", "cospar id", "cospar", "ngc", "m"];

    /// <summary>Small words that say nothing at the beginning of a typed text. One that ends with an apostrophe isn't parted from the next word.</summary>
    public IReadOnlyList<string> Articles { get; set; } = [];

    /// <summary>Words that people put between the ones that count, as in "Moon and Venus" and "when is the next eclipse". Names may have them too.</summary>
    public IReadOnlyCollection<string> SmallWords { get; set => field = value.Select(PlainString).ToHashSet(); } = [];

    /// <summary>What people add to a name beside another word, as in "Jupiter's moons".</summary>
    public IReadOnlyList<string> Endings { get; set; } = [];

    /// <summary>Small letters, with a blank for whatever parts words.</summary>
    /// <param name="str">As it is typed or read.</param>
    /// <param name="soft">A slash parts words too.</param>
    public static string PrepareString(string str, bool soft)
    {
        var separators = soft ? SoftSeparators : Separators;
        var lower = Narrow(str).ToLowerInvariant();
        return string.Create(Fill(lower, separators, default), (lower, separators), static (prepared, it) => Fill(it.lower, it.separators, prepared));
    }

    /// <summary>Letters and digits that East Asian keyboards write as wide as ideographs, as everybody else writes them.</summary>
    public static string Narrow(string text)
    {
        const char First = '\uFF01', Last = '\uFF5E';
        const int Shift = First - '!';
        return text.AsSpan().ContainsAnyInRange(First, Last)
            ? string.Create(text.Length, text, static (narrow, wide) =>
            {
                for (var i = 0; i < narrow.Length; i++)
                    narrow[i] = wide[i] is >= First and <= Last ? (char)(wide[i] - Shift) : wide[i];
            })
            : text;
    }

    /// <summary>A prepared text as people type it who leave out accents and apostrophes.</summary>
    public static string PlainString(string prepared) => PlainSpelling.Of(prepared).Replace("'", "", StringComparison.Ordinal);

    /// <returns>No words for a text that has none.</returns>
    public string[] PrepareSearchWordArray(string filterString) => Words(Typed(WithoutArticle(filterString)));

    /// <summary>The words of a text in each way in which it may be meant, the likeliest first.</summary>
    public IEnumerable<string[]> Readings(string filterString)
    {
        // "β Per", as maps and lists write it: a star with a name of its own is known by the spoken letter. Keyboards have the sign of a millionth for a mu.
        var written = filterString.ToLowerInvariant().Replace('\u00B5', 'μ');
        if (Utils.LocalizeGreek(written) is var spoken && spoken != written)
            foreach (var reading in Readings(spoken))
                yield return reading;

        var typed = Typed(WithoutArticle(filterString));
        var words = Words(typed);
        yield return words;

        // "M31 Andromeda", "c 2023 a3": not all of it is the number.
        if (words is [var only] && Split(only) is { Length: > 1 } parts)
        {
            yield return parts;
            yield return Split(typed.Prepared);
        }
        if (PlainString(typed.Prepared) is var plain && plain != typed.Prepared)
            foreach (var reading in Readings(plain))
                yield return reading;

        var all = Split(typed.Prepared);
        string[] telling = [.. all.Where(word => !SmallWords.Contains(PlainString(word)))];
        if (telling.Length > 0 && telling.Length < all.Length)
            yield return telling;
        if (telling.Length > 1 && Array.ConvertAll(telling, WithoutEnding) is var stems && !stems.SequenceEqual(telling))
            yield return stems;
    }

    public static int IsYear(string s) => s.Length == 4 ? Number(s) : 0;
    public static int IsMonth(string s) => s.Length == 2 && Number(s) is <= 12 and var month ? month : 0;
    public static int IsDay(string s, int year, int month) => s.Length == 2 && Number(s) is var day && day <= DateTime.DaysInMonth(year, month) ? day : 0;

    /// <summary>Makes one word of several.</summary>
    public static string[] Glue(string[] words, int start, int number) =>
        [.. words[..start], string.Join(' ', words, start, number), .. words[(start + number)..]];

    /// <summary>Makes the numbers of a catalogue part of the word.</summary>
    /// <param name="word">How the catalogue is written in the texts.</param>
    /// <param name="alternatives">How else people write it.</param>
    public void AddSpecialWord(string? word, IReadOnlyList<string>? alternatives)
    {
        if (string.IsNullOrWhiteSpace(word))
            return;
        word = word.ToLowerInvariant();
        Add(word);
        foreach (var other in alternatives ?? [])
        {
            if (string.IsNullOrWhiteSpace(other))
                continue;
            var alternative = other.ToLowerInvariant();
            Add(alternative);
            if (alternative != word)
                specialWordsFixes[alternative] = word;
        }

        void Add(string special)
        {
            if (!specialWords.Contains(special))
                specialWords.Add(special);
        }
    }

    /// <summary>"The Moon" is the Moon, while "A 426" is a number of a catalogue.</summary>
    public string WithoutArticle(string text)
    {
        var typed = text.TrimStart();
        foreach (var article in Articles)
        {
            var end = article.Length;
            if (end == 0 || typed.Length <= end + 1 || !PlainSpelling.Of(typed[..end].ToLowerInvariant()).Equals(article, StringComparison.Ordinal))
                continue;
            var rest = typed[end..].TrimStart();
            if ((article[^1] == '\'' || typed[end] == ' ') && rest.Length > 0 && char.IsLetter(rest[0]))
                return rest;
        }
        return text;
    }

    private string WithoutEnding(string word)
    {
        const int ShortestName = 3;
        var ending = Endings.FirstOrDefault(ending => word.Length >= ending.Length + ShortestName && word.EndsWith(ending, StringComparison.Ordinal));
        return ending == null ? word : word[..^ending.Length];
    }

    private static int Fill(string lower, string separators, Span<char> prepared)
    {
        var length = 0;
        var wasBlank = false;
        foreach (var letter in lower)
        {
            var isBlank = letter == ' ' || separators.Contains(letter);
            if (isBlank && wasBlank)
                continue;
            wasBlank = isBlank;
            if (!prepared.IsEmpty)
                prepared[length] = isBlank ? ' ' : letter;
            length++;
        }
        return length;
    }

    private static int Number(string digits) => int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;

    private static (string Text, string Prepared) Typed(string text) => (text.TrimStart([.. SoftSeparators, ' ']), PrepareString(text, soft: true).Trim(' '));

    private string[] Words((string Text, string Prepared) typed) => Glued(typed) is { } glued ? [glued] : Split(typed.Prepared);

    /// <summary>The whole text when it is a catalogue's name, the beginning of one, or one with a number behind it; else null.</summary>
    private string? Glued((string Text, string Prepared) typed)
    {
        var lower = typed.Prepared;
        if (lower.Length == 0)
            return null;
        if (specialWords.Exists(special => special.StartsWith(lower, StringComparison.Ordinal)))
            return lower;
        foreach (var special in specialWords)
        {
            var end = special.Length;
            if (lower.Length <= end || !lower.StartsWith(special, StringComparison.Ordinal))
                continue;
            var spaceGlue = lower[end] == ' ' && end + 1 < lower.Length && char.IsAsciiDigit(lower[end + 1]) && typed.Text[end] != '/';
            var digitNext = char.IsAsciiDigit(lower[end]);
            if (!spaceGlue && !digitNext)
                continue;
            lower = specialWordsFixes.GetValueOrDefault(special, special) + lower[(spaceGlue ? end + 1 : end)..];
            Log.Info($"special:{lower}___{spaceGlue},{digitNext}");
            return lower;
        }
        return null;
    }

    /// <summary>The words, those of a date in one.</summary>
    private static string[] Split(string prepared)
    {
        var words = prepared.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < words.Length; i++)
        {
            if (IsYear(words[i]) is not (> 0 and var year))
                continue;
            if (i + 2 < words.Length && IsMonth(words[i + 1]) is > 0 and var next && IsDay(words[i + 2], year, next) > 0)
                return Glue(words, i, 3);
            if (i >= 2 && IsMonth(words[i - 1]) is > 0 and var previous && IsDay(words[i - 2], year, previous) > 0)
                return Glue(words, i - 2, 3);
            if (i + 1 < words.Length && IsMonth(words[i + 1]) > 0)
                return Glue(words, i, 2);
            if (i >= 1 && IsMonth(words[i - 1]) > 0)
                return Glue(words, i - 1, 2);
        }
        return words;
    }
}
