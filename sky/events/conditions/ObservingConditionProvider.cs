using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.ObservingCondition;

/// <inheritdoc cref="IObservingConditionProvider"/>
/// <remarks>Belongs to the main thread. Without a weather server it asks nobody, and rates nights for a clear sky.</remarks>
public sealed class ObservingConditionProvider : IObservingConditionProvider
{
    private const double HalfHour = 1 / 48.0;

    private static readonly TimeSpan _freshTime = TimeSpan.FromHours(1);

    private readonly IForecastDataSource? _forecasts = ServiceInitializer.Instance<IForecastDataSource>();
    private readonly Dictionary<Location, Place> _places = [];
    private Calculator? _calculator;
    private Navigator? _navigator;

    public event ObservingConditionUpdatedEventHandler? StargazingConditionUpdated;
    public event ObservingConditionUpdatedEventHandler? WeatherConditionUpdateUpdated;

    public bool IsLoadingStargazing => _places.Values.Any(static it => it.NightsAsked.Count > 0);
    public bool IsLoadingWeather => _places.Values.Any(static it => it.WeatherAsked.Count > 0);

    public IStargazingCondition? StargazingCondition(SkyParams param)
    {
        if (PlaceOf(param) is not { } place)
            return null;
        Refresh(param, place, place.NightsAsked);

        // After midnight other hours of the same night count.
        var key = (param, TimeUtils.StartOfToday(param.TimeZone ?? AstronomyTimeZoneInfo.Utc));
        if (!place.Nights.TryGetValue(key, out var known) && Rate(param, place) is { } rated)
            place.Nights[key] = known = rated;
        return known;
    }

    public IWeatherCondition?[]? WeatherConditions(SkyParams param, int step)
    {
        if (PlaceOf(param) is not { } place || step <= 0)
            return null;
        Refresh(param, place, place.WeatherAsked);
        if (!place.Weather.TryGetValue((param, step), out var known))
            place.Weather[(param, step)] = known = Hours(param, place.Forecast, step);
        return known;
    }

    internal static WeatherIcon Icon(string? identifier)
    {
        // The last sign tells day from night.
        if (identifier is { Length: > 1 } && Enum.TryParse<WeatherIcon>(identifier.AsSpan(0, identifier.Length - 1), out var icon))
            return icon;
        Log.Error($"Error parsing icon identifier: {identifier ?? "none"}");
        return WeatherIcon.None;
    }

    private static WeatherCondition?[]? Hours(SkyParams param, ForecastData? forecast, int step)
    {
        var hours = (forecast?.Daily ?? []).SelectMany(static day => day.Hourly ?? [])
            .Select(static hour => (Jd: AstroDate.Convert(hour.DateTime)?.Jd ?? 0, Hour: hour)).ToList();
        if (hours.Count == 0)
            return null;
        var zone = param.TimeZone ?? AstronomyTimeZoneInfo.Utc;
        var length = (TimeUtils.StartOfNextDay(param.Jd, zone) - param.Jd) * 24;
        var day = new WeatherCondition?[(int)Math.Ceiling(Math.Round(length) / step)];
        for (var i = 0; i < day.Length; i++)
        {
            var at = param.Jd + (i * step / 24.0);
            var (jd, found) = hours.MinBy(it => Math.Abs(it.Jd - at));
            if (found != null && Math.Abs(jd - at) <= HalfHour)
                day[i] = new(new AstroDate(at + (HalfHour / 30), zone).Hour, (int)(found.Temperature ?? 0), found.Visibility ?? 0, found.CloudCover ?? 0,
                    Icon(found.Icon));
        }

        return Array.Exists(day, static it => it != null) ? day : null;
    }

    private Place? PlaceOf(SkyParams param)
    {
        if (!(param.Jd > 0) || param.Location is not { } location)
            return null;
        if (!_places.TryGetValue(location, out var place))
            _places[location] = place = new()
            {
                Forecast = _forecasts?.LoadCachedForecast(null, location.Latitude, location.Longitude),
                Estimate = LightPollution.At(location),
            };
        return place;
    }

    /// <summary>What came within the hour is fresh, whether it could be stored or not.</summary>
    private void Refresh(SkyParams param, Place place, HashSet<SkyParams> asked)
    {
        var location = param.Location!;
        if (_forecasts is not { HasServer: true } source || WallClock.IsWithin(_freshTime, place.Received)
            || (place.Forecast != null && source.IsActualForecastDataInCache(null, location.Latitude, location.Longitude)))
            return;
        asked.Add(param);
        if (place.IsLoading)
            return;
        place.IsLoading = true;
        StargazingIndexParams.Download(() => source.DownloadForecast(null, location.Latitude, location.Longitude,
            forecast => Dispatcher.Add(() => Receive(place, forecast))));
    }

