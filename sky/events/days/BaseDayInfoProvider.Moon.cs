/*
 * Works out a local day's Moon data, sunrise and sunset, twilights and moonless darkness. The
 * three public methods build their answer and hand it to the completion before they return. The
 * calculations start from the day's midnight in param.Jd and share the sky objects of one cache.
 * Moon crossings and astronomical twilights are asked for through two virtual methods, which
 * CachedDayInfoProvider overrides to keep the answers. A time of 0 means that the event doesn't
 * happen, so it must be tested before it is used.
 */
using Ostrel.Astronomy;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AstroConstants;

namespace Ostrel.Sky.Calendar;

// The Moon and the light of a local day, from one midnight to the next.
public partial class BaseDayInfoProvider
{
    /// <summary>Degrees of the Sun below which no twilight is left.</summary>
    private const double NightAltitude = -18;

    /// <summary>Days. In the far north the Moon stands highest up to an hour before or after the meridian, as it moves north or south.</summary>
    private const double AroundMeridian = 2 / 24.0;

    // Made when they are first asked for, by the thread that will use them.
    private SkyObjectCache Cache => field ??= new();
    private SunSolarObject Sun => field ??= (SunSolarObject)Cache.Get(CalendarEventObject.Sun)!;
    private SolarObject Earth => field ??= (SolarObject)Cache.Get(CalendarEventObject.Earth)!;
    private SolarObject Moon => field ??= (SolarObject)Cache.Get(CalendarEventObject.Moon)!;

    public virtual void GetMoonInfo(SkyParams param, MoonInfoCompletionHandler? completion)
    {
        var navigator = CreateNavigator(param);
        completion?.Invoke(param, MoonInfo(param, MoonObjectCalculator.TimesOfDay(Moon, param.Jd, navigator), navigator));
    }

    /// <summary>
    /// With a null completion the argument isn't evaluated either, so nothing is calculated.
    /// </summary>
    public virtual void GetMoonFullInfo(SkyParams param, MoonFullInfoCompletionHandler? completion) => completion?.Invoke(param, MoonFullInfo(param));
    public virtual void GetVisibilityInfo(SkyParams param, VisibilityInfoCompletionHandler? completion) => completion?.Invoke(param, VisibilityInfo(param));

    protected MoonFullInfo MoonFullInfo(SkyParams param)
    {
        var navigator = CreateNavigator(param);
        // Two different moments: the size is taken at the meridian, but illumination, age and
        // magnitude at the phase time.
        var (meridian, phase) = MoonObjectCalculator.TimesOfDay(Moon, param.Jd, navigator);

        // Between two midnights it may stand highest at one of them, on its way from or to a culmination of the day beside.
        var highest = SkyObjectCalculator.GetCulminationTime(Moon, navigator, meridian - AroundMeridian, meridian + AroundMeridian, 1);
        // The refraction correction is added to this altitude below, so MaxAltitude is more than
        // GetAltitude alone gives for the same moment.
        var altitude = Moon.GetAltitude(highest, navigator);
        return new()
        {
            Summary = MoonInfo(param, (meridian, phase), navigator),
            MeridianTime = meridian,
            MaxTime = highest,
            MaxAltitude = altitude + Refraction.ForwardCorrection(altitude, 1013, 15),
            Illumination = (float)Moon.Illumination(Sun, phase, navigator),
            IlluminationTime = phase,
            Age = (float)MoonObjectCalculator.Age(phase),
            AngularSize = Moon.AngularSize(meridian, navigator),
            Magnitude = Moon.GetMagnitude(Sun, phase, navigator),
            Appearances = MoonAppearances(param, navigator),
        };
    }

    protected VisibilityInfo VisibilityInfo(SkyParams param)
    {
        var navigator = CreateNavigator(param);
        // The next midnight is looked up rather than taken as Jd + 1, because a day on which the
        // clocks change is shorter or longer.
        var (sun, tomorrow) = (SunOf(param.Jd), StartOfNextDay(param.Jd, param));
        // Half a day before midnight surely lies in yesterday, even if that had 23 or 25 hours.
        // Yesterday's sunset counts only if it comes after this midnight, say at 00:20, and
        // tomorrow's sunrise only if it comes before the next one.
        var (before, after) = (SunOf(StartOfDay(param.Jd - 0.5, param)).Set, SunOf(tomorrow).Rise);
        var moon = MoonAppearances(param, navigator);
        var (first, second) = TotalDarkness(param, navigator);
        // sun.MaxAltitude serves as a moment here, not as degrees: the Sun is tested at its
        // highest. For the Moon one test at midnight is enough, since without a crossing it stays
        // on the same side all day.
        return new()
        {
            SunAppearance = new(sun.Rise, sun.Set, sun.MaxAltitude),
            EarlySunset = before > param.Jd ? before : 0,
            LateSunrise = after < tomorrow ? after : 0,
            IsSunAboveHorizon = IsAboveHorizon(sun.MaxAltitude, Sun, navigator),
            MoonAppearances = moon,
            IsMoonAllDayAboveHorizon = moon.Count == 0 && IsAboveHorizon(param.Jd, Moon, navigator),
            FirstTotalDarkness = first,
            SecondTotalDarkness = second,
            CivilTwilight = SunObjectCalculator.CivilTwilightTimePeriod(Sun, param, navigator),
            NauticalTwilight = SunObjectCalculator.NauticalTwilightTimePeriod(Sun, param, navigator),
            AstronomicalTwilight = AstronomicalTwilightTimePeriod(param, Sun, navigator),
            TwilightsOverMidnight = TwilightsOverMidnight(param, tomorrow, navigator),
        };

        RiseSetData SunOf(double midnight) => SunObjectCalculator.RiseSet(Sun, Earth, new(midnight, param), navigator);
    }

