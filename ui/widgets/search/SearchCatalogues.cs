using System.Globalization;

namespace Ostrel;

/// <summary>Names of catalogues, whose numbers are part of the word in the texts: "hd48915".</summary>
internal sealed class SearchCatalogues
{
    // How each is typed, and how it is written in the texts; of two that fit the longer one counts.
    private readonly List<(string Typed, string Written)> _names = [];

    public SearchCatalogues()
    {
        foreach (var name in (ReadOnlySpan<string>)["hr", "hd", "hip", "tyc", "norad id", "cospar id", "ngc", "m"])
            Add(name, name);
        Add("norad", "norad id");
        Add("cospar", "cospar id");
    }

    /// <param name="typed">How people type it.</param>
    /// <param name="written">How it stands in the texts.</param>
    public void Add(string typed, string written)
    {
        (typed, written) = (PlainWords.Of(typed), PlainWords.Of(written));
        if (typed.Length == 0 || _names.Contains((typed, written)))
            return;
        _names.Add((typed, written));
        _names.Sort(static (a, b) => b.Typed.Length.CompareTo(a.Typed.Length));
    }

    /// <summary>The number as the texts have it, when a plain text tells just one; else null.</summary>
    public string? Whole(string plain)
    {
        foreach (var (typed, written) in _names)
            if (plain.Length > typed.Length && plain.StartsWith(typed, StringComparison.Ordinal) && plain[typed.Length..].TrimStart() is var number
                && Array.TrueForAll(number.Split(' '), static part => char.IsAsciiDigit(part[0]) && !PlainWords.IsUnparted(part[^1])))
                return written + number;
        return null;
    }

    /// <summary>The numbers among the letters of a text.</summary>
    /// <param name="letters">Without blanks.</param>
    /// <param name="isStart">Where a word may begin.</param>
    public IEnumerable<(int Start, int End, string Number)> Find(string letters, bool[] isStart)
    {
        for (var start = 0; start < letters.Length; start++)
            foreach (var (typed, written) in isStart[start] ? _names : [])
            {
                var name = typed.Replace(" ", "", StringComparison.Ordinal);
                var (figures, end) = (start + name.Length, start + name.Length);
                while (end < letters.Length && char.IsAsciiDigit(letters[end]))
                    end++;
                if (end == figures || !isStart[end] || string.CompareOrdinal(letters, start, name, 0, name.Length) != 0)
                    continue;
                yield return (start, end, written + letters[figures..end]);
                break;
            }
    }

    /// <summary>The catalogue that a single word names or begins to name; null for none.</summary>
    public Word? Named(string word)
    {
        if (word.Length < 2)
            return null;
        foreach (var (_, written) in _names)
            if (word.StartsWith(written, StringComparison.Ordinal) && (word.Length == written.Length || char.IsAsciiDigit(word[^1])))
                return new(written, word, IsTyped: true);
        var begun = _names.FindLast(name => name.Typed.StartsWith(word, StringComparison.Ordinal)).Written;
        return begun == null ? null : new(begun, begun, IsTyped: false);
    }

    /// <param name="Prefix">How its numbers begin in the texts.</param>
    /// <param name="Key">What the text of a designation begins with.</param>
    /// <param name="IsTyped">The word names it whole: its finds come first.</param>
    internal sealed record Word(string Prefix, string Key, bool IsTyped)
    {
        private const int GroupShift = 40;

        /// <summary>Where a find stands among all designations: by its kind, then by its number. Null for a text that is none.</summary>
        public long? PlaceOf(SearchItem.SearchText text)
        {
            // Only a whole text is one: "C/2024 M1" is a comet.
            var group = text.Priority < (int)SearchWordPriority.NameOfEvent ? 1 : text.Priority;
            return group is (1 or (int)SearchWordPriority.NameOfObjectInEvent or (int)SearchWordPriority.NameOfObjectInNews)
                && text.OrderedPriority % SearchItem.MaxWordOrder == 1
                && text.Text.StartsWith(Key, StringComparison.Ordinal) && text.Text.Length >= Prefix.Length
                && int.TryParse(text.Text.AsSpan(Prefix.Length), NumberStyles.AllowLeadingWhite, CultureInfo.InvariantCulture, out var number)
                ? ((long)group << GroupShift) | (uint)number : null;
        }

        /// <summary>Every constellation has an object with a number of the catalogue. Whoever names no number doesn't mean it.</summary>
        public bool IsOnlyBeside(SearchItem.SearchText text) => text.Priority == (int)SearchWordPriority.RelatedObject && Key.Length <= Prefix.Length
            && text.Text.StartsWith(Key, StringComparison.Ordinal) && text.Text.AsSpan(Key.Length).TrimStart() is [>= '0' and <= '9', ..];
    }
}
