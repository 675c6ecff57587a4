using Ostrel.NoctovaPro.Search;

namespace Ostrel.NoctovaPro.Initializers;

/// <summary>Names the lists that may need objects of the server.</summary>
public sealed class ServerObjectsProviderInitializer
{
    public static readonly string FavoriteObjectsTag = "favoriteObjects";
    public static readonly string FeaturedObjectsTag = "featuredObjects";
    public static readonly string RecentObjectsTag = "recentObjects";
    public static readonly string NewsFeedObjectsTag = "newsFeedObjects";

    public ServerObjectsProviderInitializer() =>
        ServiceInitializer.Instance<IServerObjectsProvider>()?.Register([FavoriteObjectsTag, FeaturedObjectsTag, RecentObjectsTag, NewsFeedObjectsTag]);
}
