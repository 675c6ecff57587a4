/*
 * Tests how RemoteConfig finds settings, picks one of their variants and converts its value, and
 * how ConfigDataProvider brings new settings from a server. Store or a direct write puts
 * remote_config.json in place before RemoteConfig.Instance is first used, since the tests expect
 * the settings to be there at once. A drawn variant is kept in Preferences under the setting's
 * name and version. The server test goes through Start, waits for the provider's events and then
 * repeats the start from the saved file alone.
 */
using System.Text.Json.Nodes;
using Ostrel.Initializer;
using Ostrel.Server;
using Ostrel.Service;
using Ostrel.Service.Configs;
using Ostrel.Service.Core;
using Xunit;

namespace Ostrel.Tests;

public sealed class RemoteConfigTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_first_variant_is_read_as_the_type_asked_for()
    {
        // One folder serves as both, so the file written next is found as the shipped one.
        Paths.StreamingAssetsPath = Paths.PersistentDataPath;
        File.WriteAllText(Path.Combine(Paths.StreamingAssetsPath, "remote_config.json"), """
            {
              "delay": {"variants": [{"variant_value": 2.5}, {"variant_weight": 0, "variant_value": 9}]},
              "text": {"version": "1", "variants": [{"variant_weight": 1, "variant_value": "12"}]},
              "tree": {"variants": [{"variant_value": {"a": [1, true, null]}}]},
              "broken": 5
            }
            """);
        var config = RemoteConfig.Instance!;

        // As an int 2.5 becomes 2, while 3.5 becomes 4 in the test below: halves go to the even
        // number.
        Assert.Equal((true, 2, 2.5f, true), (config.IsLoaded, config.GetValue<int>("delay"), config.GetValue<float>("delay"), config.GetValue<bool>("delay")));
        Assert.Equal(("12", 12, 0), (config.GetValue<string>("text"), config.GetValue<int>("text"), config.GetValue<int>("tree")));
        // Whole numbers inside a tree come as long, hence 1L.
        Assert.Equal([1L, true, null], (List<object?>)config.GetValue<Dictionary<string, object?>>("tree")!["a"]!);
        // A setting that isn't an object and one that doesn't exist both give the type's default
        // instead of throwing.
        Assert.Equal((0, (string?)null), (config.GetValue<int>("broken"), config.GetValue<string>("missing")));
    }

    /// <summary>
    /// In the first row only the second variant has weight, so index 1 is drawn and kept. In the
    /// second the stored 7 lies beyond the four variants: the last one serves, 3.5 read as 4, and
    /// the 7 stays. In the third no weight is above zero, which leads to index 0.
    /// </summary>
    [Theory]
    [InlineData("""{"variants": [{"variant_weight": 0, "variant_value": 1}, {"variant_weight": 1, "variant_value": 2}]}""", null, 2, 1)]
    [InlineData("""{"version": "3", "variants": [{"variant_value": 1}, {"variant_value": 2}, 5, {"variant_value": 3.5}]}""", 7, 4, 7)]
    [InlineData("""{"variants": [{"variant_weight": "0", "variant_value": 1}, {"variant_weight": 0, "variant_value": 2}]}""", null, 1, 0)]
    public void A_variant_is_drawn_by_weight_and_kept(string option, int? stored, int value, int kept)
    {
        // The version ends the preference's name, so a new version doesn't meet the index kept for
        // an old one. Without a version the name ends with the dash.
        var name = option.Contains("version") ? "config-key-3" : "config-key-";
        if (stored != null)
            Preferences.Set(name, stored.Value);
        Store($$"""{"key": {{option}}}""");
        // Read twice, because the second read must give the kept variant and not draw again.
        Assert.Equal((value, value, kept), (RemoteConfig.Instance!.GetValue<int>("key"), RemoteConfig.Instance.GetValue<int>("key"), Preferences.Int(name)));
    }

    [Fact]
    public void Variants_without_weights_are_drawn_equally()
    {
        // A drawn variant is kept for its setting, so 600 draws need 600 settings.
        var settings = Enumerable.Range(0, 600)
            .Select(i => $$""" "k{{i}}": {"variants": [{"variant_value": 0}, {"variant_value": 1}, {"variant_value": 2}]} """);
        Store($"{{{string.Join(", ", settings)}}}");
        // The mean is 200 and the deviation the root of 600 · 1/3 · 2/3, about 11.5, which gives
        // 200 ± 46. CountBy leaves out a value that was never drawn, but then the other two would
        // share 600 and one would exceed 246.
        var drawn = Enumerable.Range(0, 600).CountBy(i => RemoteConfig.Instance!.GetValue<int>($"k{i}"));
        // Four standard deviations.
        Assert.All(drawn, one => Assert.InRange(one.Value, 154, 246));
    }

    [Fact]
    public void Links_force_variants_and_values_until_the_end()
    {
        Store("""{"banner": {"variants": [{"variant_weight": 1, "variant_value": "a"}, {"variant_weight": 0, "variant_value": "b"}]}}""");
        var (config, told) = (RemoteConfig.Instance!, 0);
        config.OnFetchComplete += () => told++;
        // A tuple is evaluated from left to right, so the link is opened before the value is read.
        // Index 1 is forced although its weight is 0.
        Assert.Equal((true, "b"), (config.OpenURLManagerOpenedByURL("abtest/banner=1"), config.GetValue<string>("banner")));
        Assert.Equal((true, "a"), (config.OpenURLManagerOpenedByURL("abtest/banner=99999"), config.GetValue<string>("banner")));
        Assert.Equal((true, false, 0), (config.OpenURLManagerOpenedByURL("config/hide=false"), config.GetValue<bool>("hide"), config.GetValue<int>("hide")));
        // The last equals sign divides name and value, so the name here is "a=b".
        Assert.Equal((true, 7), (config.OpenURLManagerOpenedByURL("config/a=b=7"), config.GetValue<int>("a=b")));
        // Such as a server's address, or a key.
        Assert.Equal((true, "a"), (config.OpenURLManagerOpenedByURL("config/banner=b"), config.GetValue<string>("banner")));
        Assert.False(config.OpenURLManagerOpenedByURL("objects/Mars"));
        // Five links were accepted and told, also the one that changed nothing. The forced index 1
        // wasn't written to Preferences.
        Assert.Equal((5, 0), (told, Preferences.Int("config-banner-")));
    }

    [Fact]
    public void Without_a_stored_answer_that_can_be_read_the_shipped_file_serves()
    {
        using var log = new LogLines();
        // The text breaks off, so its 5 must not be used. One error is logged and the
        // configuration still counts as loaded.
        Store("""{"delay": {"variants": [{"variant_value": 5}""");
        Assert.Equal((true, 0), (RemoteConfig.Instance!.IsLoaded, RemoteConfig.Instance.GetValue<int>("delay")));
        Assert.Single(log.Errors);
    }

    [Fact]
    public void A_new_configuration_reaches_its_listeners_and_outlives_the_server()
    {
        string[] tags = ["config", "rateConfig", "timeOfferConfig", "timeOfferLayouts", "apps"];
        var text = ConfigDataProvider.QueryText(tags);
        // Length and hash pin the query's text, so a change to its wording or to the order of tags
        // fails here.
        Assert.Equal((422, "0ea9e18fd9edf1a6"), (text.Length, text.Sha256Hash()[..16]));

        using (var server = new TestServer())
        {
            server.Data("app", _ => new()
            {
                ["app"] = new JsonObject
                {
                    ["id"] = 1,
                    ["config"] = JsonNode.Parse("""{"delay": {"variants": [{"variant_value": 5}]}}"""),
                    ["rateConfig"] = null,
                },
                ["apps"] = new JsonArray("one"),
            });
            Start(server.Address);
            var (config, provider) = (RemoteConfig.Instance!, new ConfigInitializer().ConfigDataProvider!);
            var (seen, blocks) = (0, new List<string>());
            config.OnFetchComplete += () => seen = config.GetValue<int>("delay");
            provider.DataFetchCompleted += blocks.Add;
            Assert.Equal("tavoro", (string?)provider.Data("apps")![0]!["id"]);
            // Two blocks are told: rateConfig is null and the time offers are missing from the
            // answer, and none of these raises an event.
            _stage.Until(() => blocks.Count == 2);
            Assert.Equal((5, "config apps", "[\"one\"]"), (seen, string.Join(' ', blocks), provider.Data("apps")!.ToJsonString()));
        }

        // The next start, with nobody there.
        var file = File.ReadAllText(Path.Combine(Paths.PersistentDataPath, "remote_config.json"));
        // Dispose disposes this stage once more after the test, so Stage has to bear a second
        // call.
        _stage.Dispose();
        using var next = new Stage(draw: false);
        Store(file);
        Assert.Equal(5, RemoteConfig.Instance!.GetValue<int>("delay"));
    }

    private static void Store(string text) => File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "remote_config.json"), text);

    private static void Start(string address)
    {
        Dispatcher.Instance!.Ensure();
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"mainEndpoint": "{{address}}", "serverURL": "{{address}}"}""");
        ServiceInitializer.RegisterInstance<IServiceStates>(new StatesProvider());
    }
}
