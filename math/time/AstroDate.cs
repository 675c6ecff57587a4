using static Ostrel.AstroConstants;

namespace Ostrel;

/// <summary>An instant together with what calendar and clock of a time zone show at it.</summary>
/// <remarks>
/// The Julian date is always UTC; the zone only changes how it is read. Dates before 15 October 1582 are of the Julian calendar, the year before 1 is 0.
/// The time scales of the ephemerides are in AstroDate.Scales.cs.
/// </remarks>
public readonly partial struct AstroDate : IEquatable<AstroDate>
{
    /// <summary>In days: instants nearer than this are the same.</summary>
    public const double Millisecond = 1.1574074074074074e-08;

    public readonly int Year;
    public readonly int Month;
    public readonly int Day;
    public readonly int Hour;
    public readonly int Minute;
    public readonly int Seconds;
    public readonly int Milliseconds;
    public readonly double Jd;
    public readonly AstronomyTimeZoneInfo TimeZone;

    /// <summary>Minutes by which this is later than a step was to lead, since the clocks skip that hour. The next step comes back to it.</summary>
    private readonly int _skipped;

    /// <summary>In days: so long after a change its new offset is told, and it is still the same instant.</summary>
    private const double JustAfter = 0.75 * Millisecond;

    // The calendar's reform in October.
    private const int ReformYear = 1582;
    private const int LastJulianDay = 4;
    private const int FirstGregorianDay = 15;
    private const int MinutesPerDay = 1440;

    // Days before each month, and those of the whole year.
    private static readonly int[] _daysToMonth365 = [0, 31, 59, 90, 120, 151, 181, 212, 243, 273, 304, 334, 365];
    private static readonly int[] _daysToMonth366 = [0, 31, 60, 91, 121, 152, 182, 213, 244, 274, 305, 335, 366];

    /// <summary>Fields out of their range aren't refused: they flow on into the next larger ones of <see cref="Jd"/>.</summary>
    public AstroDate(int year, int month, int day, int hour, int minute, int seconds, int milliseconds, AstronomyTimeZoneInfo timeZone)
    {
        this.Year = year;
        this.Month = month;
        this.Day = day;
        this.Hour = hour;
        this.Minute = minute;
        this.Seconds = seconds;
        this.Milliseconds = milliseconds;
        this.TimeZone = timeZone;
        Jd = CalculateJd(year, month, day, hour, minute, seconds, milliseconds, timeZone);
    }

    public AstroDate(int year, int month, int day, int hour, int minute, int seconds, AstronomyTimeZoneInfo timeZone)
        : this(year, month, day, hour, minute, seconds, 0, timeZone)
    {
    }

    public AstroDate(int year, int month, int day, AstronomyTimeZoneInfo timeZone)
        : this(year, month, day, 0, 0, 0, 0, timeZone)
    {
    }

    private AstroDate(AstroDate shown, int skipped)
    {
        this = shown;
        _skipped = skipped;
    }

    /// <summary>What the zone shows at an instant. Half a millisecond before a full second that second is shown already; the instant itself is kept.</summary>
    public AstroDate(double jd, AstronomyTimeZoneInfo info)
    {
        this.Jd = jd;
        TimeZone = info;

        var local = jd + (TimeUtils.LocalZoneHour(jd, info) / 24.0) + 0.5;
        var wholeDays = Math.Floor(local);
        (Year, Month, Day) = DateOf((long)wholeDays);
        var rest = (local - wholeDays) * 24;
        Hour = (int)rest;
        rest = (rest - Hour) * 60;
        Minute = (int)rest;
        rest = (rest - Minute) * 60;
        Seconds = (int)rest;
        rest = (rest - Seconds) * 1000;
        Milliseconds = (int)rest;

        if (Math.Round(rest) >= 1000)
        {
            // A thousandth and a half of a second past the second that ends: the next one, through all that it carries into.
            var next = new AstroDate(new AstroDate(Year, Month, Day, Hour, Minute, Seconds, 0, info).Jd + (1.0005 / SecondsPerDay), info);
            Year = next.Year;
            Month = next.Month;
            Day = next.Day;
            Hour = next.Hour;
            Minute = next.Minute;
            Seconds = next.Seconds;
            Milliseconds = next.Milliseconds;
        }
    }

    /// <summary>The beginning of the same day in the zone.</summary>
    public AstroDate Date => new(Year, Month, Day, TimeZone);

    /// <summary>The full hour before it.</summary>
    public AstroDate StartOfHour => Start(0, 0);

    /// <summary>The full minute before it.</summary>
    public AstroDate StartOfMinute => Start(Minute, 0);

    /// <summary>The full second before it.</summary>
    public AstroDate StartOfSecond => Start(Minute, Seconds);

    /// <summary>1 for the first of January.</summary>
    public int DayOfYear => (int)(DayNumber(Year, Month, Day) - DayNumber(Year, 1, 1)) + 1;

    public DayOfWeek DayOfWeek
    {
        get
        {
            var midnight = (Hour | Minute | Seconds | Milliseconds) != 0 ? Date.Jd : Jd;
            var weekday = ((long)Math.Floor(midnight + (TimeUtils.LocalZoneHour(midnight, TimeZone) / 24.0)) + 2) % 7;
            return (DayOfWeek)(weekday < 0 ? weekday + 7 : weekday);
        }
    }

    /// <summary>Until 1582 each fourth year was one.</summary>
    public static bool IsLeapYear(int year) => year % 4 == 0 && (year <= ReformYear || year % 100 != 0 || year % 400 == 0);

    /// <summary>The number of its last day, also in October 1582, which lacks ten.</summary>
    public static int DaysInMonth(int year, int month)
    {
        if (month is < 1 or > 12)
        {
            throw new ArgumentOutOfRangeException(nameof(month), "Month must be between one and twelve.");
        }

        var before = DaysBefore(year);
        return before[month] - before[month - 1];
    }

    /// <summary>Whether the calendar goes from 4 to 15 October 1582 without this day.</summary>
    public static bool IsLeftOut(int year, int month, int day) => (year, month) == (ReformYear, 10) && day is > LastJulianDay and < FirstGregorianDay;

    /// <summary>The instant at which a zone shows this. A time that the clocks skip counts on from before the change.</summary>
    public static double CalculateJd(int year, int month, int day, int hour, int minute, int seconds, int milliseconds, AstronomyTimeZoneInfo timeZone)
    {
        var asUtc = DayNumber(year, month, day) - 0.5 + (hour / 24.0) + (minute / 1440.0) + (seconds / SecondsPerDay) + (milliseconds / SecondsPerDay / 1000);

        // The first offset leads to within an hour of the instant, the second is the one that holds there.
        var nearby = TimeUtils.LocalZoneHour(asUtc, timeZone);
        var there = TimeUtils.LocalZoneHour(asUtc - (nearby / 24.0), timeZone);
        var instant = asUtc - (there / 24.0);
        var after = TimeUtils.LocalZoneHour(instant + JustAfter, timeZone);
        return nearby == there && there == after ? instant : BesideChange(asUtc, instant, after, timeZone);
    }

    /// <summary>
    /// The old offset is still told at the very instant of a change, but the hour that begins there is already one of the new: on the morning on which
    /// clocks go from two to three, three o'clock is that instant and not an hour later. Half past two, which they skip, is half past three.
    /// </summary>
    private static double BesideChange(double asUtc, double instant, float after, AstronomyTimeZoneInfo timeZone)
    {
        var other = asUtc - (after / 24.0);
        if (TimeUtils.LocalZoneHour(other + JustAfter, timeZone) != after)
            return Math.Max(instant, other);
        return TimeUtils.LocalZoneHour(other, timeZone) == after ? other : other + JustAfter;
    }

    public AstroDate AddSeconds(double s) => new(Jd + (s / 24 / 60 / 60), TimeZone);

    public AstroDate AddMinutes(double m) => new(Jd + (m / 24 / 60), TimeZone);

    public AstroDate AddHours(double h) => new(Jd + (h / 24), TimeZone);

    /// <summary>The date so many days on, at the same hour and minute.</summary>
    /// <remarks>
    /// Where the clocks skip that hour, it is the one after, and the next step returns to it: so it is with months and years too.
    /// Dates that a place has left out, to be with its neighbours across the date line, don't count.
    /// </remarks>
    /// <param name="days">Of a part of one only the hours count.</param>
    public AstroDate AddDays(double days)
    {
        var whole = (long)days;
        if (whole != days)
            return AddDays(whole).AddHours((days - whole) * 24);
        var leftOut = (int)Math.Round((TimeUtils.LocalZoneHour(Jd + days, TimeZone) - TimeUtils.LocalZoneHour(Jd, TimeZone)) / 24);
        return At(Wanted.Day + whole + (Math.Sign(leftOut) == Math.Sign(whole) ? leftOut : 0));
    }

    /// <summary>Ends on the month's last day where the month is too short, and before the days that October 1582 lacks.</summary>
    public AstroDate AddMonths(int months)
    {
        var from = DateOf(Wanted.Day);
        var (years, index) = Math.DivRem(months + from.Month - 1, 12);
        if (index < 0)
        {
            (years, index) = (years - 1, index + 12);
        }

        var (toYear, toMonth) = (from.Year + years, index + 1);
        return At(DayNumber(toYear, toMonth, IsLeftOut(toYear, toMonth, from.Day) ? LastJulianDay : Math.Min(from.Day, DaysInMonth(toYear, toMonth))));
    }

    /// <summary>29 February becomes the 28th where there is none.</summary>
    public AstroDate AddYears(int years) => AddMonths(12 * years);

    /// <summary>Nothing unless the value says that it is UTC.</summary>
    public static AstroDate? Convert(DateTime utc) => utc.Kind != DateTimeKind.Utc
        ? null
        : new(utc.Year, utc.Month, utc.Day, utc.Hour, utc.Minute, utc.Second, utc.Millisecond, AstronomyTimeZoneInfo.Utc);

    /// <summary>
    /// The same instant in UTC; nothing for days that the platform's calendar doesn't have: all before the year 1, and some of the Julian calendar.
    /// </summary>
    public static DateTime? Convert(AstroDate date)
    {
        if (date.Year <= 0)
        {
            return null;
        }

        try
        {
            return new DateTime(date.Year, date.Month, date.Day, date.Hour, date.Minute, date.Seconds, date.Milliseconds, DateTimeKind.Utc)
                .AddHours(-TimeUtils.LocalZoneHour(date));
        }
        catch (ArgumentOutOfRangeException)
        {
            return null;
        }
    }

    public static explicit operator double(AstroDate date) => date.Jd;

    public static bool operator ==(AstroDate lhs, AstroDate rhs) => Math.Abs(lhs.Jd - rhs.Jd) < Millisecond;

    public static bool operator !=(AstroDate lhs, AstroDate rhs) => !(lhs == rhs);

    public static bool operator <(AstroDate lhs, AstroDate rhs) => rhs.Jd - lhs.Jd >= Millisecond;

    public static bool operator >(AstroDate lhs, AstroDate rhs) => rhs < lhs;

    public static bool operator <=(AstroDate lhs, AstroDate rhs) => lhs == rhs || lhs < rhs;

    public static bool operator >=(AstroDate lhs, AstroDate rhs) => lhs == rhs || lhs > rhs;

    public bool Equals(AstroDate other) => this == other;

    public override bool Equals(object? obj) => obj is AstroDate other && this == other;

    /// <summary>Exact, unlike the comparison.</summary>
    public override int GetHashCode() => Jd.GetHashCode();

    public override string ToString() => $"{Year}.{Month:D2}.{Day:D2} {Hour:D2}:{Minute:D2}:{Seconds:D2}:{Milliseconds:D3} {TimeZone}";

    /// <summary>Clocks that go back show an hour twice: it is the beginning of the one in which this instant lies.</summary>
    private AstroDate Start(int fromMinute, int fromSecond)
    {
        var start = new AstroDate(Year, Month, Day, Hour, fromMinute, fromSecond, TimeZone);
        var since = ((((Minute - fromMinute) * 60) + Seconds - fromSecond) / SecondsPerDay) + (Milliseconds * Millisecond);

        // They go back by half hours.
        var shift = Math.Round((Jd - since - start.Jd) * 48) / 48;
        if (shift == 0)
            return start;
        var own = new AstroDate(start.Jd + shift + JustAfter, TimeZone);
        return (own.Hour, own.Minute) == (Hour, fromMinute) ? own : start;
    }

    /// <summary>The day and the minute in it to which the last step was to lead.</summary>
    private (long Day, int Minute) Wanted
    {
        get
        {
            var minutes = (Hour * 60) + Minute - _skipped;
            var days = (int)Math.Floor(minutes / (double)MinutesPerDay);
            return (DayNumber(Year, Month, Day) + days, minutes - (days * MinutesPerDay));
        }
    }

    /// <summary>The same hour and minute on another day.</summary>
    private AstroDate At(long dayNumber)
    {
        var (wantedDay, wantedMinute) = Wanted;
        if (dayNumber == wantedDay)
            return this;
        var (toYear, toMonth, toDay) = DateOf(dayNumber);
        var date = new AstroDate(toYear, toMonth, toDay, wantedMinute / 60, wantedMinute % 60, Seconds, Milliseconds, TimeZone);
        var shown = new AstroDate(date.Jd, TimeZone);
        var skipped = (int)((DayNumber(shown.Year, shown.Month, shown.Day) - dayNumber) * MinutesPerDay) + (shown.Hour * 60) + shown.Minute - wantedMinute;
        return skipped == 0 ? date : new(shown, skipped);
    }

    /// <summary>Days as Julian dates count them, each from midnight on.</summary>
    private static long DayNumber(int year, int month, int day)
    {
        // Meeus, "Astronomical Algorithms", chapter 7.
        var y = month < 3 ? year - 1 : year;
        var m = month <= 2 ? month + 12 : month;
        var isGregorian = year > ReformYear || (year == ReformYear && (month > 10 || (month == 10 && day >= FirstGregorianDay)));
        var leapDays = isGregorian ? (y / 400) - (y / 100) : -2;
        return (long)Math.Floor(365.25 * y) + (long)Math.Floor(30.6001 * (m + 1)) + leapDays + 1720997 + day;
    }

    private static (int Year, int Month, int Day) DateOf(long dayNumber)
    {
        const long FirstGregorian = 2299161;
        var a = dayNumber + 1524;
        if (dayNumber >= FirstGregorian)
        {
            var century = (long)Math.Floor((dayNumber - 1867216.25) / 36524.25);
            a = dayNumber + century - (long)Math.Floor(century / 4.0) + 1525;
        }

        var c = (long)Math.Floor((a - 122.1) / 365.25);
        var d = (long)Math.Floor(365.25 * c);
        var e = (long)Math.Floor((a - d) / 30.6001);
        var month = (int)(e < 14 ? e - 1 : e - 13);
        return ((int)(c - 4715 - ((month + 7) / 10)), month, (int)(a - d - (long)Math.Floor(30.6001 * e)));
    }

    private static int[] DaysBefore(int year) => IsLeapYear(year) ? _daysToMonth366 : _daysToMonth365;
}
