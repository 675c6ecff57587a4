using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel;

/// <summary>The texts of one item, each once and for what it says best.</summary>
internal sealed class SearchTextSet
{
    // Virgo is found by the names of a thousand galaxies.
    private const int Few = 24;

    private Dictionary<string, SearchText>? _byText;

    /// <summary>From the weightiest on, those of equal weight as they came.</summary>
    public List<SearchText> ByWeight { get; } = [];

    public void Add(SearchText added)
    {
        if (Same(added.Text) is { } known)
        {
            if (!SearchWeights.IsBetter(added, known))
                return;
            ByWeight.Remove(known);
        }
        var place = ByWeight.Count;
        while (place > 0 && ByWeight[place - 1].OrderedPriority > added.OrderedPriority)
            place--;
        ByWeight.Insert(place, added);
        if (_byText != null)
            _byText[added.Text] = added;
        else if (ByWeight.Count > Few)
            _byText = ByWeight.ToDictionary(static text => text.Text, StringComparer.Ordinal);
    }

    private SearchText? Same(string text)
    {
        if (_byText != null)
            return _byText.GetValueOrDefault(text);
        foreach (var one in ByWeight)
            if (one.Text == text)
                return one;
        return null;
    }
}
