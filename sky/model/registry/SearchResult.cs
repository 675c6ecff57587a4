namespace Ostrel.Sky;

/// <summary>One page of a search on the server.</summary>
/// <param name="Bookmark">Asks for the next page.</param>
/// <param name="SkyObjects">As they now stand in the registry, with whether each one is new there.</param>
/// <param name="ServerAnswerSkyObjectsCount">Also those that can't be shown.</param>
public readonly record struct SearchResult(string? Bookmark, IReadOnlyList<(SkyObject Object, bool IsNew)> SkyObjects, int ServerAnswerSkyObjectsCount);
