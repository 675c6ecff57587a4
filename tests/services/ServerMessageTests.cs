/*
 * Tests how ServerNotificationCenter fetches messages for a user and shows them at a named
 * occasion. The constructor serves a list of ids and the messages behind them, and Visit plays one
 * run of the program: a new center, time to load, three tries to show. What was shown and how
 * often "news" came outlives a run.
 */
using System.Text;
using Ostrel.Server;
using Ostrel.Service;
using Xunit;

namespace Ostrel.Tests;

public sealed class ServerMessageTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();

    public ServerMessageTests()
    {
        Dispatcher.Instance!.Ensure();
        // Two ids are good, one climbs out of the folder and must not be requested, and one leads
        // to a message with nothing but its id.
        Serve("active-message-me", """{"current_ids": ["a", "b", "../../x", "broken"]}""");
        foreach (var name in new[] { "a", "b" })
            Serve(name, $$$"""
                {"_id": "{{{name}}}", "appear_after": ["news_2"], "title": "Title {{{name}}}", "text": null,
                 "ok_button": {"title": "Yes", "action": "file:///etc"}, "cancel_button": {"title": "No"}}
                """);
        Serve("broken", """{"_id": "broken"}""");
    }

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void Each_message_comes_once_and_one_in_a_run()
    {
        var (shown, opened) = (new List<string>(), 0);
        Platform.Opener = _ => ++opened > 0;
        // Whichever has come first.
        var (first, second) = (Visit(isFirst: true), Visit());
        // The first visit shows its message at the second try, as news_2 asks. By the second visit
        // "news" has come often enough, so the other message is shown at the first try.
        Assert.Equal(["", "", "", ""], [first[0], first[2], .. second[1..]]);
        Assert.Equal(["Title a", "Title b"], new[] { first[1], second[0] }.Order());
        Assert.Equal(["", "", ""], Visit());
        // The button's action is a file address, so pressing it must not reach Platform.Opener.
        Assert.Equal((0, false), (opened, _server.Requests.Any(request => request.Target.Contains("..") || request.Target.EndsWith("/x"))));

        string[] Visit(bool isFirst = false)
        {
            // Otherwise the wait below would be met by requests of an earlier visit.
            _server.ForgetRequests();
            var center = new ServerNotificationCenter("me", _server.Address);
            _stage.Until(() => _server.Requests.Count > 0 && (!isFirst || (IsKept("Title a") && IsKept("Title b"))));
            _stage.Step(10);
            shown.Clear();
            for (var i = 0; i < 3; i++)
                if (!center.TryShowAlert("news", (_, title, _, _, _, who) =>
                {
                    shown.Add(title);
                    // The callback runs within TryShowAlert, so a try leaves one entry in the
                    // list, a title or an empty text.
                    who("ButtonOk");
                }))
                    shown.Add("");
            return [.. shown];
        }

        static bool IsKept(string title) =>
            Path.Combine(Paths.TemporaryCachePath, "notifications.json") is var file && File.Exists(file)
                && File.ReadAllText(file).Contains(title, StringComparison.Ordinal);
    }

    private void Serve(string name, string text) => _server.Files["/" + name] = new(Encoding.UTF8.GetBytes(text), "application/json");
}
