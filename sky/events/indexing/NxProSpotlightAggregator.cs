/*
 * Supplies the screens to index and takes thumbnails from folders by object type, while the base
 * class does the indexing.
 */
namespace Ostrel.Sky;

/// <summary>With the screens and pictures of this program.</summary>
public sealed class NxProSpotlightAggregator : SpotlightAggregator
{
    protected override IReadOnlyList<string> FunctionalTags { get; } =
        ["skyview", "skyview_ar", "visibletonight", "astronews", "astrocalendar", "moon_calendar", "meteor_showers_calendar", "twilight_calendar"];

    /// <summary>
    /// An s follows the type's name: a Planet's picture lies in Search/Planets.
    /// </summary>
    protected override string ThumbnailPath(SkyObject obj) => Paths.Shipped($"Search/{obj.Type}s/{InfoProvider.GetMainTag(obj)}.png");
}
