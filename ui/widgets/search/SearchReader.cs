using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel;

/// <summary>
/// Reads a typed text once: parts it into names, kinds, dates, numbers of catalogues, little words and unknown ones, in the way that leaves the least open.
/// </summary>
/// <param name="catalogues">How numbers of catalogues are written.</param>
/// <param name="hasText">Whether any text of an item begins so.</param>
internal sealed partial class SearchReader(SearchPhrases phrases, SearchCatalogues catalogues, Func<string, bool> hasText)
{
    // What each part costs: of all readings the cheapest counts.
    private const float LittleWord = 0.3f, Designation = 0.9f, Known = 1, Inflected = 1.25f, Begun = 1.8f, Unknown = 3.5f,
        Joint = 0.5f, FirstSign = 2, EachSign = 0.6f;

    // Of Korean towns, villages, hills and stations.
    private const string EndsOfPlaces = "동읍면리구군산역";

    private const int LongestText = 120, LongestPart = 40, ShortestJoined = 3, ShortestSlip = 4, ShortestSlipOfSigns = 3, ShortestOfSounds = 3;

    // Nobody shortens names in a sentence: there a little word may begin like one by chance.
    private const int WordsOfSentence = 4, ShortestBegun = 4;

    private readonly SearchDates _dates = SearchDates.Of(Localization.RegionCultureInfo, phrases.Language);

    // The text without its blanks, and before which of its letters a word may begin.
    private string _letters = "";
    private bool[] _isStart = [], _isBlank = [];

    private readonly record struct Part(float Cost, int Start, SearchTerm? Term);

    public SearchQuestion Read(string text)
    {
        var plain = PlainWords.Of(text);
        if (plain.Length is 0 or > LongestText)
            return SearchQuestion.None;
        if (plain.AsSpan().ContainsAnyInRange('0', '9'))
        {
            if (catalogues.Whole(Parted(plain)) is { } number)
                return new([new(number, [number])], SearchAsks.None);
            plain = Parted(PlainWords.Of(_dates.Spelled(PlainWords.Narrow(text))));
        }

        // "eclipse decmber" asks for no other month.
        if (plain.Contains(' ', StringComparison.Ordinal))
            plain = string.Join(' ', plain.Split(' ').Select(word => MonthMeant(word) ?? word));
        var (terms, asks) = Terms(InKatakana(plain));

        // A month may be the beginning of a name, but not beside what happens in it.
        if (terms.Count > 1)
            terms = terms.ConvertAll(static term => term is { Date: { Year: 0, Day: 0 }, Texts.Count: 0 } ? term with { Beginning = "" } : term);
        if (asks.HasFlag(SearchAsks.Fact))
            terms = OfFact(terms);

        // "colourful nebula" asks for nebulae, and no unknown one is called so.
        if (terms.Exists(term => term is { IsKnown: true, Date: null } && !IsDescribing(term)))
            terms = terms.ConvertAll(term => IsDescribing(term) ? new(term.Beginning, []) { IsEnded = term.IsEnded, IsDescribing = true } : term);

        // A slip may stand in a name that has a kind in it: "солничное затмение", "昂星团".
        if (terms.Count > 1 && !terms.Exists(static term => term.IsOfOne || term.Date != null)
            && terms.FindAll(static term => !term.IsKnown) is var unknown && unknown.Exists(term => !hasText(term.Beginning))
            && Corrected(new(string.Join(' ', terms.Select(static term => term.Beginning)), []),
                string.Concat(unknown.Select(static term => term.Beginning))) is { IsGuess: true } whole)
            terms = [whole];
        return new([.. terms.Select(term => Corrected(term, term.Beginning))
            .OrderBy(static term => term.Date is { Year: > 0 } ? 0 : term.IsGuess ? 4 : term.IsName ? term.IsBeside ? 2 : 1
                : term.IsDescribing || !term.IsKnown ? 5 : 3)], asks);
    }

