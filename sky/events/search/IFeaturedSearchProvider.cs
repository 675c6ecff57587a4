using Ostrel.Service.NewsFeed;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

public delegate void FeaturedItemsChangedHandler();
public delegate void PopularTagsChangedHandler(string[] popularTags);
public delegate void AdditionalObjectsVTChangedHandler();
public delegate void EvergreenNewsChangedHandler();

/// <summary>What the empty search offers: popular words, things worth seeing, articles that stay true.</summary>
public interface IFeaturedSearchProvider
{
    event FeaturedItemsChangedHandler? FeaturedItemsChanged;
    event PopularTagsChangedHandler? PopularTagsChanged;
    event AdditionalObjectsVTChangedHandler? AdditionalObjectsVTChanged;
    event EvergreenNewsChangedHandler? EvergreenNewsChanged;
    string[] PopularTags { get; }
    SearchItem[] FeaturedItems { get; }

    /// <summary>Also belong into tonight's list.</summary>
    CalendarEventObject[] AdditionalObjectsVT { get; }
    NewsFeedItem[] EvergreenNews { get; }
}
