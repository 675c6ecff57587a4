using System.Globalization;
using Ostrel.NoctovaPro.Core;

namespace Ostrel.NoctovaPro.Notifications;

// As people read it. Times are those of the reminder's place; a lead time is taken from the instant, since a clock may change in between.
public partial class Notification
{
    private const double MinutesPerDay = 1440;

    private AstronomyTimeZoneInfo Zone => Param.TimeZone ?? AstronomyTimeZoneInfo.Utc;

    /// <summary>The moment itself.</summary>
    public string FormatFullDate() => AstroDateFormatter.FormatMoment(Told(0), DateTimeFormatterStyle.Medium, DateTimeFormatterStyle.Short);

    public string FormatLocation() => Location?.FormatLocation() ?? "";

    /// <summary>The direction of a reminder for one.</summary>
    public string FormatRaDec() => $"RA/Dec: {FormatUtils.HourToString(RaDec.X)}/{FormatUtils.DegreeToString(RaDec.Y, true)}";

    /// <summary>The day on which the user is told.</summary>
    /// <param name="alertTime">Minutes before the moment.</param>
    public string FormatDate(double alertTime) => AstroDateFormatter.FormatDate(Told(alertTime), DateTimeFormatterStyle.Medium);

    /// <inheritdoc cref="FormatDate"/>
    public string FormatTime(double alertTime, bool comment) =>
        AstroDateFormatter.FormatTime(Told(alertTime), DateTimeFormatterStyle.Short) + (comment ? $" ({FormatTimeComment(alertTime)})" : "");

    /// <summary>When the user is told: the hour, and the day only where it is another one than that of the moment.</summary>
    public string FormatAlert()
    {
        var (told, moment) = (Told(AlertTime), new AstroDate(Param.Jd, Zone));
        var time = FormatTime(AlertTime, comment: true);
        if ((told.Year, told.Month, told.Day) == (moment.Year, moment.Month, moment.Day))
            return time;
        var day = AstroDateFormatter.FormatMonthDay(told, DateTimeFormatterStyle.Medium);
        return Localization.Localize("DATE_TIME").Replace("%{RT_DATE}", day, StringComparison.Ordinal).Replace("%{RT_TIME}", time, StringComparison.Ordinal);
    }

    /// <summary>"30 min", "2 h", "2 h 50 min", "One day"</summary>
    public static string FormatTimeComment(double alertTime) => alertTime >= MinutesPerDay ? Localization.Localize("ONE_DAY")
        : ((int)alertTime / 60, (int)alertTime % 60) switch
        {
            (0, var minutes) => Whole(minutes, "COMMON_TIME_MINUTE_MEDIUM"),
            (var hours, 0) => Whole(hours, "COMMON_TIME_HOUR_SHORT"),
            var (hours, minutes) => Whole(hours, "COMMON_TIME_HOUR_SHORT") + FormatUtils.WordSeparator + Whole(minutes, "COMMON_TIME_MINUTE_MEDIUM"),
        };

    /// <summary>For the log.</summary>
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"Notification:\nId: {Id}\nName: {Name}\nLocation: {Location}\nParam: {Param}\nAlertTime: {AlertTime}\nType: {Type}\n")
        + string.Create(CultureInfo.InvariantCulture, $"Event: {EventKey}\nObject: {ObjectKey?.Type}:{ObjectKey?.Id}\nRaDecScale: {RaDec}x{Scale}");

    private static string Whole(int value, string unit) =>
        FormatUtils.WithUnit(value.ToString(CultureInfo.InvariantCulture), Localization.Localize(unit, "common"));

    /// <summary>At the very moment in which the clocks change, people read the new hour.</summary>
    private AstroDate Told(double alertTime) => new(Param.Jd - (alertTime / MinutesPerDay) + AstroDate.Millisecond, Zone);
}
