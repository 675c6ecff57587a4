using System.Text.Json.Nodes;
using Ostrel.Server;
using Ostrel.Service.Core;
using Ostrel.Service.NewsFeed;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The articles that the program brings, and those of a content server on this machine.</summary>
public sealed class NewsFeedTests : IDisposable
{
    private const string Question = "GetNewsChangesFeed";

    private readonly TestServer _server = new();
    private readonly ChangesFeed _changes = new();
    private readonly List<string> _errors = [];
    private Stage _stage = null!;
    private NewsFeedDataProvider _data = null!;
    private NewsProvider _news = null!;

    public NewsFeedTests()
    {
        _server.CacheControl = "no-store";
        _server.Data(Question, variables => new() { ["newsChangesFeed"] = _changes.Page(variables) });
        Log.Written += Note;
    }

    public void Dispose()
    {
        Log.Written -= Note;
        _stage.Dispose();
        _server.Dispose();
    }

    /// <summary>A profile goes on in another language.</summary>
    [Fact]
    public void Without_a_server_the_shipped_articles_are_there_at_once_and_nothing_is_said()
    {
        foreach (var language in (ReadOnlySpan<string>)["en", "de", "ja"])
        {
            Start(hasServer: false, language);
            Assert.NotEmpty(_news.NewsFeedItems!);
            Assert.Equal(language, NewsFeedDB.Instance.GetNewsFeedLanguage());
            Assert.All(_news.NewsFeedItems!, article => Assert.NotNull(article.Image?.Content));
            _data.Update();
            Assert.False(_news.IsUpdating || _news.IsAnyUnread);
            _stage.Step(3);
        }
        Assert.Empty(_server.Requests);
        Assert.Empty(_errors);
    }

    /// <summary>The program is killed after the second page.</summary>
    [Fact]
    public void The_first_download_takes_up_where_it_was_killed_and_nothing_of_it_is_unread()
    {
        for (var i = 0; i < 250; i++)
            _changes.Add(Article(i));
        var pages = _server.Answers[Question];
        _server.Answers[Question] = variables => (string?)variables!["after"] == "c200" ? null : pages(variables);
        Start();
        var shipped = _news.NewsFeedItems!.Count;
        Finish();
        Assert.Equal(["", "c100", "c200"], Asked());
        Assert.Equal((shipped + 200, 0), (_news.NewsFeedItems!.Count, _news.NewItemCount));

        _server.Answers[Question] = pages;
        _server.ForgetRequests();
        Restart();
        Finish();
        Assert.Equal(["c200"], Asked());
        Assert.Equal((shipped + 250, 0), (_news.NewsFeedItems!.Count, _news.NewItemCount));
        Assert.Equal("news_2026_249", _news.NewsFeedItem("news_2026_249")!.Name);

        // The next hour brings a change and takes an article away.
        _changes.Add(Article(3));
        _changes.Add(new() { ["id"] = "news_2026_4" }, removed: true);
        _data.Update();
        Assert.False(_news.IsAnyUnread);
        var told = new List<string>();
        _news.NewsFeedItemsUpdated += told.AddRange;
        WallClock.Utc += TimeSpan.FromHours(1);
        _data.Update();
        Finish();
        Assert.Equal(["news_2026_3", "news_2026_4"], told);
        Assert.Equal((shipped + 249, 1, false), (_news.NewsFeedItems!.Count, _news.NewItemCount, _news.IsItemRead("news_2026_3")));

        // The server is gone, and all is still there.
        _server.Answers.Clear();
        Restart();
        Finish();
        Assert.Equal((shipped + 249, 1), (_news.NewsFeedItems!.Count, _news.NewItemCount));
        _news.MarkAllAsRead();
        Restart();
        Assert.False(_news.IsAnyUnread);
    }

    [Fact]
    public void What_can_not_be_read_leaves_the_article_as_it_was_and_costs_a_line()
    {
        _changes.Add(Article(1));
        _changes.Add(Article(2));
        _changes.PageSize = 2;
        var broken = Article(1);
        broken["content"]!["readingTime"] = "3";
        _changes.Add(broken);
        _changes.Add(new() { ["id"] = "../../x", ["content"] = new JsonObject() });
        Start();
        Finish();
        Assert.Equal(["Error parse news! news id news_2026_1: SQLiteNewsFeedDB: error parse news reading time!"], _errors);
        Assert.Equal(("news_2026_1", ""), (_news.NewsFeedItem("news_2026_1")!.Name, _news.NewsFeedItem("../../x")!.Name));
    }

    private static JsonObject Article(int i) => new()
    {
        ["id"] = $"news_2026_{i}",
        ["date"] = "2026-12-24T12:00:00Z",
        ["content"] = new JsonObject { ["title"] = $"news_2026_{i}", ["text"] = "Text", ["readingTime"] = 2 },
        ["skyObjects"] = new JsonArray(new JsonObject { ["__typename"] = "Planet", ["id"] = "4" }),
    };

    private List<string?> Asked() => [.. _server.Requests.Where(request => request.Method == "GET")
        .Select(request => (string?)JsonNode.Parse(Uri.UnescapeDataString(request.Target[(request.Target.IndexOf("&variables=") + 11)..]))!["after"])];

    private void Finish() => Assert.True(_stage.StepUntil(() => !_news.IsUpdating));

    /// <summary>With the files of the profile as they are at this moment.</summary>
    private void Restart()
    {
        string[] folders = [Paths.PersistentDataPath, Paths.TemporaryCachePath];
        var files = folders.Select(folder =>
            Directory.GetFiles(folder).Where(file => Path.GetFileName(file).StartsWith("news", StringComparison.OrdinalIgnoreCase))
                .Select(file => (Path.GetFileName(file), File.ReadAllBytes(file))).ToList()).ToList();
        Start(before: () =>
        {
            foreach (var (folder, kept) in new[] { Paths.PersistentDataPath, Paths.TemporaryCachePath }.Zip(files))
                foreach (var (name, bytes) in kept)
                    File.WriteAllBytes(Path.Combine(folder, name), bytes);
        });
    }

    private void Start(bool hasServer = true, string language = "en", Action? before = null)
    {
        _stage?.Dispose();
        _stage = new(draw: false);
        Dispatcher.Instance!.Ensure();
        before?.Invoke();
        if (hasServer)
            File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"mainEndpoint": "{{_server.Address}}"}""");
        Localization.ActiveLanguage = language;
        ServiceInitializer.RegisterInstance<IServiceStates>(new StatesProvider());
        ServiceInitializer.RegisterInstance<INewsFeedDataProvider>(_data = new());
        ServiceInitializer.RegisterInstance<INewsFeedProvider>(_news = new());
    }

    private void Note(LogLevel level, string line, string stack)
    {
        if (level != LogLevel.Info)
            _errors.Add(line);
    }
}
