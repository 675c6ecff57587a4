/*
 * Loads the "News" scene by itself and walks through it with clicks and the back button: list,
 * article, another article, list, closed. Each move is animated, so the test waits for a state of
 * NewsFeedView before it makes the next one, and at the end the log must hold no errors.
 */
using Ostrel.Interface.NewsFeed;
using Ostrel.Service.NewsFeed;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The scene "News".</summary>
public sealed class NewsPanelTests
{
    [Fact]
    public void An_article_slides_in_over_the_list_and_out_again()
    {
        using var stage = new Stage(1280, 800) { IsBlind = true };
        using var log = new LogLines();
        Scenes.Load("News");
        Assert.True(stage.StepUntil(() => SceneObject.FindAny<NewsFeedView>()?.IsOpened == true));
        var (view, news) = (SceneObject.FindAny<NewsFeedView>()!, ServiceInitializer.Instance<INewsFeedProvider>()!);
        stage.Step(30);
        var row = view.List.GetItem(0, 2)!;
        stage.Click(row.ScreenMiddle.X, row.ScreenMiddle.Y);

        // During the way nobody gets another one.
        row = view.List.GetItem(0, 1)!;
        stage.Click(row.ScreenMiddle.X, row.ScreenMiddle.Y);
        Assert.True(stage.StepUntil(() => view.Shift == 1));
        Assert.Equal(news.NewsFeedItems![2].Name, view.Detail.InfoControl.Title.Text);

        view.ItemIdToOpen = news.NewsFeedItems[5].ShortID;
        view.OnBackButtonPressed();
        // Shift is still 1 right after the button is pressed, so it alone would prove nothing.
        // Only when ItemIdToOpen has been taken and is null again does Shift 1 mean that the
        // second article has arrived.
        Assert.True(stage.StepUntil(() => view is { ItemIdToOpen: null, Shift: 1 }));
        Assert.Equal(news.NewsFeedItems[5].Name, view.Detail.InfoControl.Title.Text);
        view.OnBackButtonPressed();
        Assert.True(stage.StepUntil(() => !view.IsItemOpened));
        stage.Step(2);
        view.OnBackButtonPressed();
        Assert.True(stage.StepUntil(() => view.IsClosed));
        Assert.Empty(log.Errors);
    }
}