    /// <summary>Null for what is no slip of the pen.</summary>
    private string? MonthMeant(string word) => _dates.MonthNamed(word) == 0 && _dates.MonthMeant(word) is { } month
        && phrases.Language.AsksOf(word) == SearchAsks.None && phrases.Inflected(word) == null && !hasText(word) ? month : null;

    /// <summary>A part of Seoul is called like the new Moon, "신월동".</summary>
    private bool IsKoreanPlace(ReadOnlySpan<char> word) =>
        EndsOfPlaces.Contains(word[^1], StringComparison.Ordinal) && phrases.Exact(word[..^1]) is { IsNameless: true };

    private bool IsDescribing(SearchTerm term) => !term.IsName && term.Date == null && phrases.Language.IsDescribing(term.Beginning);

    /// <summary>Names from abroad are written in Katakana, but typed as they sound: "スピカ" for "すぴか".</summary>
    private string InKatakana(string plain)
    {
        if (!plain.AsSpan().ContainsAnyInRange(PlainWords.FirstHiragana, PlainWords.LastHiragana) || hasText(plain))
            return plain;
        var letters = plain.ToCharArray();
        for (var start = 0; start < plain.Length; start++)
            for (var end = EndOfHiragana(plain, start); end - start >= Math.Min(ShortestOfSounds, plain.Length); end--)
            {
                var (written, meant) = (plain[start..end], PlainWords.Katakana(plain[start..end]));
                var isKnown = phrases.Exact(written) != null || phrases.Language.AsksOf(written) != SearchAsks.None || phrases.Language.IsDescribing(written);
                if (!isKnown && phrases.Exact(meant) == null && (end < plain.Length || !phrases.HasBeginning(meant)))
                    continue;
                if (!isKnown && (end < plain.Length || !hasText(written)))
                    meant.CopyTo(0, letters, start, meant.Length);
                start = end - 1;
                break;
            }
        return new(letters);

        static int EndOfHiragana(string text, int start)
        {
            while (start < text.Length && text[start] is >= PlainWords.FirstHiragana and <= PlainWords.LastHiragana or 'ー')
                start++;
            return start;
        }
    }

    /// <summary>"eclipse 2027" for "eclipse2027", which nothing is called. Of a number, as in "HD189733" and "67P", the letters are fewer.</summary>
    private string Parted(string plain) => !Joints().IsMatch(plain) ? plain
        : string.Join(' ', plain.Split(' ').Select(word => Joints().IsMatch(word) && !hasText(word) ? Joints().Replace(word, " ") : word));

    [GeneratedRegex(@"(?<=\p{Ll}{3})(?=[0-9])|(?<=[0-9])(?=\p{Ll}{3})")]
    private static partial Regex Joints();

    /// <summary>It is asked of one thing: "the Moon" and not all moons, and not of the places from which it is far.</summary>
    private List<SearchTerm> OfFact(List<SearchTerm> terms)
    {
        if (!terms.Exists(static term => term.IsName))
            terms = terms.ConvertAll(term => term.Date == null && phrases.Inflected(term.Beginning) is { IsName: true } named
                ? new(term.Beginning, named.Texts) { IsName = true } : term);
        foreach (var here in phrases.Language.HereWords)
            if (terms.FindAll(static term => term.IsName).Count > 1)
                terms.RemoveAll(term => term.Beginning == here);
        return terms;
    }

    /// <summary>A word that no text has may be a known one with a slip of the pen.</summary>
    /// <param name="term">One or several words.</param>
    /// <param name="slip">The one that isn't known. A sign of East Asia is a syllable or a word: there all of them count.</param>
    private SearchTerm Corrected(SearchTerm term, string slip) => !term.IsKnown && !term.HasNumber && slip.Length > 0
        && (PlainWords.IsUnparted(slip[0]) ? term.Beginning.Length >= ShortestSlipOfSigns : slip.Length >= ShortestSlip)
        && !hasText(term.Beginning) && !IsKoreanPlace(term.Beginning)
        && phrases.Near(term.Beginning.Replace(" ", "", StringComparison.Ordinal), slip.Length) is { } meant
        ? new("", meant.Texts) { IsName = meant.IsName, IsNameless = meant.IsNameless, IsGuess = true, Written = term.Beginning } : term;

