using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// Sorts whole lists.
public partial class ListSortingProvider
{
    /// <summary>By the rules of languages, not by the codes of letters. Equal names stand by their dates.</summary>
    public void SortSearchItemsListAlphabetical(List<SearchItem> items, SkyParams skyParams) => SortList(items, SortingType.Alphabetical, skyParams);

    /// <summary>Each key is made once, and what is equal keeps its order.</summary>
    public void SortList(List<SearchItem> items, SortingType type, SkyParams skyParams)
    {
        var sorted = new ListOrder(this, items, type, skyParams).SortAll();
        items.Clear();
        items.AddRange(sorted);
    }

    /// <summary>Names of the language come first, then those in Latin letters, Greek ones, digits, and none at all.</summary>
    internal int NameRank(string name) => name is not [var first, ..] ? 4
        : char.IsAsciiDigit(first) ? 3
        : Utils.IsGreek(first) ? 2
        : IsActiveLanguageWithoutEngChars && char.IsAsciiLetter(first) && StringInfo.GetNextTextElementLength(name) == 1 ? 1 : 0;

    internal string FirstObjectTitle(CalendarEvent calendarEvent) =>
        SortObjectAlphabetical(calendarEvent.Objects is [var first, ..] ? first.GetSkyObject(_objects) : null);
}
