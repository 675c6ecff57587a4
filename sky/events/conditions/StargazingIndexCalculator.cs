using static Ostrel.AstroConstants;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>Rates a night from 0 to 100: by its clouds and sight, the planets that are up, the lights of towns and the Moon.</summary>
public static class StargazingIndexCalculator
{
    /// <summary>Those that everybody finds.</summary>
    private static readonly CalendarEventObject[] _mainPlanets =
        [CalendarEventObject.Venus, CalendarEventObject.Mars, CalendarEventObject.Jupiter, CalendarEventObject.Saturn];

    /// <param name="localNightJd">The local midnight before the night.</param>
    /// <param name="calculator">Stands at the place.</param>
    /// <param name="forecast">Null, or without this day: the defaults take the weather's place.</param>
    /// <param name="lightPollution">0 to 1.</param>
    /// <param name="rules">The formula.</param>
    public static StargazingIndex Calc(double localNightJd, Calculator calculator, ForecastData? forecast, double? lightPollution, StargazingIndexParams rules)
    {
        var hours = CalcNightTime(localNightJd, calculator);
        var clouds = hours is { } night ? GetCloudinessFromHourlyData(forecast, night) : null;

        // After midnight the next day's counts: a forecast begins with the present one.
        var day = TimeUtils.StartOfDay((hours?.Low ?? localNightJd) + Second, calculator.TimeZoneInfo ?? AstronomyTimeZoneInfo.Utc);
        var sight = GetDailyVisibility(ForecastUtils.GetDailyForecast(forecast, Moment(day), ForecastUnits.SI));
        return WithMagicValue(new()
        {
            LocalNightJd = localNightJd,
            Location = calculator.Location,
            Cloudiness = clouds,
            CloudinessFormulaValue = 1 - clouds ?? rules.CloudinessDefault,
            Visibility = sight,
            VisibilityFormulaValue = sight is { } kilometres ? rules.VisibilityTerm(kilometres) : rules.VisibilityDefault,
            LightPollution = lightPollution,
            MoonFormulaValue = Math.Abs(calculator.CalcMoonPhase(localNightJd)),
            PlanetsFormulaValue = CalcPlanetsFormulaValue(calculator.CalcPlanetsAboveHorizon(_mainPlanets, localNightJd).Count),
        }, rules);
    }

    public static double CalcPlanetsFormulaValue(int planets) => Math.Min(1, 0.3 * planets);

    /// <summary>Cut, not rounded. A formula that has no value for this night gives way to the built-in one.</summary>
    public static StargazingIndex WithMagicValue(StargazingIndex night, StargazingIndexParams rules)
    {
        double? Rate(StargazingIndexParams its) => its.Rate(night.CloudinessFormulaValue, night.VisibilityFormulaValue, night.PlanetsFormulaValue,
            night.LightPollution ?? 0, night.MoonFormulaValue);
        return night with { MagicValue = (int)Math.Clamp((Rate(rules) ?? Rate(StargazingIndexParams.Default) ?? 0) * 100, 0, 100) };
    }

    /// <summary>The hours whose clouds count: to midnight, and after it to the sunrise. Null where the Sun stays up.</summary>
    public static DoubleRange? CalcNightTime(double localNightJd, Calculator calculator)
    {
        var next = TimeUtils.StartOfNextDay(localNightJd, calculator.TimeZoneInfo ?? AstronomyTimeZoneInfo.Utc);
        var (now, (dawn, _)) = (TimeUtils.GetNowJD(), calculator.CalcRiseSetTime(CalendarEventObject.Sun, next, takeFirst: true));
        if (now >= next && now < dawn)
            return DoubleRange.CreateFromBounds(next, dawn);
        var (rise, set) = calculator.CalcRiseSetTime(CalendarEventObject.Sun, localNightJd, takeFirst: false);
        if (rise > 0 && set <= 0)
            return DoubleRange.CreateFromBounds(localNightJd, rise);
        if (set > 0)
            return DoubleRange.CreateFromBounds(set, next);
        return calculator.CalcAltitude(CalendarEventObject.Sun, (localNightJd + next) / 2) > 0 ? null : DoubleRange.CreateFromBounds(localNightJd, next);
    }

    /// <summary>After midnight the hours are those of the next day.</summary>
    private static double? GetCloudinessFromHourlyData(ForecastData? forecast, DoubleRange night) =>
        ForecastUtils.GetHourlyForecast(forecast, Moment(night.Low), ForecastUnits.SI)?
            .Where(hour => AstroDate.Convert(hour.DateTime) is { Jd: var jd } && jd >= night.Low - Second && jd <= night.High + Second)
            .Average(static hour => hour.CloudCover);

    private static DateTime Moment(double jd) => AstroDate.Convert(new AstroDate(jd, AstronomyTimeZoneInfo.Utc)) ?? default;

    private static double? GetDailyVisibility(ForecastDayData? day) => day?.Hourly?.Average(static hour => hour.Visibility);
}