    private (List<SearchTerm> Terms, SearchAsks Asks) Terms(string plain)
    {
        Spread(plain);
        var parts = Parts(plain);
        var (terms, moments, asks) = (new List<SearchTerm>(), new List<SearchTerm>(), SearchAsks.None);
        for (var end = _letters.Length; end > 0; end = parts[end].Start)
        {
            var asked = phrases.Language.AsksOf(parts[end].Term is { Texts: [var meant, ..] } ? meant.Replace(" ", "", StringComparison.Ordinal)
                : _letters.AsSpan(parts[end].Start, end - parts[end].Start));
            if (parts[end].Term is { } term)
                ((asked & (SearchAsks.Rise | SearchAsks.Set)) != 0 ? moments : terms).Add(term);
            asks |= asked;
        }

        // Whoever asks for "Venus after sunset" doesn't look for the Sun.
        if (!terms.Exists(static term => term.IsKnown && term.Date == null))
            terms.AddRange(moments);
        terms.Reverse();

        // Somebody still types: "the" and "mars at" may become names, but not what only says "now", as the Dutch "nu".
        var isNow = parts[^1].Start == 0 && asks.HasFlag(SearchAsks.Now);
        if ((parts[^1].Term == null && !isNow && hasText(plain)) || (terms.Count == 0 && !asks.HasFlag(SearchAsks.Tonight)))
            return ([new(plain, [])], SearchAsks.None);
        return (terms, asks);
    }

    private void Spread(string plain)
    {
        _letters = plain.Replace(" ", "", StringComparison.Ordinal);
        (_isStart, _isBlank) = (new bool[_letters.Length + 1], new bool[_letters.Length + 1]);
        var place = 0;
        foreach (var letter in plain)
            if (letter == ' ')
                _isBlank[place] = true;
            else
                place++;
        for (var i = 0; i <= _letters.Length; i++)
        {
            _isBlank[i] |= i == 0 || i == _letters.Length;
            _isStart[i] = _isBlank[i] || PlainWords.IsUnparted(_letters[i]) || PlainWords.IsUnparted(_letters[i - 1]);
        }
    }

