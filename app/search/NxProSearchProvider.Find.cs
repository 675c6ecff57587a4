using System.Collections;
using System.Diagnostics;
using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.SearchWordPriority;
using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel.NoctovaPro;

// From a text to rows in their order.
public sealed partial class NxProSearchProvider
{
    private const int LongestAtOnce = 1200, FreshNewsDays = 30, MostSuggestions = 5;
    private const double SecondsInFrame = 0.006, SecondsAtOnce = 0.15;

    private static readonly SortingType[] _sortings = [SortingType.Relevant, SortingType.Alphabetical, SortingType.Date, SortingType.Magnitude];
    private static readonly SearchWordPriority[] _eventPriorities =
        [NameOfEvent, AlternativeNameOfEvent, TypeOfEvent, NameOfObjectInEvent, AlternativeNameOfObjectInEvent, TypeOfObjectInEvent, Date];
    private static readonly SearchWordPriority[] _newsPriorities = [NameOfNews, NameOfObjectInNews, NameOfTopicInNews];

    private readonly List<SearchItem> _tail = [];
    private readonly HashSet<SearchItem> _moved = new(ReferenceEqualityComparer.Instance);
    private Routine? _sorting;

    /// <summary>The order of the results.</summary>
    public SortingType SortingType { get; set; }

    /// <summary>Keys of the tabs' titles.</summary>
    public string[] SortingTypes => ListSortingProvider.GetTags(_sortings);

    public static SortingType GetSortingType(string? text) =>
        text switch { "1" => SortingType.Alphabetical, "2" => SortingType.Date, "3" => SortingType.Magnitude, _ => SortingType.Relevant };

    public void ResetSortingType()
    {
        StopSorting();
        SortingType = SortingType.Relevant;
    }

    /// <summary>Whether the shown text would find something else by now.</summary>
    public bool HaveResultsChanged()
    {
        var (result, texts) = (new List<SearchItem>(), new Dictionary<SearchItem, SearchText>());
        FilterItems(SearchResults.SearchText ?? "", ref result, ref texts);
        return !result.SequenceEqual(ResultsTab.ResultsItems);
    }