    private void Receive(Place place, ForecastData? forecast)
    {
        place.IsLoading = false;
        if (forecast != null)
        {
            (place.Forecast, place.Received) = (forecast, WallClock.Utc);

            // All days of the place, not only those that were asked for.
            place.Nights.Clear();
            place.Weather.Clear();
        }

        var (nights, weather) = (place.NightsAsked.ToList(), place.WeatherAsked.ToList());
        place.NightsAsked.Clear();
        place.WeatherAsked.Clear();
        foreach (var param in nights)
            StargazingConditionUpdated?.Invoke(this, param, forecast != null);
        foreach (var param in weather)
            WeatherConditionUpdateUpdated?.Invoke(this, param, forecast != null);
    }

    private StargazingCondition? Rate(SkyParams param, Place place)
    {
        if (Bind(param) is not { } calculator || calculator.GetSkyObject(CalendarEventObject.Sun) is not SolarObject sun
            || calculator.GetSkyObject(CalendarEventObject.Moon) is not SolarObject moon)
            return null;
        var (navigator, next) = (calculator.Navigator!, TimeUtils.StartOfNextDay(param.Jd, calculator.TimeZoneInfo!));
        var begin = SunlightPhaseCalculator.GetTodaySunlightPhasesInfo(sun, param.Jd, navigator, SunlightPhase.CivilTwilightEvening).StartDate;
        var end = SunlightPhaseCalculator.GetTodaySunlightPhasesInfo(sun, next, navigator, SunlightPhase.CivilTwilightMorning).EndDate;

        Polar? polar = begin > 0 && end > 0 ? null : sun.GetCorrectedAltitude(param.Jd + 0.5, navigator) > 0 ? Polar.Day : Polar.Night;

        // At its highest point from noon to noon: of this night, not of the one before.
        var moonTime = calculator.CalcMoonPhaseTime(param.Jd + 0.5);

        var lightPollution = place.Forecast?.LightPollution ?? place.Estimate;
        // Invented clouds would spoil the best night of the year: it is rated for a clear sky, and the screen says so.
        var rules = StargazingIndexParams.Load() with { CloudinessDefault = 1, VisibilityDefault = 1 };
        var index = StargazingIndexCalculator.Calc(param.Jd, calculator, place.Forecast, lightPollution, rules);
        return new()
        {
            Index = (int)(index.MagicValue * Darkness(sun, navigator, begin > 0 ? begin : param.Jd + 0.5, end > 0 ? end : next + 0.5)),
            NightBegin = new(begin, param),
            NightEnd = new(end, param),
            Polar = polar,
            // The day's phase, as in the calendar, or that of the night which follows.
            MoonPhase = MoonObjectCalculator.Phase(param.Jd, next + 0.5),
            MoonIllumination = moon.Illumination(sun, moonTime, navigator),
            Visibility = index.Visibility,
            Cloudiness = index.Cloudiness,
            LightPollution = lightPollution,
            IsLightPollutionEstimated = place.Forecast?.LightPollution == null,
        };
    }

    /// <summary>0 for a night that never leaves civil twilight, 1 for one that gets quite dark.</summary>
    private static double Darkness(SolarObject sun, INavigator navigator, double begin, double end)
    {
        var lowest = SkyObjectCalculator.GetCulminationTime(navigator, sun.GetAltitude, begin, end, -1);
        return Math.Clamp((-sun.GetAltitude(lowest, navigator) - 6) / 12, 0, 1);
    }

    /// <summary>The bodies are made once, and the observer goes from place to place.</summary>
    private Calculator? Bind(SkyParams param)
    {
        _calculator ??= new Calculator(new SkyObjectCache());
        _navigator ??= TodayDataHelper.CloneNavigator(param, _calculator.SkyObjectCache);
        if (_navigator == null)
            return null;
        if (_navigator.GetObserver.CurrentLocation != param.Location)
            _navigator.GetObserver.CurrentLocation = param.Location!;
        _calculator.SetLocation(param.Location, param.TimeZone ?? AstronomyTimeZoneInfo.Utc, _navigator);
        return _calculator;
    }

    private sealed class Place
    {
        public ForecastData? Forecast { get; set; }

        /// <summary>When the last answer came in this run.</summary>
        public DateTime Received { get; set; }
        public double? Estimate { get; init; }
        public bool IsLoading { get; set; }
        public HashSet<SkyParams> NightsAsked { get; } = [];
        public HashSet<SkyParams> WeatherAsked { get; } = [];

        /// <summary>By the night, and the day on which it was rated.</summary>
        public Dictionary<(SkyParams, double), StargazingCondition> Nights { get; } = [];
        public Dictionary<(SkyParams, int), WeatherCondition?[]?> Weather { get; } = [];
    }
}
