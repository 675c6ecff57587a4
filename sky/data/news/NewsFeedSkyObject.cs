namespace Ostrel.Sky;

/// <summary>An object that an article names.</summary>
public sealed record NewsFeedSkyObject(string? Id, string? Type);
