using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel;

// One search. Its lists are used again by the next.
public sealed partial class SearchTable
{
    private const int Buckets = (int)SearchWordPriority.SearchPriorityCount * SearchItem.MaxWordOrder;
    private const int FirstOfDates = (int)SearchWordPriority.Date * SearchItem.MaxWordOrder;

    private readonly List<SearchItem>[] _buckets = [.. Enumerable.Range(0, Buckets).Select(static _ => new List<SearchItem>())];
    private readonly List<Hit> _hits = [];
    private readonly List<(long Place, SearchItem Item)> _designations = [];
    private byte[] _found = [];

    // The text is the least that one of the words has found, as its place among those of the row.
    private readonly record struct Hit(int Row, int Text, int Bucket);

    /// <summary>What the words and the prepared text find, in order. The lists that it returns last until the next search.</summary>
    /// <param name="words">All of them have to find something.</param>
    /// <param name="prepared">The whole text.</param>
    /// <param name="catalogue">For a single word: how the texts with numbers of a catalogue begin, which a bare beginning of its name finds too.</param>
    /// <param name="result">Gets all finds.</param>
    /// <param name="foundedText">Gets the text that each was found by.</param>
    [MethodImpl(EarlyCode.Whole)]
    internal List<SearchItem>[] Find(string[] words, string prepared, CatalogueWord? catalogue,
        List<SearchItem> result, Dictionary<SearchItem, SearchText> foundedText)
    {
        foreach (var bucket in _buckets)
            bucket.Clear();
        _hits.Clear();
        _designations.Clear();
        if (words.Length == 0)
            return _buckets;

        FindFirst(words[0], catalogue, foundedText);
        for (var i = 1; i < words.Length && _hits.Count > 0; i++)
            if (Array.IndexOf(words, words[i]) == i)
                FindNext(words[i]);
        if (words.Length > 1)
            RaiseWhole(prepared, words.Length);
        FilterDates(words, prepared);

        foreach (var hit in _hits)
        {
            var row = _items[hit.Row];
            _buckets[hit.Bucket].Add(row.Item);
            foundedText[row.Item] = row.Texts[hit.Text];
        }
        _designations.Sort(static (a, b) => a.Place.CompareTo(b.Place));
        if (catalogue is { IsTyped: true })
            AddDesignations();
        foreach (var bucket in _buckets)
            result.AddRange(bucket);
        if (catalogue is not { IsTyped: true })
            AddDesignations();
        return _buckets;

        void AddDesignations()
        {
            foreach (var (_, item) in _designations)
                result.Add(item);
        }
    }

    /// <summary>Marks every different text that begins with a word.</summary>
    [MethodImpl(EarlyCode.Whole)]
    private void Mark(string word, byte mark)
    {
        if (_found.Length < _texts.Count)
            _found = new byte[_texts.Count * 5 / 4];
        var (key, mask) = (Key(word), word.Length >= KeyLength ? ulong.MaxValue : (1UL << (16 * word.Length)) - 1);
        var keys = CollectionsMarshal.AsSpan(_keys);
        var found = _found.AsSpan(0, keys.Length);
        var keep = (byte)~mark;
        for (var i = 0; i < keys.Length; i++)
        {
            found[i] &= keep;
            if (((keys[i] ^ key) & mask) == 0 && (word.Length <= KeyLength || _texts[i].StartsWith(word, StringComparison.Ordinal)))
                found[i] |= mark;
        }
    }

    /// <summary>The weightiest marked text of a row, or -1.</summary>
    private static int First(ReadOnlySpan<int> cells, ReadOnlySpan<byte> found, byte mark)
    {
        for (var i = 0; i < cells.Length; i++)
            if ((found[cells[i]] & mark) != 0)
                return i;
        return -1;
    }

    [MethodImpl(EarlyCode.Whole)]
    private void FindFirst(string word, CatalogueWord? catalogue, Dictionary<SearchItem, SearchText> foundedText)
    {
        const byte Typed = 1, Catalogue = 2;
        Mark(word, Typed);
        if (catalogue != null)
            Mark(catalogue.Prefix, Catalogue);
        var all = CollectionsMarshal.AsSpan(_cells);
        var items = CollectionsMarshal.AsSpan(_items);
        foreach (var number in _order)
        {
            ref readonly var row = ref items[number];
            var cells = all.Slice(row.Start, row.Count);
            var typed = First(cells, _found, Typed);
            if (catalogue != null && (typed >= 0 ? typed : First(cells, _found, Catalogue)) is >= 0 and var text
                && catalogue.PlaceOf(row.Texts[text]) is { } place)
            {
                // Equal numbers stay in the order of the rank.
                _designations.Add((place | (uint)_designations.Count, row.Item));
                foundedText[row.Item] = row.Texts[text];
            }
            else if (typed >= 0 && catalogue?.IsOnlyBeside(row.Texts[typed]) != true)
                _hits.Add(new(number, typed, _weights[row.Start + typed]));
        }
    }