    /// <summary>For each letter the cheapest reading of all before it, by its last part.</summary>
    private Part[] Parts(string plain)
    {
        var parts = new Part[_letters.Length + 1];
        Array.Fill(parts, new(float.PositiveInfinity, 0, null), 1, _letters.Length);
        var fixedParts = FixedParts(plain);
        var isSentence = plain.AsSpan().Count(' ') >= WordsOfSentence - 1;
        for (var start = 0; start < _letters.Length; start++)
        {
            if (float.IsInfinity(parts[start].Cost))
                continue;
            foreach (var (from, to, cost, term) in fixedParts)
                if (from == start)
                    Offer(to, cost, term);
            var hasCrossedBlank = false;
            for (var end = start + 1; end <= Math.Min(_letters.Length, start + LongestPart); end++)
            {
                // A part that begins within a word ends there too, and one that ends within a word begins in it.
                var isInside = !_isStart[start] || !_isStart[end];
                if (!isInside || (!hasCrossedBlank && end - start >= ShortestJoined))
                    Try(start, end, isInside);
                hasCrossedBlank |= _isBlank[end];
                if (hasCrossedBlank && !_isStart[start])
                    break;
            }

            void Offer(int end, float cost, SearchTerm? term)
            {
                cost += parts[start].Cost + (_isStart[start] ? 0 : Joint) + (_isStart[end] ? 0 : Joint);
                if (cost < parts[end].Cost)
                    parts[end] = new(cost, start, term);
            }

            void Try(int from, int end, bool isInside)
            {
                var span = _letters.AsSpan(from, end - from);
                var known = phrases.Exact(span);
                if (!isInside && phrases.Language.AsksOf(span) is not SearchAsks.None and var asks && (asks.HasFlag(SearchAsks.Little) || known == null))
                    Offer(end, LittleWord, null);
                var date = !isInside && _dates.MonthNamed(span) is > 0 and var month ? new SearchDate(0, month, 0) : default(SearchDate?);
                if (known != null)
                    Offer(end, Known, new(Written(from, end), known.Texts)
                    {
                        IsName = known.IsName && !isInside,
                        IsOfOne = known.IsOfOne && !isInside,
                        IsNameless = known.IsNameless,
                        IsBeside = phrases.Language.HereWords.Contains(Written(from, end)),
                        Date = date,
                    });
                else if (date != null)
                    Offer(end, Known, new(Written(from, end), []) { Date = date });
                else if (phrases.Inflected(Written(from, end)) is { } inflected)
                    Offer(end, Inflected, new(Written(from, end), inflected.Texts)
                    {
                        IsName = inflected.IsName && !isInside,
                        IsOfOne = inflected.IsOfOne && !isInside,
                        IsNameless = inflected.IsNameless,
                        IsBeside = true,
                    });

                if (isInside)
                    return;
                if (known == null && phrases.Language.IsDescribing(span))
                    Offer(end, Known, Open(from, end));

                // Only the last name may lack its later words. What no blank parts may be unknown in any length.
                var isOneWord = !_isBlank.AsSpan(from + 1, end - from - 1).Contains(true);
                if ((end == _letters.Length || (isOneWord && _isBlank[from] && _isBlank[end])) && phrases.HasBeginning(span))
                    Offer(end, Begun, isSentence && end < _letters.Length && span.Length < ShortestBegun ? null : Open(from, end));
                var isUnparted = PlainWords.IsUnparted(span[0]) || PlainWords.IsUnparted(span[^1]);
                if (isOneWord)
                    Offer(end, _isBlank[from] && _isBlank[end] && IsKoreanPlace(span) ? Known
                        : isUnparted ? FirstSign + (EachSign * span.Length) : Unknown, Open(from, end));
            }

            SearchTerm Open(int from, int end) => new(Written(from, end), []) { IsEnded = end < _letters.Length && !PlainWords.IsUnparted(_letters[end - 1]) };
        }
        return parts;
    }

    /// <summary>Dates, and numbers of catalogues.</summary>
    private List<(int Start, int End, float Cost, SearchTerm Term)> FixedParts(string plain)
    {
        var parts = new List<(int, int, float, SearchTerm)>();
        if (!plain.AsSpan().ContainsAnyInRange('0', '9'))
            return parts;
        var words = plain.Split(' ');
        var starts = new int[words.Length + 1];
        for (var i = 0; i < words.Length; i++)
            starts[i + 1] = starts[i] + words[i].Length;
        foreach (var (start, end, date) in _dates.Find(words))
            parts.Add((starts[start], starts[end], Known, Term(string.Join(' ', words[start..end]), date)));
        foreach (var (start, end, date) in SearchDates.FindSigns(_letters))
            parts.Add((start, end, Known, Term(_letters[start..end], date)));
        foreach (var (start, end, number) in catalogues.Find(_letters, _isStart))
            if (hasText(number))
                parts.Add((start, end, Designation, new(number, [number])));
        return parts;

        // "2027" may also be a number.
        static SearchTerm Term(string written, SearchDate date) =>
            new(int.TryParse(written, NumberStyles.None, CultureInfo.InvariantCulture, out _) ? written : "", []) { Date = date };
    }

    /// <summary>The letters with their blanks.</summary>
    private string Written(int start, int end)
    {
        var blanks = _isBlank.AsSpan(start + 1, end - start - 1).Count(true);
        if (blanks == 0)
            return _letters[start..end];
        return string.Create(end - start + blanks, (Letters: _letters, Blanks: _isBlank, Start: start), static (written, it) =>
        {
            var place = it.Start;
            for (var i = 0; i < written.Length; i++)
            {
                if (i > 0 && it.Blanks[place])
                    written[i++] = ' ';
                written[i] = it.Letters[place++];
            }
        });
    }
}
