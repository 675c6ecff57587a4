namespace Ostrel.Sky;

/// <summary>A subject that several articles share.</summary>
public sealed record NewsFeedTopic(string Id, string Title, string? Description = null);
