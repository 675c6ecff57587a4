using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel;

// One search. Its lists are used again by the next.
public sealed partial class SearchTable
{
    private const byte Begun = 1, Whole = 2, Cut = 3;
    private const int PlaceBits = 44;
    private const long Over = 1L << 62, LastPlace = (1L << PlaceBits) - 1;

    private const double LongDays = 1;

    // The first letter of a word finds tens of thousands, each further one far fewer.
    private const int HitsKept = 4096;

    // What a number of a catalogue has found stands before all else, or behind it where the catalogue was only begun.
    private const int OfNumber = 0, OfBegunNumber = 200, FirstWithoutNumber = 1;

    private readonly List<Hit> _hits = [];
    private readonly List<(long Rank, int Hit)> _ranks = [];
    private byte[] _found = [];

    // The text is the one that tells best why the row was found, as its place among those of the row.
    private record struct Hit(int Row, int Place, int Weight, int Text, int TextWeight, long? Number);

    /// <summary>Whether any text begins so.</summary>
    internal bool HasText(string beginning)
    {
        Mark(beginning, [], isEnded: false);
        return _found.AsSpan(0, _texts.Count).ContainsAnyExcept((byte)0);
    }

    /// <summary>Fills both lists with what a question finds: first what fits best, then what is best known or comes next, and last what is over.</summary>
    /// <param name="today">From which dates without a year are counted.</param>
    /// <param name="catalogue">That a single word names.</param>
    /// <param name="isOver">Whether an item is of the past.</param>
    /// <param name="foundedText">Gets the text that each was found by.</param>
    /// <returns>Whether it is only a guess that these were meant.</returns>
    internal bool Find(SearchQuestion question, AstroDate today, SearchCatalogues.Word? catalogue, Predicate<SearchItem> isOver,
        List<SearchItem> result, Dictionary<SearchItem, SearchText> foundedText)
    {
        // "sunset 25 december", and "Halley 2061", when nothing happens to him: the thing itself is there on each day.
        var things = question.WithoutDates();

        // Jupiter on 3 March isn't his next meeting with the Moon on such a day, nine years from now.
        if (things is { Terms: [_] })
            question = question.Coming(today);

        // Where next month has none, the next one answers.
        var isGuess = question.Dated(today) is { } dated && Find(dated, today, null, isOver, isOfThings: false, result, foundedText);
        if (result.Count == 0 && (things == null || !question.IsOfMoment))
            isGuess = Find(question, today, catalogue, isOver, isOfThings: false, result, foundedText);
        if (things != null && result.Count == 0)
            isGuess = Find(things, today, catalogue, isOver, isOfThings: true, result, foundedText);
        if (_hits.Capacity > HitsKept)
        {
            _hits.Clear();
            _ranks.Clear();
            (_hits.Capacity, _ranks.Capacity) = (HitsKept, HitsKept);
        }
        if (result.Capacity > HitsKept && result.Count < HitsKept)
        {
            result.TrimExcess();
            foundedText.TrimExcess();
        }
        return isGuess;
    }

    [MethodImpl(EarlyCode.Whole)]
    private bool Find(SearchQuestion question, AstroDate today, SearchCatalogues.Word? catalogue, Predicate<SearchItem> isOver, bool isOfThings,
        List<SearchItem> result, Dictionary<SearchItem, SearchText> foundedText)
    {
        _hits.Clear();
        FindFirst(question.Terms[0], today, catalogue);
        var isGuess = question.Terms[0].IsGuess;
        foreach (var term in question.Terms.Skip(1))
            if (FindNext(term, today, question.MayLeaveOut(term)))
                isGuess |= term.IsGuess;

            // Where one word means nothing here, another unknown one is no beginning of a name: "dark side of the Moon".
            else if (!term.IsKnown && question.WithoutUnknown() is { } known)
                return Find(known, today, catalogue, isOver, isOfThings, result, foundedText);

        _ranks.Clear();
        var hits = CollectionsMarshal.AsSpan(_hits);
        for (var i = 0; i < hits.Length; i++)
        {
            ref readonly var hit = ref hits[i];
            var place = hit.Number ?? hit.Place;
            var item = _items[hit.Row].Item;
            if (isOfThings && item.When != null)
                continue;
            var weight = hit.Number != null ? catalogue!.IsTyped ? OfNumber : OfBegunNumber
                : FirstWithoutNumber + hit.Weight + (question.IsWhen && !IsMoment(item) ? SearchWeights.WithoutMoment : 0)
                    + (question.IsFact && item.When != null ? SearchWeights.WithMoment : 0);
            var rank = ((long)weight << PlaceBits) | place;
            _ranks.Add((isOver(item) ? Over | ((long)weight << PlaceBits) | (LastPlace - place) : rank, i));
        }
        _ranks.Sort(static (a, b) => a.Rank != b.Rank ? a.Rank.CompareTo(b.Rank) : a.Hit.CompareTo(b.Hit));
        result.EnsureCapacity(_ranks.Count);
        foundedText.EnsureCapacity(_ranks.Count);
        foreach (var (_, index) in _ranks)
        {
            var hit = _hits[index];
            var row = _items[hit.Row];
            result.Add(row.Item);
            if (hit.Text >= 0)
                foundedText[row.Item] = row.Texts[hit.Text];
        }
        return isGuess;
    }

