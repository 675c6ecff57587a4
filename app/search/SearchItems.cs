using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>One item for each object, event and article.</summary>
internal sealed class SearchItems
{
    public SearchItems() => (Objects, Events, News) = ([], [], []);
    public SearchItems(SearchItems other) => (Objects, Events, News) = (new(other.Objects), new(other.Events), new(other.News));

    public Dictionary<(SkyObjectType, int), ObjectSearchItem> Objects { get; }
    public Dictionary<string, EventSearchItem> Events { get; }
    public Dictionary<string, NewsSearchItem> News { get; }

    public IEnumerable<SearchItem> All => Objects.Values.Concat<SearchItem>(Events.Values).Concat(News.Values);

    /// <summary>The others win.</summary>
    public void TakeIn(SearchItems others)
    {
        foreach (var (key, item) in others.Objects)
            Objects[key] = item;
        foreach (var (key, item) in others.Events)
            Events[key] = item;
        foreach (var (key, item) in others.News)
            News[key] = item;
    }
}
