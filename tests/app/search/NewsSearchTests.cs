using Ostrel.NoctovaPro;
using Ostrel.Service.NewsFeed;
using Xunit;

namespace Ostrel.Tests;

public sealed class NewsSearchTests
{
    /// <summary>Half a year after they were written.</summary>
    [Fact]
    public void Articles_are_found_however_old_they_are_and_open()
    {
        using var search = new SearchStage(draw: true, before: static () => WallClock.Utc = new(2027, 6, 24, 12, 0, 0, DateTimeKind.Utc));
        string[] titles = [.. ServiceInitializer.Instance<INewsFeedProvider>()!.NewsFeedItems!.Select(article => article.Name)];
        Assert.Equal(titles.Order(), search.Find("news").Take(titles.Length).Order());

        search.Open(new(NavigationSource.Button) { SearchText = "mars at" });
        var row = (NewsCell)SearchStage.List.GetItem(0, 0)!;
        search.Stage.Click(row.ScreenMiddle.X, row.ScreenMiddle.Y);
        search.Wait();
        var opened = Assert.IsType<NewsInfoCardState>(SearchStage.Navigation.OpenedStack[^1]);
        Assert.Equal(("mars-2027", true), (opened.NewsFeedItem.ID, opened.ViewAll));
    }
}
