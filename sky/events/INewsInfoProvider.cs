using Ostrel.Service.NewsFeed;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>What an article is about.</summary>
public interface INewsInfoProvider : IInfoViewProvider
{
    NewsFeedItem NewsFeedItem { get; }
    CalendarEvent[] ConnectedEvents { get; }
    SkyObject[] ConnectedObjects { get; }
}
