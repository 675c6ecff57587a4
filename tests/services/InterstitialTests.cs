/*
 * Runs InterstitialsController against an ad network that answers at once and closes an ad only
 * when told to. Start writes the rules to a configuration file, registers the network and builds
 * the controller; the tests then ask for ads and step the stage's time. The nested Network counts
 * loads and keeps the closing callback, through which a test ends an open ad.
 */
using Ostrel.Service;
using Ostrel.Service.Ads;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Ads that cover the window, from a network of our own.</summary>
public sealed class InterstitialTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    /// <summary>
    /// The controller works with this same instance, so its counters and callback can be read
    /// directly after each step.
    /// </summary>
    private readonly Network _network = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>The first chances were worked out by hand, in single precision.</summary>
    [Theory]
    [InlineData(0.7f, 0.5f, 0, 0, 0.0375f)]
    [InlineData(0.7f, 0.5f, 7, 0, 1)]
    [InlineData(0.85f, 1, 9, 1, 0)]
    [InlineData(0, 1, 0, 0, 1)]
    [InlineData(1, 1, 0, 0, 0)]
    public void Each_ten_opportunities_hold_their_skips(float share, float coef, int tries, int blocks, float chance) =>
        Assert.Equal(chance, AdCenter.NextChance(new() { AdId = "a", AdProbability = share, Coef = coef, Tries = tries, Blocks = blocks }), 1e-5f);

    [Fact]
    public void Half_of_each_ten_pass_and_a_pause_follows()
    {
        // The second rule has a number for its adID and must not spoil the first.
        var controller = Start("""
            [{"adID": "sky_home", "adProbability": 0.5, "coef": 1, "adUnits": [{"type": "google", "value": "unit"}, {"type": "google", "value": "unit"}]},
             {"adID": 5}]
            """);
        // The controller carries its count from call to call, so questions have to come in whole
        // tens: with a share of 0.5 exactly five of each ten pass, whichever they are.
        for (var ten = 0; ten < 4; ten++)
            Assert.Equal(5, Enumerable.Range(0, 10).Count(_ => controller.CanShowAd("sky_home")));

        // No rule, no ad.
        Assert.False(controller.CanShowAd("elsewhere"));

        var closed = 0;
        controller.OnAdClosed += () => closed++;
        controller.ShowInterstitialForced("sky_home", null, true);
        Assert.True(controller.AdInProgress);
        // Stands for the user closing the ad; Show has stored the callback.
        _network.Close!();
        Assert.Equal((false, 1, 2), (controller.AdInProgress, closed, _network.Loads));
        // Straight after closing, all ten are refused. Forty frames of 0.25 seconds make 10, more
        // than the ads_delay of 8, and five of ten pass again.
        Assert.Equal(0, Enumerable.Range(0, 10).Count(_ => controller.CanShowAd("sky_home")));
        _stage.Step(frames: 40, seconds: 0.25);
        Assert.Equal(5, Enumerable.Range(0, 10).Count(_ => controller.CanShowAd("sky_home")));
    }

    [Fact]
    public void One_whose_rules_change_while_it_is_open_is_heard_when_it_closes()
    {
        var controller = Start("""[{"adID": "sky_home", "adUnits": [{"type": "google", "value": "unit"}]}]""");
        var closed = 0;
        controller.OnAdClosed += () => closed++;
        controller.ShowInterstitialForced("sky_home", null, true);
        // The rules change between showing and closing. The callback still belongs to the ad of
        // the old rules, yet it must end AdInProgress and raise OnAdClosed, while the new unit is
        // the one loaded.
        Configure("""[{"adID": "sky_home", "adUnits": [{"type": "google", "value": "other"}]}]""");
        RemoteConfig.Instance!.LoadConfig();
        _network.Close!();
        Assert.Equal((false, 1, "other"), (controller.AdInProgress, closed, controller.LoadedAdUnit("sky_home")));
    }

    [Fact]
    public void Without_consent_nothing_is_loaded()
    {
        // Begin hands this value on, so it has to be set before Start runs the initializer.
        _network.Consents = false;
        var controller = Start("""[{"adID": "sky_home", "adUnits": [{"type": "GOOGLE", "value": "unit"}]}]""");
        Assert.False(controller.CanShowAd("sky_home"));
        Assert.Equal(0, _network.Loads);
    }

    /// <summary>
    /// The order matters: the rules must be on disk and the network registered before the
    /// initializer and the controller are made. The controller gets a condition that always holds.
    /// </summary>
    private InterstitialsController Start(string rules)
    {
        Dispatcher.Instance!.Ensure();
        Paths.StreamingAssetsPath = Paths.PersistentDataPath;
        Configure(rules);
        ServiceInitializer.RegisterInstance<IAdNetwork>(_network);
        var initializer = new GoogleNetworkInitializer();
        ServiceInitializer.RegisterInstance(initializer);
        initializer.Initialize();
        return new(static () => true);
    }

    /// <summary>
    /// With three dollar signs only triple braces insert a value, so the single and double braces
    /// of the JSON stay as they are. The rules go in as raw JSON, not as a quoted string.
    /// </summary>
    private static void Configure(string rules) => File.WriteAllText(Path.Combine(Paths.StreamingAssetsPath, "remote_config.json"),
        $$$"""{"ads_delay": {"variants": [{"variant_value": 8}]}, "ads_config_json": {"variants": [{"variant_value": {{{rules}}}}]}}""");

    private sealed class Network : IAdNetwork
    {
        public bool Consents { get; set; } = true;
        public int Loads { get; private set; }
        /// <summary>
        /// Null until something has been shown, so a test that calls it too early fails.
        /// </summary>
        public Action? Close { get; private set; }

        public void Begin(Action<bool> answer) => answer(Consents);

        public void Load(string adUnit, Action<string?> answer)
        {
            Loads++;
            // Answers within the call, so no frames are needed for loading; with null the
            // controller counts the unit as loaded.
            answer(null);
        }

        public void Show(string adUnit, Action opened, Action closed)
        {
            // Kept and not called, which leaves the ad open until the test closes it.
            Close = closed;
            opened();
        }

        public void Forget(string adUnit) { }
    }
}
