/*
 * Runs the whole program against a local server that hands out one ad for the calendar and takes
 * note of what the program tells it. Each test sets the ad, starts the program, and opens and
 * closes the calendar until an alert with the ad comes up. It then presses a button or a key and
 * checks which address was opened and which impressions were reported. The server reads the ad at
 * each request, so a test can exchange it while the program runs.
 */
using System.Text.Json.Nodes;
using Ostrel.NoctovaPro;
using Ostrel.Server;
using Ostrel.Service.Ads;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The maker's own ads between the screens of the whole program.</summary>
public sealed class AdDisplayTests : IDisposable
{
    private const string Page = "https://example.org/eclipses";
    /// <summary>
    /// Within this class the name hides System.IO.File, which is therefore written out in full.
    /// </summary>
    private const string File = "file:///etc/passwd";

    private readonly Stage _stage = new(1280, 800) { IsBlind = true };
    private readonly TestServer _server = new() { CacheControl = "no-cache" };
    private readonly List<string> _opened = [];
    private JsonObject? _ad;

    public AdDisplayTests()
    {
        // Takes down the addresses instead of opening a browser.
        Platform.Opener = address =>
        {
            _opened.Add(address);
            return true;
        };
        var picture = new Texture(640, 640, PixelFormat.Rgba8);
        picture.Pixels(0).Fill(255);
        _server.Files["/moon.png"] = new(picture.Encode(PictureFormat.Png), "image/png");
        picture.Dispose();
        // The ad is copied for each answer, because a JSON node can have just one parent. With no
        // ad set the unit is sent with null.
        _server.Data("adUnits", _ => new() { ["adUnits"] = new JsonArray(new JsonObject { ["id"] = "calendar", ["ad"] = _ad?.DeepClone() }) });
        _server.Data("adImpressionStart", _ => new() { ["adImpressionStart"] = true });
        _server.Data("adImpressionFinish", _ => new() { ["adImpressionFinish"] = true });
        // Has to be written before the program starts. In this literal double braces insert the
        // address, and single ones are part of the JSON.
        System.IO.File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"adsEndpoint": "{{_server.Address}}"}""");
    }

    private static IAd? Held => SceneObject.FindAny<AdServiceProvider>()?.Center?.Ad("calendar");
    private static AlertManager Alerts => SceneObject.FindAny<AlertManager>()!;

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void An_ad_comes_after_its_screen_has_closed_often_enough()
    {
        _ad = Ad("first", delay: 2, File, Page);
        Start();
        _ad = Ad("second", delay: 1, Page);
        // A delay of 2 lets two closings pass, so the ad comes with the third. The exchanged ad
        // doesn't disturb this, as Start has waited for the first one to be held.
        Assert.Equal([false, false, true], [CloseCalendar(), CloseCalendar(), CloseCalendar()]);
        Picture("text");

        // Nothing but pages is opened.
        Press(Alerts.OkCancel!.OkButton!);
        Assert.Empty(_opened);
        Assert.Equal(["first"], Told("adImpressionStart", 1, "adId"));
        // The button was pressed, and that is reported even though its address was not opened.
        Assert.Equal(["first.0"], Told("adImpressionFinish", 1, "actionId"));

        // The next ad has come meanwhile, and the closings count on.
        Assert.True(_stage.StepUntil(() => Held?.Id == "second", 20));
        // With a delay of 1 a fresh count would give false here. The three earlier closings still
        // count, so the ad comes at once.
        Assert.True(CloseCalendar());
        // An ad with one action gets an alert with one button, the first ad with two had OkCancel.
        Press(Alerts.Ok!.OkButton!);
        Assert.Equal([Page], _opened);
        Assert.Equal(["first.0", "second.0"], Told("adImpressionFinish", 2, "actionId"));
    }

    [Fact]
    public void An_ad_may_have_a_picture()
    {
        _ad = AdWithPicture();
        Start();
        Assert.True(CloseCalendar());
        Assert.Same(Alerts.Image!.ImageTexture, Alerts.Image.Picture!.GetChild<SpriteBase>("Sprite")!.RealTex);
        Picture("picture");
        _stage.Press(Key.Escape);
        _stage.Step(30);
        // Escape is reported as an action of its own, and not as the ad's button.
        Assert.Equal(["back"], Told("adImpressionFinish", 1, "actionId"));
        Assert.Empty(_opened);

        // Its picture is still there.
        Assert.True(_stage.StepUntil(() => Held is { IsReady: true }, 20));
        // The same ad is shown a second time, which would fail if closing the alert had destroyed
        // a picture that is still in use.
        Assert.True(CloseCalendar());
        Assert.NotNull(Alerts.Image!.ImageTexture);
    }

    [Fact]
    public void A_picture_that_has_not_come_is_asked_for_again()
    {
        _ad = AdWithPicture();
        // Removed after the ad was built, since Thumbnail reads the tag of this very file.
        Assert.True(_server.Files.TryRemove("/moon.png", out var picture));
        Start(isReady: false);
        var center = SceneObject.FindAny<AdServiceProvider>()!.Center!;
        // Each attempt must fail while the picture is missing, and the second request shows that
        // the program hasn't given up after the first.
        Assert.True(_stage.StepUntil(() => !center.TryToShowAd("calendar") && _server.Requests.Count(static asked => asked.Target == "/moon.png") > 1, 20));
        _server.Files["/moon.png"] = picture!;
        Assert.True(_stage.StepUntil(() => center.TryToShowAd("calendar"), 20));
    }

    /// <summary>
    /// Makes one action per target, numbered from zero: "first" with two targets has "first.0" and
    /// "first.1", the IDs reported when an impression ends. The expiry lies far ahead so that it
    /// plays no part.
    /// </summary>
    private static JsonObject Ad(string id, int delay, params string[] targets) => new()
    {
        ["__typename"] = "TextAd",
        ["id"] = id,
        ["campaignId"] = "c",
        ["adId"] = "a",
        ["title"] = "Never miss an eclipse",
        ["text"] = "The next one comes to Spain in August. See it minute by minute.",
        ["expiresAt"] = "2099-01-01T00:00:00Z",
        ["adUnitTriggerCountDelay"] = delay,
        ["sessionStartSecDelay"] = 0,
        ["initialSessionsCountDelay"] = 1,
        ["actions"] = new JsonArray([.. targets.Select((target, i) =>
            new JsonObject { ["id"] = $"{id}.{i}", ["title"] = i == 0 ? "Show me" : "Not now", ["targetUrl"] = target })]),
    };

    private JsonObject AdWithPicture()
    {
        var ad = Ad("moon", delay: 0, Page);
        ad["__typename"] = "ImageAd";
        ad["image"] = new JsonObject
        {
            ["id"] = "i",
            ["content"] = new JsonObject
            {
                ["sourceUrl"] = _server.Address + "/",
                ["thumbnails"] = new JsonArray(Thumbnail("moon.png", 640), Thumbnail("small.png", 100)),
            },
        };
        return ad;
    }

    /// <summary>
    /// The server has no small.png, so a test with a picture passes if the program picks the large
    /// one.
    /// </summary>
    private JsonObject Thumbnail(string name, int side) => new()
    {
        ["fileName"] = name,
        ["etag"] = _server.Files["/moon.png"].Etag,
        ["width"] = side,
        ["height"] = side,
        ["length"] = 1,
        ["contentType"] = "image/png",
    };

    /// <summary>
    /// Waits until an ad is held and is as ready as asked. While none is held the comparison with
    /// null is false, also for isReady: false.
    /// </summary>
    private void Start(bool isReady = true)
    {
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null && Held?.IsReady == isReady, 20));
    }

    /// <summary>Whether an ad came after it.</summary>
    private bool CloseCalendar()
    {
        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        navigation.Open(new CalendarPanelState(NavigationSource.Button));
        Settle();
        navigation.Back();
        Settle();
        return Alerts.IsAlertOpened;

        void Settle()
        {
            // Gives the transition two frames to begin, as otherwise the wait could end before it
            // has started. The two at the end let an ad follow.
            _stage.Step(2);
            Assert.True(_stage.StepUntil(() => !navigation.IsTransitInProgress, 5));
            _stage.Step(2);
        }
    }

    private void Press(Button button)
    {
        _stage.Step(30);
        var middle = button.ScreenMiddle;
        _stage.Click(middle.X, middle.Y);
        _stage.Step(30);
    }

    /// <summary>
    /// Requests without a body, such as those for pictures, are left out because they can't be
    /// parsed as JSON.
    /// </summary>
    private List<JsonNode> Asked(string question) =>
        [.. _server.Requests.Where(asked => asked.Body.Length > 0).Select(asked => JsonNode.Parse(asked.Body)!)
            .Where(asked => (string?)asked["operationName"] == question)];

    /// <summary>
    /// Waits for exactly this number of requests since the start, not since the last call, and
    /// returns their values in the order they came. One too many makes it fail.
    /// </summary>
    private IEnumerable<string?> Told(string question, int count, string variable)
    {
        Assert.True(_stage.StepUntil(() => Asked(question).Count == count, 20));
        return Asked(question).Select(asked => (string?)asked["variables"]![variable]);
    }

    private void Picture(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is not { } folder)
            return;
        _stage.Step(30);
        System.IO.File.WriteAllBytes(Path.Combine(folder, $"ad-{name}.png"), _stage.Picture().Encode(PictureFormat.Png));
    }
}
