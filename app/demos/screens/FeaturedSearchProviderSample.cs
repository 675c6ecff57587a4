/*
 * Shows the titles held by the recent-items provider as a list of tags. Each click of the button,
 * and one call at the start, makes a search item from the next object, adds it to the provider,
 * and then fills the tags anew from what the provider holds. The order and the length of the list
 * are therefore the provider's doing, not this sample's.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The things that were opened last from the search, the newest first. The button adds Sun, Earth and Moon in turn.</summary>
internal static class FeaturedSearchProviderSample
{
    /// <summary>
    /// Indices for lookups of type Planet, taken in this order.
    /// </summary>
    private static readonly int[] _planets = [0, 3, 31];

    [Scene("FeaturedSearchProvider", "What was opened last from the search")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("FeaturedSearchProvider", Fill);

    private static void Fill(SampleRoom room)
    {
        room.AddLateServices();
        var (objects, names) = (ServiceInitializer.Require<IObjects>(), ServiceInitializer.Require<ISkyObjectsInfoProvider>());
        var (recent, index) = (ServiceInitializer.Require<IRecentItemsProvider>(), 0);
        var shown = TemplateParts.Create<TagList>("Templates/Rows/TagList", room.Middle, list => list.MaxHeight = 400)!;
        room.AddButton("Add", Add);
        Add();

        void Add()
        {
            // The index grows with each call and the remainder wraps it: calls 0, 1 and 2 take 0,
            // 3 and 31, and call 3 takes 0 again.
            var one = objects.SkyObject(SkyObjectType.Planet, _planets[index++ % _planets.Length])!;
            recent.AddRecent(new ObjectSearchItem(one, names, isAccessible: true, isSelectable: true, isSearchable: true));
            room.Say("AddRecent: " + names.GetTitle(one));
            shown.Init([.. recent.RecentItems.Select(item => item?.DisplayName ?? "")], MoreTagPrecence.Auto);
        }
    }
}
