using static Ostrel.AstroConstants;

namespace Ostrel.Sky;

/// <summary>The Sun's day at a place: rise, set, twilights, and the night without a Moon.</summary>
public static class SunObjectCalculator
{
    public static MorningEveningPeriodTime CivilTwilightTimePeriod(SunSolarObject sun, SkyParams param, INavigator navigator) =>
        Period(sun, param.Jd, navigator, SunlightPhase.CivilTwilightMorning);
    public static MorningEveningPeriodTime NauticalTwilightTimePeriod(SunSolarObject sun, SkyParams param, INavigator navigator) =>
        Period(sun, param.Jd, navigator, SunlightPhase.NauticalTwilightMorning);
    public static MorningEveningPeriodTime AstronomicalTwilightTimePeriod(SunSolarObject sun, SkyParams param, INavigator navigator) =>
        Period(sun, param.Jd, navigator, SunlightPhase.AstronomicalTwilightMorning);

    // The same with the Sun's place at each bound.
    public static MorningEveningPeriodData CivilTwilight(SunSolarObject sun, SkyParams param, INavigator navigator) =>
        Places(sun, param, navigator, CivilTwilightTimePeriod(sun, param, navigator));
    public static MorningEveningPeriodData NauticalTwilight(SunSolarObject sun, SkyParams param, INavigator navigator) =>
        Places(sun, param, navigator, NauticalTwilightTimePeriod(sun, param, navigator));
    public static MorningEveningPeriodData AstronomicalTwilight(SunSolarObject sun, SkyParams param, INavigator navigator) =>
        Places(sun, param, navigator, AstronomicalTwilightTimePeriod(sun, param, navigator));

    /// <summary>In polar nights the hour of the morning runs into that of the evening: then it stands as one, in the morning's place.</summary>
    public static MorningEveningPeriodData BlueHour(SunSolarObject sun, SkyParams param, INavigator navigator) =>
        Places(sun, param, navigator, Joined(Period(sun, param.Jd, navigator, SunlightPhase.BlueHourMorning)));
    public static MorningEveningPeriodData GoldenHour(SunSolarObject sun, SkyParams param, INavigator navigator) =>
        Places(sun, param, navigator, Joined(Period(sun, param.Jd, navigator, SunlightPhase.GoldenHourMorning)));

    public static DataPeriodInterval? TotalDarkness(SunSolarObject sun, SolarObject moon, SkyParams param, INavigator navigator) =>
        TotalDarknessTimePeriod(sun, moon, param, navigator) is { } night
            ? new(Place(sun, param, navigator, night.StartJd), Place(sun, param, navigator, night.EndJd))
            : null;

    /// <summary>The part of the astronomical night that the Moon leaves dark; none in a night without darkness.</summary>
    public static TimePeriodInterval? TotalDarknessTimePeriod(SunSolarObject sun, SolarObject moon, SkyParams param, INavigator navigator)
    {
        MorningEveningPeriodTime Twilight(double jd) =>
            Period(sun, TimeUtils.StartOfDay(jd, param.TimeZone!), navigator, SunlightPhase.AstronomicalTwilightMorning);
        var today = Twilight(param.Jd);
        var (start, end) = param.Jd < today.MorningStartJd
            ? (Twilight(param.Jd - 1).EveningFinishJd, today.MorningStartJd)
            : (today.EveningFinishJd, Twilight(param.Jd + 1).MorningStartJd);
        if (start == 0 || end == 0)
            return null;

        var stay = SkyObjectCalculator.GetNextAppearance(moon, navigator, start, start + 1);
        var (rise, set) = (stay.Rise, stay.Set);
        if (rise >= start)
            set = SkyObjectCalculator.GetNextAppearance(moon, navigator, rise - Second, rise - 1).Set;
        else
            rise = SkyObjectCalculator.GetNextAppearance(moon, navigator, set + Second, set + 1).Rise;
        return rise < start || set > end || rise < param.Jd ? null : new(Math.Max(start, set), Math.Min(end, rise));
    }

    /// <summary>For the local day that starts at the date.</summary>
    public static RiseSetData RiseSet(SunSolarObject sun, SolarObject earth, SkyParams param, INavigator navigator)
    {
        var (rise, transit, set) = SunRiseSet.RiseSetTime(sun, param, navigator, earth, hasAtmosphere: true, targetAngle: 0);
        var noon = Date(transit);
        return new(Passage(rise, -0.5), Passage(set, 0.5), noon);

        // On the first and the last day of the midnight Sun only one of them happens: noon alone doesn't tell.
        double Passage(double hour, double halfDay) => Math.Abs(hour) < 100 ? AsOnCards(Date(hour))
            : hour > 0 ? SkyObjectCalculator.NextCrossZeroTime(sun, navigator, noon, noon + halfDay, allowOutOfRange: false) : 0;

        // The formula strays by some seconds, and a day would tell another minute than the Sun's card.
        double AsOnCards(double jd)
        {
            const double Near = 5 * SkyParams.Minute;
            return SkyObjectCalculator.NextCrossZeroTime(sun, navigator, jd - Near, jd + Near, allowOutOfRange: false) is > 0 and var exact ? exact : jd;
        }

        // The hours are those of a clock without a change in it.
        double Date(double hour)
        {
            var jd = param.Jd + (hour / 24);
            return jd - ((TimeUtils.LocalZoneHour(jd, param.TimeZone!) - TimeUtils.LocalZoneHour(param.Jd, param.TimeZone!)) / 24);
        }
    }

    private static MorningEveningPeriodTime Period(SunSolarObject sun, double jd, INavigator navigator, SunlightPhase morning)
    {
        var first = SunlightPhaseCalculator.GetTodaySunlightPhasesInfo(sun, jd, navigator, morning);
        var second = SunlightPhaseCalculator.GetTodaySunlightPhasesInfo(sun, jd, navigator, morning + 1);
        return new(first.StartDate, first.EndDate, second.StartDate, second.EndDate);
    }

    private static MorningEveningPeriodData Places(SunSolarObject sun, SkyParams param, INavigator navigator, MorningEveningPeriodTime times) =>
        new(Place(sun, param, navigator, times.MorningStartJd), Place(sun, param, navigator, times.MorningFinishJd),
            Place(sun, param, navigator, times.EveningStartJd), Place(sun, param, navigator, times.EveningFinishJd));

    // A moment that doesn't come has no place.
    private static PositionData Place(SunSolarObject sun, SkyParams param, INavigator navigator, double jd) =>
        jd == 0 ? default : PositionData.GetPositionData(sun, new(jd, param), navigator);

    private static MorningEveningPeriodTime Joined(MorningEveningPeriodTime period) =>
        period is { MorningStartJd: > 0, EveningFinishJd: > 0 } && Math.Abs(period.MorningFinishJd) < Second && Math.Abs(period.EveningStartJd) < Second
            ? new(period.MorningStartJd, period.EveningFinishJd, 0, 0) : period;
}