    /// <summary>The first moment from one date to the other at which the object goes through the horizon; 0 without any.</summary>
    protected virtual double NextCrossZeroTime(double fromJd, double toJd,
        SolarObject solarObject, INavigator navigator, AstronomyTimeZoneInfo? timeZoneInfo) =>
        SkyObjectCalculator.NextCrossZeroTime(solarObject, navigator, fromJd, toJd, allowOutOfRange: false);

    /// <summary>Of the local day in which the moment lies.</summary>
    protected virtual MorningEveningPeriodTime AstronomicalTwilightTimePeriod(SkyParams param, SunSolarObject sun, INavigator navigator) =>
        SunObjectCalculator.AstronomicalTwilightTimePeriod(sun, param, navigator);

    /// <summary>Where clocks run ahead of the Sun or behind, the darkest moment of the night isn't midnight.</summary>
    private (TimePeriodInterval? Civil, TimePeriodInterval? Nautical, TimePeriodInterval? Astronomical) TwilightsOverMidnight(
        SkyParams param, double tomorrow, INavigator navigator)
    {
        // Each neighbouring day is needed only if the Sun is in twilight at the midnight shared
        // with it; otherwise it stays null and Over passes it by.
        var evening = IsTwilight(param.Jd) ? new SkyParams(StartOfDay(param.Jd - 0.5, param), param) : (SkyParams?)null;
        var morning = IsTwilight(tomorrow) ? new SkyParams(tomorrow, param) : (SkyParams?)null;
        // The numbers are the upper edges of the three twilights, each 6 degrees deep: nautical
        // reaches from -6 to -12. The astronomical one goes through the virtual method, so that
        // kept answers are used.
        return (Over(SunObjectCalculator.CivilTwilightTimePeriod, 0), Over(SunObjectCalculator.NauticalTwilightTimePeriod, -6),
            Over((sun, day, at) => AstronomicalTwilightTimePeriod(day, sun, at), -12));

        bool IsTwilight(double midnight) => SunlightPhaseCalculator.GetCenterAltitude(Sun, midnight, navigator) is > NightAltitude and < 0;

        // At the poles one twilight lasts for days.
        bool IsAllDay(double highest) => evening != null && morning != null && Enumerable.Range(0, 5).Select(quarter => param.Jd + (quarter / 4.0))
            .All(jd => SunlightPhaseCalculator.SunlightPhaseAltitude(Sun, jd, navigator, highest) < 0
                && SunlightPhaseCalculator.SunlightPhaseAltitude(Sun, jd, navigator, highest - 6) > 0);

        // Gives one interval at most, tried in this order: the whole day, the twilight over the
        // first midnight, the one over the last.
        TimePeriodInterval? Over(Func<SunSolarObject, SkyParams, INavigator, MorningEveningPeriodTime> twilight, double highest)
        {
            if (IsAllDay(highest))
                return new(param.Jd, tomorrow);
            // Yesterday's evening twilight, if it runs past midnight: 23:10 to 00:25 is returned
            // whole, with its start on the day before.
            if (evening is { } before && twilight(Sun, before, navigator) is { EveningStartJd: > 0 } past && past.EveningFinishJd > param.Jd)
                return new(past.EveningStartJd, past.EveningFinishJd);
            // Tomorrow's morning twilight counts only if it begins before the midnight, such as
            // 23:40 to 00:50.
            return morning is { } after && twilight(Sun, after, navigator) is { MorningStartJd: > 0, MorningFinishJd: > 0 } next
                && next.MorningStartJd < tomorrow
                ? new(next.MorningStartJd, next.MorningFinishJd) : null;
        }
    }

    protected static double StartOfDay(double jd, SkyParams day) => TimeUtils.StartOfDay(jd, day.TimeZone ?? AstronomyTimeZoneInfo.Utc);
    protected static double StartOfNextDay(double jd, SkyParams day) => TimeUtils.StartOfNextDay(jd, day.TimeZone ?? AstronomyTimeZoneInfo.Utc);

    private static bool IsAboveHorizon(double jd, SolarObject solarObject, INavigator navigator) => solarObject.GetCorrectedAltitude(jd, navigator) > 0;

