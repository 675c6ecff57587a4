using System.Text.Json.Nodes;
using Ostrel.Service;
using Ostrel.Service.Configs;
using Xunit;
using static Ostrel.Service.RateNotificationCenter;

namespace Ostrel.Tests;

public sealed class RateTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    // The first start of a version would count anew.
    public RateTests() => PreferencesEx.SetString("Version", Versions.Version.ToString());

    public void Dispose() => _stage.Dispose();

    /// <summary>Updated on 20 November 2026.</summary>
    [Theory]
    [InlineData(23, 7, "launch", false)]
    [InlineData(24, 7, "launch", true)]
    [InlineData(24, 7, "card", false)]
    [InlineData(24, 5, "launch", false)]
    [InlineData(24, 5, "launch", true, 4)]
    public void A_rule_holds_when_all_of_one_condition_does(int day, int launches, string place, bool isShown, int content = 0)
    {
        var rules = new Rules("""
            {"Like": {"whereToShow": "launch", "conditions": []}, "Update": {"whereToShow": ["launch"], "conditions": [
              {"TimeAfterUpdate": 3, "LaunchAfterUpdateCount": 5, "IsNewVersion": 2.0}, {"OpenContentCount": 3}, {"OpenContentCount": 0.5}]}, "None": {}}
            """);
        State("Update", $$"""{"TimeAfterUpdate": 739939, "LaunchAfterUpdateCount": {{launches - 1}}, "OpenContentCount": {{content}}}""");
        WallClock.Utc = new(2026, 11, day, 10, 0, 0, DateTimeKind.Utc);
        var shown = 0;
        Assert.Equal((isShown, isShown ? 1 : 0), (new RateNotificationCenter(rules).TryShow(place, () => shown++), shown));
    }

    [Fact]
    public void An_answer_ends_the_prompts_of_this_run_and_chooses_the_rule_of_the_next()
    {
        const string Always = """{"whereToShow": ["launch"], "conditions": [{"LaunchAfterUpdateCount": 0}]}""";
        var rules = new Rules($$"""{"Update": {{Always}}, "Like": {{Always}}, "filtering": "TRUE"}""");
        var center = new RateNotificationCenter(rules);
        Assert.Equal((true, true), (center.TryShow("launch", () => { }), center.FilteringEnabled));
        center.ChangeState(UserActionType.Like);
        Assert.False(center.TryShow("launch", () => { }));
        // The next start, with nothing from the server yet.
        var next = new RateNotificationCenter(null);
        Assert.Equal(("Like", true), (next.ActiveRuleString, next.TryShow("launch", () => { })));
        next.ChangeState(UserActionType.Ignore);
        Assert.False(new RateNotificationCenter(null).TryShow("launch", () => { }));
    }

    [Fact]
    public void Only_a_store_that_can_ask_does()
    {
        var rules = new Rules("""{"Native": {"whereToShow": ["card"], "conditions": [{"IsNewVersion": 1}]}}""");
        Assert.False(new RateNotificationCenter(rules).TryShowNativeRate("card", () => { }));
        var center = new RateNotificationCenter(rules) { IsNativeRateSupported = true };
        Assert.Equal((true, "Native", false),
            (center.TryShowNativeRate("card", () => { }), center.ActiveRuleString, center.TryShowNativeRate("card", () => { })));
    }

    [Theory]
    [InlineData("""{"ruleType": "None", "state": {"OpenContentCount": 9}}""")]
    [InlineData("""{"ruleType": "5"}""")]
    [InlineData("[")]
    [InlineData("")]
    public void A_damaged_state_begins_anew(string state)
    {
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "RateState.json"), state);
        Assert.Equal("Update", new RateNotificationCenter(null).ActiveRuleString);
        var stored = JsonNode.Parse(File.ReadAllText(Path.Combine(Paths.PersistentDataPath, "RateState.json")))!;
        Assert.Equal((1, 0, 1),
            ((int)stored["state"]!["LaunchAfterLastShow"]!, (int)stored["state"]!["OpenContentCount"]!, (int)stored["state"]!["IsNewVersion"]!));
    }

    private static void State(string rule, string state) =>
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "RateState.json"), $$"""{"ruleType": "{{rule}}", "state": {{state}}}""");

    private sealed class Rules(string json) : IConfigDataProvider
    {
        public event DataFetchCompletedEventHandler? DataFetchCompleted;
        public JsonNode? Data(string tag)
        {
            _ = DataFetchCompleted;
            return tag == "rateConfig" ? JsonNode.Parse(json) : null;
        }
    }
}
