using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// What taps below an article ask for.
public delegate void NewsFeedActionClickHandler(NewsFeedAction newsFeedAction);
public delegate void TopicTagClickHandler(NewsFeedTopic topic);
public delegate void EventTagClickHandler(CalendarEvent calendarEvent);
public delegate void ObjectTagClickHandler(SkyObject skyObject);
public delegate void EventMoreClickHandler();
public delegate void ObjectMoreClickHandler();

/// <param name="scrollPosition">Points.</param>
public delegate void NewsListScrollHandler(float scrollPosition);
public delegate void NewsClickHandler(NewsFeedItem newsFeedItem);

/// <param name="title">Stands above them.</param>
public delegate void NewsFeedContentsUpdated(string title, NewsContentsItem[] contents);