    /// <summary>
    /// The place must be set; it is null only for callers that break this rule.
    /// </summary>
    private PlanetNavigator CreateNavigator(SkyParams param) => new(Earth, param.Location!);

    private MoonInfo MoonInfo(SkyParams param, (double Meridian, double Phase) times, INavigator navigator) => new(
        MoonObjectCalculator.Phase(param.Jd, StartOfNextDay(param.Jd, param)),
        (float)Moon.PhaseAngle(Sun, times.Phase, navigator), (float)MoonObjectCalculator.Angle(Moon, times.Meridian, navigator));

    /// <summary>
    /// In the order of time, each crossing with its azimuth and whether the Moon is up afterwards,
    /// which tells a rise from a set.
    /// </summary>
    private List<MoonAppearance> MoonAppearances(SkyParams param, INavigator navigator)
    {
        var found = new List<MoonAppearance>();
        var end = StartOfNextDay(param.Jd, param);
        for (var at = param.Jd; at < end;)
        {
            var crossing = NextCrossZeroTime(at, end, Moon, navigator, param.TimeZone);
            if (crossing == 0)
                break;
            // One second on, so that the same crossing isn't found again and the loop ends; the
            // altitude there shows the direction.
            at = crossing + Second;
            found.Add(new(crossing, Moon.GetAzimuth(crossing, navigator), IsAboveHorizon(at, Moon, navigator)));
        }

        return found;
    }

    /// <summary>Of the night that ends on the day, and of the one that begins on it.</summary>
    private (TimePeriodInterval? First, TimePeriodInterval? Second) TotalDarkness(SkyParams param, INavigator navigator)
    {
        var first = TotalDarknessTimePeriod(param, navigator);
        // Midday belongs to the coming night. If the first darkness lasts longer, as in polar
        // night, the search goes on just behind its end.
        var from = param.Jd + 0.5;
        if (first is { } known && known.EndJd >= from)
            from = known.EndJd + Second;
        var second = TotalDarknessTimePeriod(new(from, param), navigator);
        // A lone darkness moves to the first place, so a null first means that there is none at
        // all.
        return first == null ? (second, null) : (first, second == first ? null : second);
    }

    /// <summary>
    /// Finds the darkness around the moment or the next one after it, then cuts out the time when
    /// the Moon is up.
    /// </summary>
    private TimePeriodInterval? TotalDarknessTimePeriod(SkyParams param, INavigator navigator)
    {
        if (param.Jd < 1)
            return null;
        // Near the poles the night lasts for weeks: a day without twilight is dark from one midnight to the next.
        var (today, tomorrow) = (StartOfDay(param.Jd, param), StartOfNextDay(param.Jd, param));
        var end = Twilight(today).MorningStartJd;
        double start;
        // Before dawn the night began yesterday evening: asked at 00:00 with dawn at 04:30, it
        // starts with yesterday's last twilight. Asked at 12:00, it starts this evening and ends
        // tomorrow morning.
        if (end > param.Jd)
            start = Found(Twilight(StartOfDay(today - 0.5, param)).EveningFinishJd, today);
        else
        {
            start = Twilight(today).EveningFinishJd;
            // Only a day without morning twilight can be dark from its midnight on. With one, that
            // darkness is already over, and a missing evening twilight means no night.
            if (end == 0)
                start = Found(start, today);
            end = Found(Twilight(tomorrow).MorningStartJd, tomorrow);
        }

        if (start == 0 || end == 0)
            return null;

        // The last rise and the last set within the darkness; 0 stands for none.
        var (rise, set) = (0.0, 0.0);
        for (var at = start; at < end;)
        {
            var crossing = NextCrossZeroTime(at, end, Moon, navigator, param.TimeZone);
            if (crossing == 0)
                break;
            at = crossing + Second;
            if (IsAboveHorizon(at, Moon, navigator))
                rise = crossing;
            else
                set = crossing;
        }

        // Without a crossing the middle tells for the whole night. A set at 01:00 leaves 01:00 to
        // the end, a rise at 01:00 the start to 01:00, and a set before a rise the time between
        // them.
        return (rise, set) switch
        {
            (0, 0) => IsAboveHorizon((start + end) / 2, Moon, navigator) ? null : new(start, end),
            (0, _) => new(set, end),
            (_, 0) => new(start, rise),
            _ when rise > set => new(set, rise),

            // Two pieces, of which the evening's counts only if it is the longer one.
            _ => rise - start > end - set && start > today ? new(start, rise) : new(set, end),
        };

        // Replaces a missing twilight by the midnight if the Sun is below -18 degrees there.
        // Otherwise the 0 stays, and the caller gives up.
        double Found(double twilight, double midnight) =>
            twilight == 0 && SunlightPhaseCalculator.GetCenterAltitude(Sun, midnight, navigator) < NightAltitude ? midnight : twilight;

        MorningEveningPeriodTime Twilight(double midnight) => AstronomicalTwilightTimePeriod(new(midnight, param), Sun, navigator);
    }
}
