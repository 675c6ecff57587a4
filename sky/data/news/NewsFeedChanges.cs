namespace Ostrel.Service.NewsFeed;

/// <summary>What a download has brought.</summary>
/// <param name="IsFirst">It belongs to the first of this language that ever ran, which may take several starts of the program.</param>
/// <param name="Ids">Of new, changed and removed articles.</param>
public sealed record NewsFeedChanges(bool IsFirst, IReadOnlyList<string> Ids);
