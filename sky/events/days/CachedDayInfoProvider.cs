/*
 * Answers the base class's questions about Moon crossings and astronomical twilight from two
 * tables, and calculates only days that are missing. The keys hold the local day alone, without
 * place or zone, so Reset must come before either changes. A table that has grown too long is
 * emptied as a whole.
 */
namespace Ostrel.Sky.Calendar;

/// <summary>Keeps the two dearest answers of each local day: neighbouring days ask for them again and again.</summary>
/// <remarks>Belongs to one thread, and until <see cref="Reset"/> to one place.</remarks>
public class CachedDayInfoProvider : BaseDayInfoProvider
{
    // Four years. Only neighbours ask for them again.
    private const int MostDays = 1500;

    /// <summary>
    /// Times rise within a day. An empty list is an answer too: no crossing, and no need to search
    /// again.
    /// </summary>
    private readonly Dictionary<LocalDay, List<double>> _crossZeroTimes = [];
    private readonly Dictionary<LocalDay, MorningEveningPeriodTime> _astronomicalTwilights = [];

    public CachedDayInfoProvider() { }
    protected CachedDayInfoProvider(ICalendarDataProvider? calendarDataProvider) : base(calendarDataProvider) { }

    public override void Reset()
    {
        base.Reset();
        _crossZeroTimes.Clear();
        _astronomicalTwilights.Clear();
    }

    /// <remarks>Only the Moon is ever asked for.</remarks>
    protected override double NextCrossZeroTime(double fromJd, double toJd, SolarObject solarObject, INavigator navigator, AstronomyTimeZoneInfo? timeZoneInfo)
    {
        if (_crossZeroTimes.Count > MostDays)
            _crossZeroTimes.Clear();
        // The day of toJd is included, since the range may end in the middle of it.
        var last = LocalDay.Of(toJd, timeZoneInfo);
        for (var day = LocalDay.Of(fromJd, timeZoneInfo); day.Number <= last.Number; day = day.Add(1))
        {
            // Whole days are stored, whatever part was asked for, so that other ranges can use
            // them.
            if (!_crossZeroTimes.TryGetValue(day, out var times))
                _crossZeroTimes[day] = times = DayCrossZeroTimes(solarObject, navigator, day.Start(timeZoneInfo), day.Add(1).Start(timeZoneInfo));
            // The end is excluded, so a crossing at midnight belongs to the later day alone.
            foreach (var time in times)
                if (fromJd <= time && time < toJd)
                    return time;
        }

        return 0;
    }

    protected override MorningEveningPeriodTime AstronomicalTwilightTimePeriod(SkyParams param, SunSolarObject sun, INavigator navigator)
    {
        if (_astronomicalTwilights.Count > MostDays)
            _astronomicalTwilights.Clear();
        var day = LocalDay.Of(param);
        // Calculated from the day's start, so the answer doesn't depend on which moment asked
        // first.
        if (!_astronomicalTwilights.TryGetValue(day, out var twilight))
            _astronomicalTwilights[day] = twilight = base.AstronomicalTwilightTimePeriod(new(day.Start(param.TimeZone), param), sun, navigator);
        return twilight;
    }

    private static List<double> DayCrossZeroTimes(SolarObject solarObject, INavigator navigator, double fromJd, double toJd)
    {
        var found = new List<double>();
        for (var at = fromJd; at < toJd;)
        {
            var time = SkyObjectCalculator.NextCrossZeroTime(solarObject, navigator, at, toJd, allowOutOfRange: false);
            if (time == 0)
                break;
            found.Add(time);
            // Steps past the crossing, or the same one would be found again.
            at = time + SkyObjectCalculator.DT;
        }

        return found;
    }
}
