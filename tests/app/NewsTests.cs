using Ostrel.NoctovaPro;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class NewsTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800);
    private readonly NavigationManager _navigation;

    public NewsTests()
    {
        Scenes.Load("Boot");
        Until(() => Scenes.Loaded.Count == 2 && ServiceInitializer.Instance<ISkyCore>() != null);
        _stage.Step(5);
        _navigation = ServiceInitializer.Instance<NavigationManager>()!;
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Look()
    {
        var folder = Environment.GetEnvironmentVariable("NEWS_LOOK")!;
        var news = ServiceInitializer.Instance<INewsFeedProvider>()!;
        foreach (var (w, h) in new[] { (1280, 800), (500, 900) })
        {
            _stage.Resize(w, h);
            _stage.Step(5);
            Open(new NewsFeedState(NavigationSource.Menu, 0));
            Save($"list-{w}");
            foreach (var article in news.NewsFeedItems!)
            {
                Open(new NewsInfoCardState(article, NavigationSource.Item, 0, true, false));
                Save($"{article.ID}-{w}");
                SceneObject.FindAny<NewsBannerTab>()!.ScrollToPos(600, false, false);
                _stage.Step(60);
                Save($"{article.ID}-{w}-b");
                SceneObject.FindAny<NewsBannerTab>()!.ScrollToPos(6000, false, false);
                _stage.Step(60);
                Save($"{article.ID}-{w}-c");
            }
            Open(new TopicViewState(news.NewsFeedItems![0].Topics[0], 0, 0, NavigationSource.Tag));
            Save($"topic-{w}");
        }

        void Save(string name) => File.WriteAllBytes(Path.Combine(folder, name + ".png"), _stage.Picture().Encode(PictureFormat.Png));
    }

    private void Until(Func<bool> holds) => Assert.True(_stage.StepUntil(holds, 20));

    private void Open(IPanelState state)
    {
        _navigation.Open(state);
        _stage.Step();
        Until(() => !_navigation.IsTransitInProgress);
        _stage.Step(60);
    }
}
