namespace Ostrel.Sky;

/// <summary>Names of objects and the tags under which their texts and pictures are kept. Null for an object that no catalogue has.</summary>
public interface ISkyObjectsInfoProvider
{
    IReadOnlyList<string>? GetTags((SkyObjectType Type, int Id) key);

    /// <summary>The first of the tags; empty without any.</summary>
    string? GetMainTag((SkyObjectType Type, int Id) key);

    /// <summary>Names an object in figures about the program's use.</summary>
    string? GetAnalyticsTag((SkyObjectType Type, int Id) key);

    /// <summary>In the user's language.</summary>
    string? GetTitle((SkyObjectType Type, int Id) key);
    string? GetShortTitle((SkyObjectType Type, int Id) key);
}
