namespace Ostrel.Service.NewsFeed;

/// <summary>A button as an article's page shows it.</summary>
/// <param name="IconName">"Web", "Video", "Quiz", "Infographics" or the name of a store.</param>
public sealed record NewsFeedAction(string Id, string Title, string IconName, string Url);
