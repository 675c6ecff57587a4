/*
 * Checks two services against a running sky: the light pollution setting, which follows the
 * observing conditions of the current place, and the offer to turn vibration off, which depends on
 * counted launches. Two nested fakes take the part of the conditions provider and of the alert,
 * and record or supply what the tests need. The conditions are registered before the sky comes
 * alive, and places are given as distances from where it began.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class SmallServicesTests : IDisposable
{
    /// <summary>
    /// A place other than the current one, whose news must be ignored.
    /// </summary>
    private static readonly Location _paris = new(48.86, 2.35, 35);

    private readonly Conditions _conditions = new();
    private readonly RunningSky _sky;

    public SmallServicesTests() => _sky = new(2460697.291666667, services: () => ServiceInitializer.RegisterInstance<IObservingConditionProvider>(_conditions));

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void Light_pollution_follows_the_place_and_keeps_its_value_where_nothing_is_known()
    {
        var (place, pollution) = (_sky.Core.LocationProvider, _sky.Settings.LightPollution);
        pollution.Value = 0.1f;
        _conditions.Value = 0.8;
        // With 0.8 on offer, a move of 900 metres leaves the setting at 0.1, while 2500 metres
        // from the start are far enough to take the new value.
        place.CurrentLocation = Near(900);
        Assert.Equal(0.1f, pollution.Value);
        place.CurrentLocation = Near(2500);
        Assert.Equal(0.8f, pollution.Value);

        _conditions.Value = 0.3;
        // News counts only if it is for the current place, reports success and carries a value.
        // The three calls that follow each break one of these conditions and leave 0.8; the last
        // call meets them all and brings 0.3.
        _conditions.Tell(_paris, true);
        _conditions.Tell(Near(2500), false);
        Assert.Equal(0.8f, pollution.Value);
        _conditions.Value = null;
        _conditions.Tell(Near(2500), true);
        Assert.Equal(0.8f, pollution.Value);
        _conditions.Value = 0.3;
        _conditions.Tell(Near(2500), true);
        Assert.Equal(0.3f, pollution.Value);
    }

    /// <summary>The first vibration comes at the tenth launch, the offer three launches later, and once.</summary>
    [Fact]
    public void Some_launches_after_the_first_vibration_it_is_offered_once_to_turn_it_off()
    {
        const string Counted = "SessionCountAfterFirstVibtiron";
        Paths.StreamingAssetsPath = Paths.PersistentDataPath;
        // The file is written before the configuration is asked for, so that the distance of three
        // launches can be read from it.
        File.WriteAllText(Path.Combine(Paths.StreamingAssetsPath, "remote_config.json"),
            """{"vibration_alert_session": {"variants": [{"variant_value": 3}]}}""");
        ServiceInitializer.RegisterInstance<Service.RemoteConfig>(Service.RemoteConfig.Instance!);
        var offers = new Offers();
        ServiceInitializer.RegisterInstance<IAudioSettingsAlertController>(offers);
        // With nine launches stored, the next one is the tenth, at which vibration may first come.
        Preferences.Set("LaunchesAfterInstall", 9);
        Launch();
        _sky.Settings.Vibration.Value = false;
        FeedbackController.Feedback(FeedbackSources.TimeLongPress);
        // While vibration is off, feedback must not start the count, even at the tenth launch.
        Assert.False(Preferences.Has(Counted));

        _sky.Settings.Vibration.Value = true;
        var seen = new List<int>();
        for (var launch = 10; launch <= 14; launch++)
        {
            FeedbackController.Feedback(FeedbackSources.PhotoAnimationsWheelStart);
            FeedbackController.Feedback(FeedbackSources.TimeLongPress);
            seen.Add(offers.Shown);
            Launch();
        }
        Assert.Equal((10, true), (Preferences.Int(Counted), _sky.Settings.Vibration.Value));
        // The first vibration is noted at launch 10, launches 11 and 12 pass without an offer, 13
        // brings it and 14 does not repeat it, though each launch gives feedback twice.
        Assert.Equal([0, 0, 0, 1, 1], seen);

        // Stands for a start of the app: the analytics of the previous launch are unregistered
        // before a new component takes their place.
        static void Launch()
        {
            if (ServiceInitializer.Instance<AppAnalytics>() is { } before)
                ServiceInitializer.UnregisterInstance(before);
            ServiceInitializer.RegisterInstance(new SceneObject("Launch").Add<AppAnalytics>());
        }
    }

    /// <summary>
    /// Kept from the first call, so that later distances still count from the start after the
    /// current location has moved.
    /// </summary>
    private Location? _home;

    // So many metres north of where the sky began.
    private Location Near(double metres)
    {
        _home ??= _sky.Core.LocationProvider.CurrentLocation;
        // A degree of latitude is taken as 111,200 metres, so 2500 metres become about 0.0225
        // degrees.
        return new(_home.Latitude + (metres / 111_200), _home.Longitude, _home.Altitude);
    }

    // The user keeps vibration on.
    private sealed class Offers : IAudioSettingsAlertController
    {
        public int Shown { get; private set; }

        public void ShowTurnOffVibrationAlert(AlertCompletionHandler? completion)
        {
            Shown++;
            // False declines the offer, which is why the setting is still on at the end.
            completion?.Invoke(false);
        }
    }

    /// <summary>
    /// Provider and condition in one: it hands itself out for any moment and place, and its light
    /// pollution is whatever the test has put into Value. Setting Value tells nobody; Tell raises
    /// the event.
    /// </summary>
    private sealed class Conditions : IObservingConditionProvider, IStargazingCondition
    {
        public event ObservingConditionUpdatedEventHandler? StargazingConditionUpdated;
        public event ObservingConditionUpdatedEventHandler? WeatherConditionUpdateUpdated
        {
            add { }
            remove { }
        }

        public double? Value { get; set; }
        public bool IsLoadingStargazing => false;
        public bool IsLoadingWeather => false;
        public int? Index => null;
        public SkyParams NightBegin => default;
        public SkyParams NightEnd => default;
        public MoonPhase MoonPhase => MoonPhase.None;
        public Polar? Polar => null;
        public double MoonIllumination => 0;
        public double? Visibility => null;
        public double? Cloudiness => null;
        public double? LightPollution => Value;
        public bool IsLightPollutionEstimated => true;
        public IStargazingCondition? StargazingCondition(SkyParams param) => this;
        public IWeatherCondition?[]? WeatherConditions(SkyParams param, int step) => null;
        public void Tell(Location place, bool success) => StargazingConditionUpdated?.Invoke(this, new SkyParams(2460697, place, null), success);
    }
}
