/*
 * Takes the newsletter form through its states: typing an address, sending it, and showing what
 * came of it. A local server stands at the other end, and its handlers wait for an event so that a
 * test can look at the form while the answer is still out. The tests work through the screen, by
 * clicking on captions and typing, and read the result from the view's text and from the requests
 * the server has received.
 */
using System.Text.Json.Nodes;
using Ostrel.NoctovaPro;
using Ostrel.Server;
using Ostrel.Service.Core;
using Xunit;

namespace Ostrel.Tests;

public sealed class NewsletterTests : IDisposable
{
    private readonly TestServer _server = new();
    private readonly Screens _screens = new();
    private readonly IServiceStates _states = new StatesProvider();

    public NewsletterTests()
    {
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"mainEndpoint": "{{_server.Address}}"}""");
    }

    /// <summary>
    /// Looked up at each use, so after reopening it is the new form. It fails if another panel, or
    /// none, is on top.
    /// </summary>
    private NxProEmailSubscriptionView View => Assert.IsType<NxProEmailSubscriptionView>(_screens.Navigation.TopPanel);

    public void Dispose()
    {
        _screens.Dispose();
        _server.Dispose();
    }

    [Theory]
    [InlineData("""{"success": true, "message": "Welcome"}""", "Welcome", true)]
    [InlineData("""{"success": true}""", "Thank you!", true)]
    [InlineData("""{"success": false, "message": "Known"}""", "Known", false)]
    [InlineData("""{"success": false}""", "This address couldn’t be subscribed.", false)]
    [InlineData(null, "There was no answer.", false)]
    public void Each_outcome_has_its_sentence(string? answer, string sentence, bool isEnd)
    {
        using var isSeenOnItsWay = new ManualResetEventSlim();
        _server.Answers["subscribeToNewsletter"] = _ =>
        {
            // Holds the answer back until the test has seen the sentence in between, which a fast
            // answer would otherwise replace. The wait is limited, so a failing test doesn't hang.
            isSeenOnItsWay.Wait(Stage.Patience);
            // The spaces between the closing braces keep them from being read as the end of an
            // insertion.
            return answer == null ? null : $$"""{"data": {"subscribeToNewsletter": {{answer}} } }""";
        };
        Open();
        Type(" jane@example.org ");
        Press("Subscribe");
        Assert.Equal((false, "Your address is on its way…"), (View.Email!.SceneObject.ActiveInHierarchy, View.Text));
        isSeenOnItsWay.Set();
        Assert.True(_screens.Stage.StepUntil(() => View.Text!.StartsWith(sentence, StringComparison.Ordinal), 20), View.Text);
        // The address was typed with a space on both sides and has to be sent without them.
        Assert.Equal("jane@example.org", (string?)JsonNode.Parse(_server.Requests[0].Body)!["variables"]!["input"]!["email"]);
        if (!isEnd)
        {
            Press("Try again");
            // After a failure the field comes back empty, whereas a success offers no second try.
            Assert.Equal((true, ""), (View.Email!.SceneObject.ActiveInHierarchy, View.Email!.Text));
        }

        Press("Close");
        _screens.Settle();
        Assert.Null(_screens.Navigation.TopPanel);
    }

    /// <summary>The answer to the first address doesn't confirm the second.</summary>
    [Fact]
    public void An_answer_belongs_to_its_address()
    {
        using var second = new ManualResetEventSlim();
        _server.Answers["subscribeToNewsletter"] = variables =>
        {
            var email = (string)variables!["input"]!["email"]!;
            // The second address lets both answers go. The first one therefore arrives when its
            // own form has been closed and the next is waiting, which requires a server that
            // handles both requests at the same time.
            if (email[0] == 'b')
                second.Set();
            second.Wait(Stage.Patience);
            return $$"""{"data": {"subscribeToNewsletter": {"success": true, "message": "{{email}}"} } }""";
        };
        Open();
        Type("a@example.org");
        Press("Subscribe");
        _screens.Stage.Press(Key.Escape);
        _screens.Settle();
        Open();
        Assert.Equal("", View.Email!.Text);
        Type("b@example.org");
        Press("Subscribe");
        var said = new HashSet<string?>();
        Assert.True(_screens.Stage.StepUntil(() =>
        {
            // Collects the text of every frame, since a wrong answer might be seen just briefly
            // before the right one replaces it.
            said.Add(View.Text);
            return said.Contains("b@example.org");
        }, 20));
        Assert.DoesNotContain("a@example.org", said);
    }

    [Fact]
    public void Only_an_address_can_be_sent()
    {
        Open();
        Type("jane@example");
        _screens.Stage.Press(Key.Return);
        // Without a dot after the @ the address doesn't pass: the button stays disabled, and
        // Return must not get round it.
        Assert.False(((ButtonDisabled)View.OkButton!).Enabled);
        Assert.Empty(_server.Requests);
    }

    private void Open() => _screens.Open(new EmailSubscriptionState(NavigationSource.Menu, _states));

    private void Type(string text)
    {
        // The click gives the field the keyboard, without which the text would go elsewhere.
        var field = View.Email!.ScreenMiddle;
        _screens.Stage.Click(field.X, field.Y);
        _screens.Stage.Type(text);
        _screens.Stage.Step(3);
    }

    private void Press(string caption)
    {
        var texts = new List<SpriteText>();
        View.SceneObject.All(texts);
        // Texts that are hidden at the moment are passed over, and First throws if no visible one
        // has the caption.
        var at = texts.First(text => text.Text == caption && text.SceneObject.ActiveInHierarchy).ScreenMiddle;
        _screens.Stage.Click(at.X, at.Y);
        _screens.Stage.Step(2);
    }
}
