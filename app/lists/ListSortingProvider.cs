using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The rules by which lists of objects, events and articles are sorted.</summary>
public class ListSortingProvider(IObjects objects, INavigator navigator, DataFormatter dataFormatter, ISkyObjectsInfoProvider infoProvider)
{
    public const string SORT_RELEVANT = "SEARCH_SORT_RELEVANT";
    public const string SORT_ALPHABETICAL = "SEARCH_SORT_ALPHABETICAL";
    public const string SORT_DATE = "SEARCH_SORT_DATE";
    public const string SORT_MAGNITUDE = "SEARCH_SORT_MAGNITUDE";
    public const string SORT_TYPE = "SEARCH_SORT_TYPE";

    private readonly (IObjects, INavigator, DataFormatter, ISkyObjectsInfoProvider) _all = (objects, navigator, dataFormatter, infoProvider);

    public bool IsActiveLanguageWithoutEngChars => _all.Item1 == null;
    public string[] GetTags(SortingType[] types) => Array.ConvertAll(types, GetTag);
    public string GetTag(SortingType type) => "";

    /// <summary>What a row says of its object besides; null unless sorted by magnitude.</summary>
    public string? GetComment(object? obj, SkyParams skyParams, SortingType sortingType) => null;
    public string SortSearchItemAlphabetical(SearchItem? item) => "";
    public string SortObjectItemAlphabetical(ObjectSearchItem item) => "";
    public string SortNewsItemAlphabetical(NewsSearchItem item) => "";
    public string SortEventItemAlphabetical(EventSearchItem item) => "";
    public string SortObjectAlphabetical(SkyObject skyObject) => "";
    public double SortSearchItemDate(SearchItem? item, SkyParams skyParams) => 0;
    public double SortObjectItemDate(ObjectSearchItem item, SkyParams skyParams) => 0;
    public double SortNewsItemDate(NewsSearchItem item, SkyParams skyParams) => 0;
    public double SortEventItemDate(EventSearchItem item, SkyParams skyParams) => 0;
    public double SortObjectDate(SkyObject skyObject, SkyParams skyParams) => 0;
    public double SortSearchItemMagnitude(SearchItem? item, SkyParams skyParams) => 0;
    public double SortObjectItemMagnitude(ObjectSearchItem item, SkyParams skyParams) => 0;
    public double SortNewsItemMagnitude(NewsSearchItem item, SkyParams skyParams) => 0;
    public double SortEventItemMagnitude(EventSearchItem item, SkyParams skyParams) => 0;
    public double SortObjectMagnitude(SkyObject skyObject, SkyParams skyParams) => 0;
    public double GetEventMagnitude(CalendarEvent calendarEvent, SkyParams skyParams) => 0;
    public int SortObjectType(SkyObject skyObject) => 0;
    public void SortSearchItemsListAlphabetical(List<SearchItem> items, SkyParams skyParams) { }
}
