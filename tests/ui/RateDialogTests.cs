using System.Numerics;
using System.Text.Json.Nodes;
using Ostrel.Initializer;
using Ostrel.Service.Configs;
using Xunit;

namespace Ostrel.Tests;

public sealed class RateDialogTests : IDisposable
{
    private const string Page = "https://example.org/store";
    private const string Always = """{"whereToShow": ["calendar"], "conditions": [{"LaunchAfterUpdateCount": 0}]}""";

    private readonly Stage _stage = new(draw: false);
    private readonly Server _server = new();
    private readonly List<string> _opened = [];
    private AlertManager _manager = null!;

    public RateDialogTests()
    {
        Dispatcher.Instance!.Ensure();
        _ = Orientation.Instance;
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), """{"supportAddress": "us@example.org"}""");
        ServiceInitializer.RegisterInstance(new ConfigInitializer { ConfigDataProvider = _server });
        Platform.Opener = address =>
        {
            _opened.Add(address.Split('?')[0]);
            return true;
        };
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(5, true, "Like", Page)]
    [InlineData(4, true, "Like", Page)]
    [InlineData(3, true, "Feedback", "mailto:us@example.org")]
    [InlineData(3, false, "NoFeedback", Page)]
    [InlineData(3, true, "NoFeedback", Page, "false")]
    [InlineData(1, false, "Feedback", "mailto:us@example.org", "true")]
    [InlineData(0, true, "Ignore", null)]
    [InlineData(-1, true, "Ignore", null)]
    [InlineData(6, true, "Ignore", null)]
    public void Stars_lead_to_the_store_or_to_a_letter(int stars, bool filtering, string rule, string? address, string? remote = null)
    {
        _server.Rules = remote == null ? "{}" : $$"""{"filtering": {{remote}} }""";
        Start();
        _manager.RateResultWithValue(stars, filtering);
        Assert.True(_stage.StepUntil(() => AlertManager.RateCenter.ActiveRuleString == rule));
        Assert.Equal(address == null ? [] : [address], _opened);
    }

    /// <summary>A letter that no program takes isn't sent.</summary>
    [Fact]
    public void A_letter_that_fails_is_no_answer()
    {
        Platform.Opener = _ => false;
        Start();
        _manager.RateResultWithValue(2);
        Assert.True(_stage.StepUntil(() => AlertManager.RateCenter.ActiveRuleString == "NoFeedback"));
    }

    [Theory]
    [InlineData(Page, Always, "calendar", true)]
    [InlineData(Page, Always, "search", false)]
    [InlineData(Page, null, "calendar", false)]
    [InlineData("market://details?id=x", Always, "calendar", false)]
    [InlineData(null, Always, "calendar", false)]
    public void The_user_is_asked_by_the_rules_and_where_there_is_a_page(string? page, string? rule, string place, bool isAsked)
    {
        (_server.Page, _server.Rules) = (page, rule == null ? null : $$"""{"Update": {{rule}} }""");
        Start();
        Assert.Equal((isAsked, isAsked), (_manager.ShowServerAlert(place), _manager.IsAlertOpened));
        if (!isAsked)
            return;
        _stage.Step(30);
        _stage.Press(Key.Return);
        Assert.Equal(("Like", Page), (AlertManager.RateCenter.ActiveRuleString, _opened.Single()));
        _stage.Step(30);
        Assert.False(_manager.ShowServerAlert(place));
    }

    [Fact]
    public void Each_form_of_the_stars_has_its_own_answer()
    {
        Start();
        var answers = new List<string>();
        _manager.ShowRate("a", "b", "Send", "No", (int value) => answers.Add($"{value}"));
        _stage.Step(30);
        var star = Middle(_manager.RateView!.Stars[2]);
        _stage.Click(star.X, star.Y);
        Press(_manager.RateView.OkButton!);
        _manager.ShowRate("a", "b", "Send", "No", (Ostrel.Service.RateNotificationCenter.UserActionType action) => answers.Add($"{action}"));
        _stage.Step(30);
        Press(_manager.RateView.OkButton!);
        _manager.ShowRate("a", "b", "Send", "No", (int value) => answers.Add($"{value}"));
        _stage.Step(30);
        _manager.OnBackButtonPressed();
        Assert.Equal(["3", "Like", "0"], answers);

        void Press(Control button)
        {
            _stage.Click(Middle(button).X, Middle(button).Y);
            _stage.Step(30);
        }
    }

    private static Vector2 Middle(Control control) => control.PixelPosition + (new Vector2(Screen.Width, Screen.Height) / 2);

    private void Start() => _manager = BaseInterface.Create<BaseInterface>().SceneObject.AddFilling<Control>("dialogs").SceneObject.Add<AlertManager>();

    private sealed class Server : IConfigDataProvider
    {
        public event DataFetchCompletedEventHandler? DataFetchCompleted;
        public string? Page { get; set; } = RateDialogTests.Page;
        public string? Rules { get; set; }

        public JsonNode? Data(string tag)
        {
            _ = DataFetchCompleted;
            return tag switch
            {
                "rateConfig" when Rules != null => JsonNode.Parse(Rules),
                "apps" => new JsonArray(new JsonObject
                {
                    ["name"] = "me",
                    ["platform"] = "android",
                    ["bundleId"] = Versions.BundleId,
                    ["marketUrl"] = Page,
                    ["icon"] = new JsonObject { ["id"] = "me" },
                }),
                _ => null,
            };
        }
    }
}