    private void FindNext(string word)
    {
        Mark(word, 1);
        var all = CollectionsMarshal.AsSpan(_cells);
        var kept = 0;
        for (var i = 0; i < _hits.Count; i++)
        {
            var (hit, row) = (_hits[i], _items[_hits[i].Row]);
            if (First(all.Slice(row.Start, row.Count), _found, 1) is not (>= 0 and var text))
                continue;
            var weight = _weights[row.Start + text];
            _hits[kept++] = weight > hit.Bucket ? new(hit.Row, text, weight) : hit;
        }
        CollectionsMarshal.SetCount(_hits, kept);
    }

    /// <summary>What has the whole text as it was typed stands above what only has its words.</summary>
    private void RaiseWhole(string prepared, int words)
    {
        if (_hits.Count == 0)
            return;
        Mark(prepared, 1);
        var all = CollectionsMarshal.AsSpan(_cells);
        for (var i = 0; i < _hits.Count; i++)
        {
            var (hit, row) = (_hits[i], _items[_hits[i].Row]);
            if (hit.Bucket % SearchItem.MaxWordOrder == words && First(all.Slice(row.Start, row.Count), _found, 1) >= 0)
                _hits[i] = hit with { Bucket = hit.Bucket - words };
        }
    }

    /// <summary>What was found by its date has to have each word of the text.</summary>
    private void FilterDates(string[] words, string prepared)
    {
        if (!_hits.Exists(static hit => hit.Bucket >= FirstOfDates))
            return;
        var all = CollectionsMarshal.AsSpan(_cells);
        foreach (var part in prepared.Split(' ').Except(words))
        {
            Mark(part, 1);
            var kept = 0;
            for (var i = 0; i < _hits.Count; i++)
            {
                var (hit, row) = (_hits[i], _items[_hits[i].Row]);
                if (hit.Bucket < FirstOfDates || First(all.Slice(row.Start, row.Count), _found, 1) >= 0)
                    _hits[kept++] = hit;
            }
            CollectionsMarshal.SetCount(_hits, kept);
        }
    }

    /// <summary>The catalogue that a typed word names or begins to name.</summary>
    /// <param name="Prefix">How its numbers begin in the texts.</param>
    /// <param name="Key">What the text of a designation begins with.</param>
    /// <param name="IsTyped">The word names it whole: its finds come first.</param>
    internal sealed record CatalogueWord(string Prefix, string Key, bool IsTyped)
    {
        private const int PriorityShift = 56, NumberShift = 24;

        /// <summary>Where a find stands among all designations: by its kind, then by its number. Null for a text that is none.</summary>
        public long? PlaceOf(SearchText text)
        {
            // Only a whole text is one: "C/2024 M1" is a comet.
            var group = text.priority < (int)SearchWordPriority.NameOfEvent ? 1 : text.priority;
            if (group is not (1 or (int)SearchWordPriority.NameOfObjectInEvent or (int)SearchWordPriority.NameOfObjectInNews)
                || text.orderedPriority % SearchItem.MaxWordOrder != 1
                || !text.text.StartsWith(Key, StringComparison.Ordinal) || text.text.Length < Prefix.Length
                || !int.TryParse(text.text.AsSpan(Prefix.Length), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
                return null;
            return ((long)group << PriorityShift) | (((long)number - int.MinValue) << NumberShift);
        }

        /// <summary>Every constellation has an object with a number of the catalogue. Who names no number doesn't mean it.</summary>
        public bool IsOnlyBeside(SearchText text) => text.priority == (int)SearchWordPriority.RelatedObject && Key.Length <= Prefix.Length
            && text.text.StartsWith(Key, StringComparison.Ordinal) && text.text.AsSpan(Key.Length).TrimStart() is [>= '0' and <= '9', ..];
    }
}
