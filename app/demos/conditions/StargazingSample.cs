using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel;

/// <summary>The card that rates three nights and tells their weather, both made up. Two buttons move the first night, the third makes up others.</summary>
internal static class StargazingSample
{
    private const int DateCount = 3;
    private const double WeatherHours = 24;

    [Scene("Stargazing", "The card that rates three nights, with their weather")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("Stargazing", Fill);

    private static void Fill(SampleRoom room)
    {
        var (core, sky, dateOffset) = (ServiceInitializer.Require<ISkyCore>(), new SampleSky(), 0);
        core.LocationProvider.Borrow(sky.Now.Location!);
        var sample = new SceneObject("provider", room.Middle).Add<ObservingConditionProviderSample>();
        // Has to come before the provider is required below, or that call would not find the
        // sample.
        StandIn.Register<IObservingConditionProvider>(sample);
        StandIn.Register<IForecastDataSource>(new Server());
        var provider = ServiceInitializer.Require<IObservingConditionProvider>();
        var card = room.Middle.AddConditions();
        room.AddButton("DAY FORWARD CONTROL", () => Move(1));
        room.AddButton("DAY BACKWARD PROVIDER", () => Move(-1));
        room.AddButton("UPDATE PROVIDER", () =>
        {
            sample.UpdateProvider();
            // Zero days keep the date, but the card is set up again and so asks with the renewed
            // counters.
            Move(0);
        });
        // The offset starts at 0, so the card opens on tomorrow.
        Move(1);

        void Move(int days)
        {
            dateOffset += days;
            // Read at each move, so the offset counts from the present time and not from when the
            // scene was built.
            var now = core.SkyParamsProvider().Now;
            card.Init(provider, new(now.Jd + dateOffset, now), WeatherHours, DateCount);
        }
    }

    /// <summary>Without anybody to ask, the card would have no weather.</summary>
    private sealed class Server : IForecastDataSource
    {
        public ForecastUnits Units { get; set; }
        public bool HasServer => true;

        public ForecastData? LoadCachedForecast(DateTime? dateTimeUtc, double latitude, double longitude) => null;
        /// <summary>
        /// Answers within the call itself, with no data, so a caller isn't left waiting for a
        /// completion.
        /// </summary>
        public void DownloadForecast(DateTime? dateTimeUtc, double latitude, double longitude, Action<ForecastData?>? completion) => completion?.Invoke(null);
        public bool IsActualForecastDataInCache(DateTime? dateTimeUtc, double latitude, double longitude) => false;
    }
}
