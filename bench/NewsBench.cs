/*
 * Starts the whole program against a local test server with a thousand generated articles, times
 * the news list and one article at two window sizes, and finally looks for objects that pile up.
 * Run prepares the server, the settings file and the articles before it loads the program. Its
 * local functions share one stage and one navigation: Open leaves its panel on top, and Frames and
 * Rest measure whatever is on top, so the order of these calls matters.
 */
using System.Text.Json.Nodes;
using Ostrel.NoctovaPro;
using Ostrel.Server;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>
/// A thousand articles: how soon their list and one of them stand after a click, what scrolling, changes and rest cost, and what is left behind.
/// </summary>
internal static class NewsBench
{
    private const double OpeningLimitMs = 60, FrameLimitMs = 16.7, RestLimit = 2e5;
    private const int Articles = 1000, Blocks = 60, Openings = 100, Shipped = 12;

    public static void Run()
    {
        using var server = new TestServer { CacheControl = "no-store" };
        var changes = new ChangesFeed();
        server.Data("GetNewsChangesFeed", variables => new() { ["newsChangesFeed"] = changes.Page(variables) });
        using var stage = new Stage();
        // Written before UsualStart.Load, so that the address is there when the program starts. In
        // a raw string with two dollar signs single braces are plain JSON text, and only double
        // ones hold a value.
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"mainEndpoint": "{{server.Address}}"}""");
        for (var i = 0; i < Articles; i++)
            changes.Add(Article(i));
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        var (navigation, news) = (ServiceInitializer.Instance<NavigationManager>()!, ServiceInitializer.Instance<INewsFeedProvider>()!);
        stage.StepUntil(() => news.NewsFeedItems!.Count >= Articles, 60);
        EarlyCode.Compile().Join();
        Measure.LetOthersFinish(stage);
        foreach (var (width, height) in new[] { (1280, 800), (500, 900) })
        {
            stage.Resize(width, height);
            stage.Step(30);
            Open($"{width}: the list", new NewsFeedState(NavigationSource.Menu, 0));
            Frames("scrolled", 240, frame => Scroll(frame));
            // Width 1280 gives ids 1280 to 1973, none of them among the first thousand. Width 500
            // gives 500 to 1193, of which the first 72, up to 997, repeat ids added at the start.
            for (var i = 0; i < 100; i++)
                changes.Add(Article((i * 7) + width));
            WallClock.Utc += TimeSpan.FromHours(1);
            ServiceInitializer.Instance<INewsFeedDataProvider>()!.Update();
            Frames("scrolled while 100 change", 240, frame => Scroll(frame));
            Rest("the list at rest");
            Open($"{width}: an article", new NewsInfoCardState(news.NewsFeedItem("news_2026_1")!, NavigationSource.Item, 0, false, false));
            Frames("scrolled", 240, frame => Scroll(frame));
            Rest("the article at rest");
            navigation.BackToMainScreen();
            Settle();
        }

        Dictionary<string, int>? first = null;
        for (var i = 0; i <= Openings; i++)
        {
            navigation.Open(new NewsInfoCardState(news.NewsFeedItems![Shipped + i], NavigationSource.Item, 0, false, false));
            Settle();
            navigation.Back();
            Settle();
            // The baseline is counted when two articles have been opened and closed, so 99 more
            // follow it. A kind that gains one object per opening ends 99 higher and is printed,
            // since it takes more than 20. A kind missing from the baseline counts as 0 there.
            if (i == 1)
                first = Belongings.Count();
        }
        foreach (var (kind, count) in Belongings.Count().Where(it => it.Value > first!.GetValueOrDefault(it.Key) + 20))
            Console.WriteLine($"  {kind}: {count}, after the first article {first!.GetValueOrDefault(kind)}");

        // The smallest clock and the smallest work are kept apart: rounds of (10, 8) and (12, 6)
        // give (10, 6). A round goes back before it opens, not after, so the panel of the last
        // round stays open for the caller.
        void Open(string name, IPanelState state)
        {
            var best = (Clock: double.MaxValue, Work: double.MaxValue);
            for (var round = 0; round < 4; round++)
            {
                if (round > 0)
                {
                    navigation.Back();
                    Settle();
                }
                var taken = Measure.Frame(() =>
                {
                    navigation.Open(state);
                    stage.Step();
                });
                best = (Math.Min(best.Clock, taken.Clock), Math.Min(best.Work, taken.Work));
                Settle();
            }
            Measure.Tell(name + ", to the first frame", best, OpeningLimitMs);
        }

        void Frames(string name, int count, Action<int> frame)
        {
            var times = new List<(double Clock, double Work)>();
            stage.Point(navigation.TopPanel is NewsInfoCard ? 300 : stage.Picture().Width - 300, 400);
            for (var i = 0; i < count; i++)
            {
                times.Add(Measure.Frame(() => frame(i)));
                // Called outside the timed delegate, so what it costs isn't in the frame's time.
                Engine.CollectBetweenFrames();
            }
            Measure.Tell($"  {name}, the slowest frame", (times.Max(static it => it.Clock), times.Max(static it => it.Work)), FrameLimitMs);
        }

        // Of 240 frames 40 turn the wheel: 27 by -1, up to frame 156, and 13 by 1 from frame 162
        // on, so both directions are measured.
        void Scroll(int frame)
        {
            if (frame % 6 == 0)
                stage.Wheel(frame < 160 ? -1 : 1);
            else
                stage.Step();
        }

        void Rest(string name)
        {
            stage.Step(120);
            var panel = navigation.TopPanel!.RootControl;
            Measure.Calls("  " + name, RestLimit, 100, count =>
            {
                for (var i = 0; i < count; i++)
                    panel.Layout(panel.Parent);
            });
        }

        void Settle()
        {
            stage.Step();
            stage.StepUntil(() => !navigation.IsTransitInProgress, 7);
            stage.Step(5);
        }
    }

    /// <summary>
    /// The same number gives the same article. Of its 60 blocks every sixth, from 0 to 54, is a
    /// heading, which makes 10 headings and 50 paragraphs.
    /// </summary>
    private static JsonObject Article(int i) => new()
    {
        ["id"] = $"news_2026_{i}",
        ["date"] = $"2026-{1 + (i % 12):00}-12T12:00:00Z",
        ["content"] = new JsonObject
        {
            ["title"] = $"Article {i} about something in the sky",
            ["preview"] = "The third sentence of a preview is often the one that makes people read on, at least if it is short.",
            ["text"] = string.Join("\n\n", Enumerable.Range(0, Blocks).Select(static block =>
                block % 6 == 0 ? $"## Heading {block}"
                    : $"Paragraph {block} with **bold words** and a [link](https://example.org/) in a sentence that takes two lines.")),
            ["readingTime"] = 2,
        },
    };
}
