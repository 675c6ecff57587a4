using static Ostrel.AstroConstants;

namespace Ostrel;

/// <remarks>UTC, TAI, TT and TDB, all as Julian dates. TAI - UTC is 10 s for every date before July 1972.</remarks>
public readonly partial struct AstroDate
{
    /// <summary>TT - TAI in seconds.</summary>
    private const double DTA = 32.184;

    // TDB - TT swings with the Earth's distance from the Sun: amplitude in seconds, eccentricity, mean anomaly at J2000 and its change a second.
    private const double K = 0.001657;
    private const double EB = 0.01671;
    private const double M0 = 6.239996;
    private const double M1 = 1.99096871e-07;

    /// <summary>TAI - UTC in seconds, and the Julian date (0:00 UTC) from which it holds.</summary>
    private readonly record struct LeapSecondRecord(int Seconds, double T);

    private static readonly LeapSecondRecord[] _leapSeconds =
    [
        new(10, 2441317.5), new(11, 2441499.5), new(12, 2441683.5), new(13, 2442048.5), // January and July 1972, 1973, 1974
        new(14, 2442413.5), new(15, 2442778.5), new(16, 2443144.5), new(17, 2443509.5), // 1975 to 1978
        new(18, 2443874.5), new(19, 2444239.5), new(20, 2444786.5), new(21, 2445151.5), // 1979, 1980, July 1981, July 1982
        new(22, 2445516.5), new(23, 2446247.5), new(24, 2447161.5), new(25, 2447892.5), // July 1983, July 1985, 1988, 1990
        new(26, 2448257.5), new(27, 2448804.5), new(28, 2449169.5), new(29, 2449534.5), // 1991, July 1992, July 1993, July 1994
        new(30, 2450083.5), new(31, 2450630.5), new(32, 2451179.5), new(33, 2453736.5), // 1996, July 1997, 1999, 2006
        new(34, 2454832.5), new(35, 2456109.5), new(36, 2457204.5), new(37, 2457754.5), // 2009, July 2012, July 2015, 2017
    ];

    public static double SecsToDays(double s) => s * (1 / SecondsPerDay);

    public static double DaysToSecs(double d) => d * SecondsPerDay;

    /// <summary>The value is read as UTC whatever its kind says.</summary>
    public static double UTCtoTAI(DateTime utc)
    {
        var midnight = CalculateJd(utc.Year, utc.Month, utc.Day, 0, 0, 0, 0, AstronomyTimeZoneInfo.Utc);
        return midnight + (((utc.Hour * 3600) + (utc.Minute * 60) + utc.Second + (double)(utc.Millisecond / 1000f) + LeapSecondsAt(midnight)) / SecondsPerDay);
    }

    public static double JDtoTAI(double jd) => jd + (LeapSecondsAt(jd) / SecondsPerDay);

    public static double TAItoTT(double tai) => tai + (DTA / SecondsPerDay);

    public static double TTtoTAI(double tt) => tt - (DTA / SecondsPerDay);

    /// <summary>TDB - TT in seconds.</summary>
    public static double TDBcorrection(double t)
    {
        var g = M0 + (M1 * (t - AstroConstants.J2000) * SecondsPerDay);
        return K * Math.Sin(g + (EB * Math.Sin(g)));
    }

    public static double TTtoTDB(double tt) => tt + (TDBcorrection(tt) / SecondsPerDay);

    public static double TDBtoTT(double tdb) => tdb - (TDBcorrection(tdb) / SecondsPerDay);

    public static double UTCtoTDB(DateTime utc)
    {
        var tai = UTCtoTAI(utc);
        var jd = tai - (_leapSeconds[0].Seconds / SecondsPerDay);
        return TTtoTDB(jd < LeapSecondsBegin ? EarthClockToTT(jd) : TAItoTT(tai));
    }

    public static double JDtoTDB(double jd) => TTtoTDB(jd < LeapSecondsBegin ? EarthClockToTT(jd) : TAItoTT(JDtoTAI(jd)));

    /// <summary>An instant within an inserted second reads as the first second of the following day.</summary>
    public static AstroDate TAItoUTC(double tai)
    {
        var difference = _leapSeconds[0].Seconds;
        for (var i = _leapSeconds.Length - 1; i > 0; i--)
        {
            var (after, begin) = _leapSeconds[i];
            var before = _leapSeconds[i - 1].Seconds;
            if (tai - (after / SecondsPerDay) >= begin)
            {
                difference = after;
                break;
            }

            if (tai - (before / SecondsPerDay) >= begin)
            {
                difference = before;
                break;
            }
        }

        return new(tai - (difference / SecondsPerDay), AstronomyTimeZoneInfo.Utc);
    }

    public static AstroDate TDBtoUTC(double tdb)
    {
        var tt = TDBtoTT(tdb);
        var utc = TAItoUTC(TTtoTAI(tt));
        return utc.Jd < LeapSecondsBegin ? new(TTtoEarthClock(tt), AstronomyTimeZoneInfo.Utc) : utc;
    }

    private static int LeapSecondsAt(double jd)
    {
        for (var i = _leapSeconds.Length - 1; i > 0; i--)
        {
            if (_leapSeconds[i].T <= jd)
            {
                return _leapSeconds[i].Seconds;
            }
        }

        return _leapSeconds[0].Seconds;
    }
}
