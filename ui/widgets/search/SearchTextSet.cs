using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel;

/// <summary>The texts of one item, without those that another one covers: it begins with them and weighs as much.</summary>
internal sealed class SearchTextSet
{
    // Virgo is found by the names of a thousand galaxies. So many aren't compared with each other any more, but kept in the order of their letters too.
    private const int Few = 48;

    private List<SearchText>? _byText;

    /// <summary>From the weightiest on, those of equal weight as they came.</summary>
    public List<SearchText> ByWeight { get; } = [];

    public void Add(SearchText added)
    {
        if (Longer(added.text) is { } longer)
        {
            if (added.orderedPriority >= longer.orderedPriority)
                return;
            Remove(longer);
        }
        if (Shorter(added) is { } shorter)
            Remove(shorter);

        ByWeight.Insert(FirstAbove(added.orderedPriority), added);
        if (_byText != null)
            _byText.Insert(FirstFrom(added.text), added);
        else if (ByWeight.Count > Few)
        {
            _byText = [.. ByWeight];
            _byText.Sort(static (a, b) => string.CompareOrdinal(a.text, b.text));
        }
    }

    public void RemoveAll(Predicate<SearchText> isGone)
    {
        ByWeight.RemoveAll(isGone);
        _byText?.RemoveAll(isGone);
    }

    /// <summary>The weightiest that begins with a text.</summary>
    private SearchText? Longer(string text)
    {
        if (_byText == null)
        {
            foreach (var one in ByWeight)
                if (one.text.StartsWith(text, StringComparison.Ordinal))
                    return one;
            return null;
        }
        SearchText? best = null;
        for (var i = FirstFrom(text); i < _byText.Count && _byText[i].text.StartsWith(text, StringComparison.Ordinal); i++)
            if (best == null || IsBefore(_byText[i], best))
                best = _byText[i];
        return best;
    }

    /// <summary>The weightiest with which the added one begins, of those that weigh no more.</summary>
    private SearchText? Shorter(SearchText added)
    {
        if (_byText == null)
        {
            foreach (var one in ByWeight)
                if (one.orderedPriority >= added.orderedPriority && added.text.StartsWith(one.text, StringComparison.Ordinal))
                    return one;
            return null;
        }
        SearchText? best = null;
        for (var length = 1; length <= added.text.Length; length++)
        {
            var start = added.text.AsSpan(0, length);
            for (var i = FirstFrom(start); i < _byText.Count && start.SequenceEqual(_byText[i].text); i++)
                if (_byText[i].orderedPriority >= added.orderedPriority && (best == null || IsBefore(_byText[i], best)))
                    best = _byText[i];
        }
        return best;
    }

    private bool IsBefore(SearchText a, SearchText b) =>
        a.orderedPriority < b.orderedPriority || (a.orderedPriority == b.orderedPriority && ByWeight.IndexOf(a) < ByWeight.IndexOf(b));

    private void Remove(SearchText text)
    {
        ByWeight.Remove(text);
        _byText?.Remove(text);
    }

    private int FirstAbove(int orderedPriority)
    {
        var (low, high) = (0, ByWeight.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (ByWeight[middle].orderedPriority > orderedPriority)
                high = middle;
            else
                low = middle + 1;
        }
        return low;
    }

    private int FirstFrom(ReadOnlySpan<char> text)
    {
        var (low, high) = (0, _byText!.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_byText[middle].text.AsSpan().SequenceCompareTo(text) < 0)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }
}
