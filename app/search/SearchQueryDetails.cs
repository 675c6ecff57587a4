using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Search;

/// <summary>How the content server is asked for what the empty search offers.</summary>
internal static class SearchQueryDetails
{
    public const string FeaturedItemsTag = "featuredItems";

    // What it answers with.
    public const string PopularSearchQueries = "popularSearchQueries";
    public const string FeaturedNodes = "featuredNodes";
    public const string VisibleTonightSkyObjects = "visibleTonightSkyObjects";
    public const string EvergreenNews = "evergreenNews";

    /// <summary>The server knows it by its hash, so every sign counts.</summary>
    public const string FeaturedItemsRequest =
        "\n"
        + "\t\t\tquery featuredItems ($langCode: LangCode) {\n"
        + "\t\t\t\tpopularSearchQueries (langCode: $langCode)\n"
        + "\t\t\t\tfeaturedNodes {\n"
        + "\t\t\t\t\t__typename\n"
        + "\t\t\t\t\tid\n"
        + "\t\t\t\t}\n"
        + "\t\t\t\tvisibleTonightSkyObjects {\n"
        + "\t\t\t\t\t__typename\n"
        + "\t\t\t\t\tid\n"
        + "\t\t\t\t}\n"
        + "\t\t\t\tevergreenNews {\n"
        + "\t\t\t\t\tid\n"
        + "\t\t\t\t}\n"
        + "\t\t\t}";

    /// <summary>None for any other text.</summary>
    public static SkyObjectType SkyObjectType(string? typeName) =>
        Enum.TryParse<SkyObjectType>(typeName, out var type) && type.ToString() == typeName
            && type != Sky.SkyObjectType.LastSkyObjectType ? type : Sky.SkyObjectType.None;
}
