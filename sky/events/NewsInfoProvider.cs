using Ostrel.Markdown;
using Ostrel.NoctovaPro.Formatters;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>Finds what an article is about: once, when it's made.</summary>
public class NewsInfoProvider : INewsInfoProvider
{
    private readonly IObjects? _objects = ServiceInitializer.Instance<IObjects>();

    public NewsInfoProvider(NewsFeedItem newsFeedItem)
    {
        NewsFeedItem = newsFeedItem;
        ConnectedEvents = [.. newsFeedItem.CalendarEvents.Select(FindEvent).OfType<CalendarEvent>()];
        ConnectedObjects = [.. newsFeedItem.SkyObjects.Select(FindObject).OfType<SkyObject>()];
    }

    public virtual NewsFeedItem NewsFeedItem { get; }
    public virtual CalendarEvent[] ConnectedEvents { get; }
    public virtual SkyObject[] ConnectedObjects { get; }
    public virtual string Title => NewsFeedItem.Name;
    public virtual string Comment => "";
    public virtual string? WikiLink => null;
    public virtual IBlock[]? Description => null;
    public virtual IBlock[]? Hints => null;
    public virtual ISkyObjectsInfoProvider SkyObjectsInfoProvider { get; } = ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;

    private static CalendarEvent? FindEvent(string id)
    {
        var found = ServiceInitializer.Instance<ICalendarDataProvider>()?.GetEvent(id);
        if (found == null)
            Log.Info($"Parse error CalendarEvent. Unknown id: {id}");
        return found;
    }

    /// <summary>Bodies that can't be selected, such as the Earth, have no card.</summary>
    private SkyObject? FindObject(NewsFeedSkyObject named) =>
        SkyObjectConverter.GetSkyObject((named.Id, named.Type), out var key) && _objects?.SkyObject(key.Type, key.Id) is var found
            && found is not SolarObject { IsSelectable: false } ? found : null;
}
