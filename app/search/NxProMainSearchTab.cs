using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>What stands under the empty field: things worth seeing, and what was opened last.</summary>
public sealed class NxProMainSearchTab : SearchTab, IDisposable
{
    private readonly SearchSection _featuredSection;
    private readonly SearchSection _recentSection;

    public NxProMainSearchTab(NxProSearchProvider searchProvider) : base("MAIN", true)
    {
        SearchProvider = searchProvider;
        _featuredSection = AddSection(Localization.Localize(NxProSearchProvider.FEATURED_HEADER));
        _recentSection = AddSection(Localization.Localize(NxProSearchProvider.RECENT_HEADER));
        searchProvider.FeaturedSearchProvider.FeaturedItemsChanged += Reset;
        searchProvider.RecentItemsProvider.RecentItemsChanged += Reset;
        searchProvider.LocationProvider.CurrentLocationChanged += OnPlaceChanged;
    }

    public NxProSearchProvider SearchProvider { get; }

    /// <summary>The sections stay, to be filled anew.</summary>
    public override void Clear() { }

    public void Dispose()
    {
        SearchProvider.FeaturedSearchProvider.FeaturedItemsChanged -= Reset;
        SearchProvider.RecentItemsProvider.RecentItemsChanged -= Reset;
        SearchProvider.LocationProvider.CurrentLocationChanged -= OnPlaceChanged;
    }

    protected override bool LoadImpl()
    {
        Fill(_featuredSection, SeenFromHere(SearchProvider.FeaturedSearchProvider.FeaturedItems));
        Fill(_recentSection, SearchProvider.RecentItemsProvider.RecentItems);
        return true;
    }

    /// <summary>They are chosen for the whole Earth: what never rises here isn't worth seeing this month, nor are stars while the Sun doesn't set.</summary>
    private IEnumerable<SearchItem> SeenFromHere(SearchItem[] items)
    {
        var rises = NextRise.At(SearchProvider.SkyParamsProvider.Now, SearchProvider.Navigator);
        var hasNights = SearchProvider.Objects.Sun is not { } sun || rises.Of(sun) is not (CalendarEventType.Set, 0);
        return items.Where(item => item is not ObjectSearchItem { SkyObject: { } one } || SkyCurveFactory.IsSun(one) || SkyCurveFactory.IsMoon(one)
            || (hasNights && (one is not StaticObject || rises.Of(one) is not (CalendarEventType.Rise, 0))));
    }

    private void OnPlaceChanged(Location location) => Reset();

    private static void Fill(SearchSection section, IEnumerable<SearchItem?> items)
    {
        section.Clear();
        section.AddItems(items.OfType<SearchItem>());
    }
}