    public override void FilterItems(string filterString, ref List<SearchItem> result, ref Dictionary<SearchItem, SearchText> foundedText)
    {
        var today = new AstroDate(SkyParamsProvider.Now.Jd, LocationProvider.TimeZone);
        filterString = SearchEngine.Narrow(filterString);
        filterString = SearchDates.Read(filterString, Localization.RegionCultureInfo, today) ?? filterString;
        var begin = Stopwatch.GetTimestamp();
        var buckets = Find(filterString, result, foundedText);
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"Search:{result.Count} time:{Stopwatch.GetElapsedTime(begin).TotalSeconds:0.0000}"));
        AddLongEvents(filterString, result);
        MoveOldOnes(buckets, result);
        RaiseKind(filterString, result, foundedText);
        RaiseMeant(filterString, result);

        RaiseGreat(filterString, result);

        // Whose orbits age: by the time the row is clicked they may be fresh.
        if (result is [ObjectSearchItem { SkyObject: Satellite or SatelliteGroup }, ..])
            Objects.SatellitesLoader?.RequestElements();

        // A catalogue has a number or doesn't: the ones beside it are other things.
        ResultsTab.Suggest(result.Count == 0 && !filterString.AsSpan().ContainsAnyInRange('0', '9')
            ? SearchEngine.Instance.Near(filterString, MostSuggestions) : []);
    }

    /// <summary>Orders the results. Many of them keep their order until the new one is ready.</summary>
    /// <param name="sortingType">"0" relevance, "1" name, "2" date, "3" magnitude.</param>
    /// <param name="lastResults">By relevance.</param>
    /// <param name="sorted">Called when the results stand in the new order. By date it is told how many of them have begun or are up.</param>
    public void SortList(string? sortingType, IEnumerable<SearchItem> lastResults, Action<int>? sorted = null)
    {
        StopSorting();
        SortingType = GetSortingType(sortingType);
        if (SortingType == SortingType.Relevant)
        {
            Show(lastResults, 0);
            return;
        }
        var now = SkyParamsProvider.Now;
        var order = new ListOrder(ListSortingProvider, [.. ResultsTab.ResultsItems], SortingType, now);
        if (Dispatcher.Instance is not { } home || (ResultsTab.ResultsItems.Count <= LongestAtOnce && order.Prepare(SecondsAtOnce)))
        {
            order.Prepare();
            Show(order.Finish(order.Sort()), order.CountUpTo(now.Jd));
        }
        else
            _sorting = home.Run(SortLater());

        IEnumerator SortLater()
        {
            while (!order.Prepare(SecondsInFrame))
                yield return null;
            var sorting = Task.Run(order.Sort);
            yield return sorting;
            while (!order.Settle(sorting.Result, SecondsInFrame))
                yield return null;
            Show(order.Finish(sorting.Result), order.CountUpTo(now.Jd));
        }

        void Show(IEnumerable<SearchItem> items, int begun)
        {
            _sorting = null;
            ResultsTab.UpdateResults(items);
            sorted?.Invoke(begun);
        }
    }

    private void StopSorting()
    {
        if (_sorting != null)
            Dispatcher.Instance?.Stop(_sorting);
        _sorting = null;
    }

    /// <summary>What bears the typed words, or else what bears some of them and goes on at the date that is the rest.</summary>
    /// <remarks>Some showers are called by their month, but "meteor shower December" means all of them.</remarks>
    private static List<SearchItem>[] Find(string text, List<SearchItem> result, Dictionary<SearchItem, SearchText> foundedText)
    {
        var buckets = SearchEngine.Instance.Find(text, result, foundedText);
        if (!result.TrueForAll(IsShower) || SearchDates.Take(text, Localization.RegionCultureInfo) is not var (words, date))
            return buckets;
        var called = result.ConvertAll(item => (Item: item, By: foundedText[item]));
        buckets = SearchEngine.Instance.Find(words, result, foundedText, date);
        if (result.Count == 0 && called.Count > 0)
            return SearchEngine.Instance.Find(text, result, foundedText);
        foreach (var (item, by) in called)
            if (foundedText.TryAdd(item, by))
                result.Add(item);
        return buckets;

        static bool IsShower(SearchItem item) => item is ObjectSearchItem { SkyObject.type: SkyObjectType.MeteorShower }
            or EventSearchItem { CalendarEvent.Type: CalendarEventType.MeteorShower or CalendarEventType.MeteorShowerPeak };
    }

    /// <summary>
    /// "Planets" are the planets, and not the events in whose names they come. The "moons of Jupiter" are his, and not nights on which ours stands beside him.
    /// </summary>
    private void RaiseKind(string text, List<SearchItem> result, Dictionary<SearchItem, SearchText> foundedText)
    {
        if (result is not [EventSearchItem, ..])
            return;
        var typed = ObjectSearchItem.Plain(text);
        var isOfMoons = SearchEngine.Instance.PrepareSearchWordArray(text).Select(SearchEngine.PlainString)
            .Any(word => word == Moons(null) || word == Moons(Localization.DefaultLanguage));
        var kind = result.FindAll(item => item is ObjectSearchItem && foundedText.TryGetValue(item, out var by)
            && ((by.priority == (int)TypeOfObject && SearchEngine.PlainString(by.text) == typed) || (isOfMoons && by.priority == (int)RelatedObject)));
        if (kind.Count == 0)
            return;
        _moved.Clear();
        _moved.UnionWith(kind);
        result.RemoveAll(_moved.Contains);
        result.InsertRange(0, kind);

        static string Moons(string? language) => ObjectSearchItem.Plain(Localization.Localize("OBJECT_MOON_PLURAL", "astroterms", language)).Split(' ')[0];
    }

    /// <summary>
    /// "Space station" is more than one name begins with, but one thing is meant. "Alpha Centauri" is a star, though the Alpha Centaurids begin so.
    /// </summary>
    private static void RaiseMeant(string text, List<SearchItem> result)
    {
        var (typed, bare) = (ObjectSearchItem.Plain(text), ObjectSearchItem.Plain(SearchEngine.Instance.WithoutArticle(text)));
        var index = result.FindIndex(item => item is ObjectSearchItem its && (its.IsMeantBy(typed) || its.IsMeantBy(bare)));
        if (index < 0)
            index = FindCalled(result, typed, bare);
        if (index <= 0)
            return;
        result.Insert(0, result[index]);
        result.RemoveAt(index + 1);
    }

    /// <summary>The first that has just this name; of several stars the brightest.</summary>
    private static int FindCalled(List<SearchItem> result, string typed, string bare)
    {
        var (found, brightest) = (-1, default(Star));
        for (var i = 0; i < result.Count; i++)
            if (result[i] is ObjectSearchItem item && (found < 0 || (item.SkyObject as Star)?.magnitude < brightest?.magnitude)
                && (item.IsCalled(typed) || item.IsCalled(bare)))
                (found, brightest) = (i, item.SkyObject as Star);
        return found;
    }

    /// <summary>Of all the nebulae people want the great ones: bright ones, and those that Messier saw in his small telescope.</summary>
    private void RaiseGreat(string text, List<SearchItem> result)
    {
        const int MessiersLead = 4;
        var typed = ObjectSearchItem.Plain(text);

        // Thousands of objects are of some twenty kinds.
        var kinds = new Dictionary<string, bool>();
        Func<string, bool> isMeant = kind => kinds.TryGetValue(kind, out var known) ? known : kinds[kind] = ObjectSearchItem.IsWordFor(kind, typed);
        var kind = result.FindAll(item => item is ObjectSearchItem its && its.IsDeepSkyKind(isMeant));
        if (kind.Count == 0)
            return;
        _moved.Clear();
        _moved.UnionWith(kind);
        result.RemoveAll(_moved.Contains);
        result.InsertRange(0, kind.OrderBy(static item => ((ObjectSearchItem)item).SkyObject is DeepSpaceObject it
            ? it.magnitude - (it.Catalogs.M != null ? MessiersLead : 0) : 0));
    }

    /// <summary>A typed date finds what goes on then.</summary>
    private void AddLongEvents(string text, List<SearchItem> result)
    {
        if (!SearchDates.TryParsePrefix(text, out var year, out var month, out var day))
            return;
        var zone = LocationProvider.TimeZone;
        var start = new AstroDate(year, Math.Max(1, month), Math.Max(1, day), zone).jd;
        var end = day != 0 ? TimeUtils.StartOfNextDay(start, zone) : new AstroDate(start, zone).AddMonths(month != 0 ? 1 : 12).jd;
        var known = result.OfType<EventSearchItem>().ToHashSet();
        foreach (var item in _longEvents.OrderBy(static item => item.CalendarEvent.StartDate))
            if (item.CalendarEvent.StartDate < end && item.CalendarEvent.EndDate > start && !known.Contains(item))
                result.Add(item);
    }

    /// <summary>Events that are over and articles of last month go to the end, the last ones first.</summary>
    private void MoveOldOnes(List<SearchItem>[] buckets, List<SearchItem> result)
    {
        _tail.Clear();
        _moved.Clear();
        var now = SkyParamsProvider.Now;
        Collect(_eventPriorities, item => item is EventSearchItem { CalendarEvent: var e } && EventsHere.Over(e, now, Navigator) < now.Jd);
        if (AstroDate.Convert(new AstroDate(now.Jd, AstronomyTimeZoneInfo.Utc)) is { } today)
            Collect(_newsPriorities, item => item is NewsSearchItem { NewsFeedItem: var article }
                && article.Date.AddDays(FreshNewsDays) < today && !_evergreenNewsIds.Contains(article.ID));
        if (_tail.Count == 0)
            return;
        result.RemoveAll(_moved.Contains);
        _tail.Reverse();
        result.AddRange(_tail);

        void Collect(SearchWordPriority[] priorities, Predicate<SearchItem> isOld)
        {
            for (var i = priorities.Length - 1; i >= 0; i--)
                for (var order = SearchItem.MaxWordOrder - 1; order >= 0; order--)
                    foreach (var item in buckets[((int)priorities[i] * SearchItem.MaxWordOrder) + order])
                        if (isOld(item) && _moved.Add(item))
                            _tail.Add(item);
        }
    }
}
