/*
 * Tests the requests that go out about the user: push subscriptions, message states and the
 * newsletter. The constructor points both endpoints at a local server and registers fixed service
 * states before a service is made. A test sets the server's reply by operation name, steps the
 * stage until the answer is in, and compares the variables sent. The query texts are pinned by the
 * first eight digits of their hashes, so a changed wording fails.
 */
using System.Text.Json.Nodes;
using Ostrel.Server;
using Ostrel.Service;
using Ostrel.Service.Core;
using Ostrel.Service.Notification;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the program tells the servers about its user.</summary>
public sealed class SendingTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly TestServer _server = new();

    public SendingTests()
    {
        Dispatcher.Instance!.Ensure();
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"),
            $$"""{"mainEndpoint": "{{_server.Address}}", "notificationEndpoint": "{{_server.Address}}"}""");
        // The time zone and the tag in the expected variables come from here, not from the machine
        // that runs the test.
        ServiceInitializer.RegisterInstance<IServiceStates>(new Elsewhere());
        ServiceInitializer.RegisterInstance(new SceneObject("Analytics").Add<AppAnalytics>());
    }

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void The_server_learns_how_to_reach_the_device_and_what_became_of_a_message()
    {
        _server.Answers["savePushSubscription"] = _ => """{"data":{"savePushSubscription":{"message":"ok"}}}""";
        // An answer with errors makes the callback say false.
        _server.Answers["removePushSubscription"] = _ => """{"errors":[{"message":"unknown"}]}""";
        var (service, answers) = (new PushNotificationService(), new List<bool>());
        service.SavePushSubscriptionInput("abc", answers.Add);
        _stage.Until(() => answers.Count == 1);
        service.RemovePushSubscriptionPayload(answers.Add);
        _stage.Until(() => answers.Count == 2);
        service.ReportPushNotificationState("m1", PushNotificationState.DeliveryError);
        // The report has no callback, so the server's count shows that it has arrived. Waiting
        // after each call also fixes the order that Variables(0) to Variables(2) rely on.
        _stage.Until(() => _server.Requests.Count == 3);
        Assert.Equal([true, false], answers);
        Assert.Equal(["ae335bb5", "409fbc45", "0157c900"],
            _server.Requests.Select(request => ((string)JsonNode.Parse(request.Body)!["query"]!).Sha256Hash()[..8]));
        Assert.Equal(
            $$$"""{"input":{"token":"abc","langCode":"en","tzOffset":"-300","tzName":"Elsewhere","deviceModel":{{{Json.Serialize(Device.Model)}}}"""
                + ""","sessionCount":1,"tags":["one"]}}""", Variables(0));
        Assert.Equal("{}", Variables(1));
        // The state is sent as the enum's name in lower case.
        Assert.Equal("""{"input":{"id":"m1","state":"deliveryerror"}}""", Variables(2));
    }

    /// <summary>
    /// Only a boolean true confirms: the text "true" is an error with an empty message. A reply
    /// that isn't JSON gives a null message, which the listener writes as (none).
    /// </summary>
    [Theory]
    [InlineData("""{"data":{"subscribeToNewsletter":{"success":true,"message":"Welcome"}}}""", "Confirmed Welcome")]
    [InlineData("""{"data":{"subscribeToNewsletter":{"success":"true"}}}""", "Error ")]
    [InlineData("""{"data":{"subscribeToNewsletter":{"success":false,"message":"Known"}}}""", "Error Known")]
    [InlineData("<html>", "Error (none)")]
    public void A_newsletter_is_asked_for_once_at_a_time(string reply, string answer)
    {
        _server.Answers["subscribeToNewsletter"] = _ => reply;
        var (provider, answers) = (new EmailSubscriptionProvider(ServiceInitializer.Instance<IServiceStates>()!), new List<string>());
        provider.ResponseReceived += (status, message) => answers.Add($"{status} {message ?? "(none)"}");
        // The provider has to survive this listener and be free again afterwards, or IsBusy would
        // stay true.
        provider.ResponseReceived += (_, _) => throw new InvalidOperationException("A listener fails");
        // Of the three calls only the second is sent. The first has no address, and the third
        // comes while the second is still waiting.
        provider.Subscribe("", "a", "b");
        provider.Subscribe("a@b.org", "a", "b");
        provider.Subscribe("c@d.org", "a", "b");
        _stage.Until(() => answers.Count > 0);
        Assert.Equal([answer], answers);
        Assert.False(provider.IsBusy);
        Assert.Equal("""{"input":{"email":"a@b.org","firstName":"a","lastName":"b","langCode":"en","tzOffset":"-300"}}""", Variables(0));
        Assert.Equal("7a688bb4", ((string)JsonNode.Parse(_server.Requests.Single().Body)!["query"]!).Sha256Hash()[..8]);
    }

    /// <summary>
    /// Blanks around an address are ignored, and quoted names and bracketed IP addresses pass. A
    /// domain needs a dot and an ending of more than one letter.
    /// </summary>
    [Theory]
    [InlineData(" Jane.Doe@Example.ORG ", true)]
    [InlineData("\"a b\"@example.org", true)]
    [InlineData("a@[127.0.0.1]", true)]
    [InlineData("a@example", false)]
    [InlineData("a@b@example.org", false)]
    [InlineData("a@example.o", false)]
    [InlineData("a..b@example.org", false)]
    [InlineData(" ", false)]
    [InlineData(null, false)]
    public void Addresses_are_told_by_their_form(string? address, bool isCorrect) => Assert.Equal(isCorrect, EmailSubscriptionProvider.IsEmailCorrect(address));

    /// <summary>
    /// The default encoder would write characters such as + or é as escapes. A device model may
    /// hold them, and the expected text has them plain.
    /// </summary>
    private string Variables(int request) =>
        JsonNode.Parse(_server.Requests[request]
            .Body)!["variables"]!.ToJsonString(new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping });

    /// <summary>
    /// Naming the interface again makes the members here answer calls made through IServiceStates.
    /// </summary>
    private sealed class Elsewhere : BaseServiceStates, IServiceStates
    {
        public event StatesUpdatedEventHandler? StatesUpdated;
        public int TimeZoneOffset => -300;
        public string TimeZoneName => "Elsewhere";
        public string[] InstalledApps => ["one"];
        public void Update() => StatesUpdated?.Invoke();
    }
}