    /// <summary>Marks every different text that begins with a word, and those that are just what was meant.</summary>
    /// <param name="word">Empty for none.</param>
    /// <param name="texts">What was meant.</param>
    /// <param name="isEnded">More was typed behind it: a text whose first word goes on is only perhaps meant.</param>
    [MethodImpl(EarlyCode.Whole)]
    private void Mark(string word, IReadOnlyList<string> texts, bool isEnded)
    {
        if (_found.Length < _texts.Count)
            _found = new byte[_texts.Count * 5 / 4];
        var keys = CollectionsMarshal.AsSpan(_keys);
        var found = _found.AsSpan(0, keys.Length);
        found.Clear();
        if (word.Length > 0)
        {
            var (key, mask) = (Key(word), word.Length >= KeyLength ? ulong.MaxValue : (1UL << (16 * word.Length)) - 1);
            for (var i = 0; i < keys.Length; i++)
                if (((keys[i] ^ key) & mask) == 0 && (word.Length <= KeyLength || _texts[i].StartsWith(word, StringComparison.Ordinal)))
                    found[i] = _texts[i].Length == word.Length ? Whole : isEnded && _texts[i][word.Length] != ' ' ? Cut : Begun;
        }
        foreach (var text in texts)
            if (_numbers.TryGetValue(text, out var number))
                found[number] = Whole;
    }

    [MethodImpl(EarlyCode.Whole)]
    private void FindFirst(SearchTerm term, AstroDate today, SearchCatalogues.Word? catalogue)
    {
        var (whole, begun) = SearchWeights.Of(term.IsName);
        var spans = term.Date?.Spans(today);
        Mark(catalogue is { IsTyped: false } ? catalogue.Prefix : term.Beginning, term.Texts, term.IsEnded);
        var begunNumbers = catalogue is { IsTyped: false } ? _found.AsSpan(0, _texts.Count).ToArray() : null;
        if (begunNumbers != null)
            Mark(term.Beginning, term.Texts, term.IsEnded);
        for (var place = 0; place < _order.Count; place++)
        {
            var row = _order[place];
            var (text, weight) = Best(row, whole, begun);
            if (weight == SearchWeights.BegunName && _items[row].Item.IsThoughtOfFirst)
                weight = 0;
            if (spans != null && DateWeight(_items[row].Item, spans, term) is var then && then < weight)
                (text, weight) = (-1, then);
            long? number = null;
            if (catalogue != null)
            {
                if (text >= 0)
                    number = catalogue.PlaceOf(_items[row].Texts[text]);
                else if (begunNumbers != null && FirstOf(row, begunNumbers) is >= 0 and var numbered
                    && catalogue.PlaceOf(_items[row].Texts[numbered]) is { } own)
                    (text, weight, number) = (numbered, 0, own);
                if (number == null && text >= 0 && catalogue.IsOnlyBeside(_items[row].Texts[text]))
                    continue;
            }
            if (weight < int.MaxValue)
                _hits.Add(new(row, place, weight, text, weight, number));
        }
    }

    /// <summary>Keeps what also has this term.</summary>
    /// <returns>False when nothing has it and it was left out.</returns>
    private bool FindNext(SearchTerm term, AstroDate today, bool mayBeLeftOut)
    {
        var (whole, begun) = term.IsDescribing ? SearchWeights.OfKinds : SearchWeights.Of(term.IsName);
        var spans = term.Date?.Spans(today);
        Mark(term.Beginning, term.Texts, term.IsEnded);
        var kept = 0;
        for (var i = 0; i < _hits.Count; i++)
        {
            var hit = _hits[i];
            var (text, weight) = Best(hit.Row, whole, begun);
            if (spans != null && DateWeight(_items[hit.Row].Item, spans, term) is var then && then < weight)
                (text, weight) = (-1, then);

            // A bright star of the figure "Comet" is no bright comet.
            if (weight == int.MaxValue || (term.IsDescribing && hit.Weight >= SearchWeights.Related))
                continue;
            hit.Weight += weight;
            if (text >= 0 && (hit.Text < 0 || weight < hit.TextWeight))
                (hit.Text, hit.TextWeight) = (text, weight);
            _hits[kept++] = hit;
        }
        if (kept == 0 && mayBeLeftOut)
            return false;
        CollectionsMarshal.SetCount(_hits, kept);
        return true;
    }

    /// <summary>The text of a row that brings it nearest to the top, and how near.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private (int Text, int Weight) Best(int row, byte[] whole, byte[] begun)
    {
        ref readonly var its = ref CollectionsMarshal.AsSpan(_items)[row];
        var cells = CollectionsMarshal.AsSpan(_cells).Slice(its.Start, its.Count);
        var (text, least) = (-1, (int)SearchWeights.None);
        for (var i = 0; i < cells.Length; i++)
            if (_found[cells[i]] is not 0 and var mark && (mark == Whole ? whole : begun)[_weights[its.Start + i]] is var weight && weight < least
                && (mark != Cut || _weights[its.Start + i] % SearchItem.MaxWordOrder == 1))
                (text, least) = (i, weight);
        return text < 0 ? (-1, int.MaxValue) : (text, least);
    }

    private int FirstOf(int row, byte[] found)
    {
        var its = _items[row];
        for (var i = 0; i < its.Count; i++)
            if (found[_cells[its.Start + i]] != 0)
                return i;
        return -1;
    }

    private static bool IsMoment(SearchItem item) => item.When is var (start, end) && end - start <= LongDays;

    /// <summary>What lasts for weeks isn't what people look for on one of its days, or in the month in which it begins.</summary>
    private static int DateWeight(SearchItem item, List<(double Start, double End)> spans, SearchTerm term)
    {
        if (item.When is not var (start, end))
            return int.MaxValue;
        foreach (var (first, last) in spans)
            if (start < last && end >= first)
                return (end - start <= LongDays ? SearchWeights.Then : SearchWeights.During) + (term.Date is { Year: 0, Day: 0 } ? SearchWeights.Perhaps : 0);
        return int.MaxValue;
    }
}
