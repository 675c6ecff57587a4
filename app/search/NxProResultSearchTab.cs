using System.Globalization;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What the typed text finds, in the order that was chosen.</summary>
public sealed class NxProResultSearchTab(ISearchProvider searchProvider) : SearchResultsTab(searchProvider)
{
    private SearchSection? _suggestions;

    public List<SearchItem> ResultsItems => Results;

    /// <summary>Shows what may have been meant, below all other rows; nothing for none.</summary>
    public void Suggest(IEnumerable<SearchItem> items)
    {
        _suggestions ??= AddSection(null);
        _suggestions.Title = Localization.Localize("SEARCH_DID_YOU_MEAN");
        _suggestions.Clear();
        _suggestions.AddItems(items);
    }

    /// <summary>Shows the items in this order.</summary>
    public void UpdateResults(IEnumerable<SearchItem> items)
    {
        ResultsSection.Clear();
        ResultsSection.AddItems(items);
        OnLoaded();
    }

    /// <summary>Makes it the only row below the results.</summary>
    public void UpdateFindMore(SearchItem item)
    {
        FindMoreSection.Clear();
        FindMoreSection.AddItem(item);
    }

    /// <summary>A star that was found by a bare number has it only behind the name of a catalogue.</summary>
    public override bool IsRelevant(SearchItem item, IExternalSearchSource source) => base.IsRelevant(item, source)
        || (source.SearchWords is [var word] && word.All(char.IsAsciiDigit) && item is ObjectSearchItem { SkyObject: Star star }
            && ((int[])[star.HR, star.HD, star.HIP]).Any(number => number.ToString(CultureInfo.InvariantCulture).StartsWith(word, StringComparison.Ordinal)));
}
