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
    }

    public NxProSearchProvider SearchProvider { get; }

    /// <summary>The sections stay, to be filled anew.</summary>
    public override void Clear() { }

    public void Dispose()
    {
        SearchProvider.FeaturedSearchProvider.FeaturedItemsChanged -= Reset;
        SearchProvider.RecentItemsProvider.RecentItemsChanged -= Reset;
    }

    protected override bool LoadImpl()
    {
        Fill(_featuredSection, SearchProvider.FeaturedSearchProvider.FeaturedItems);
        Fill(_recentSection, SearchProvider.RecentItemsProvider.RecentItems);
        return true;
    }

    private static void Fill(SearchSection section, IEnumerable<SearchItem?> items)
    {
        section.Clear();
        section.AddItems(items.OfType<SearchItem>());
    }
}
