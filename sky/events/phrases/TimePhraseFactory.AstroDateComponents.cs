using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public static partial class TimePhraseFactory
{
    /// <summary>Dates as one names them at a given moment: without the year while that lasts.</summary>
    public sealed class AstroDateComponents(SkyParams now)
    {
        private readonly SkyParams _now = now;

        /// <summary>"Today", "Tomorrow", or the date.</summary>
        public string TodayTomorrowYearConsideredDate(AstroDate astroDate, DateTimeFormatterStyle style)
        {
            var today = new AstroDate(_now.Jd, Zone(_now)).Date;
            var day = astroDate.Date;
            if (IsSame(day.Jd, today.Jd))
                return Localization.Localize("COMMON_TODAY", "common");
            return IsSame(day.Jd, TimeUtils.StartOfNextDay(today.Jd, today.TimeZone))
                ? Localization.Localize("COMMON_TOMORROW", "common")
                : YearConsideredDate(astroDate, style);
        }

        public string YearConsideredDate(AstroDate astroDate, DateTimeFormatterStyle style) =>
            astroDate.Year == new AstroDate(_now.Jd, Zone(_now)).Year
                ? AstroDateFormatter.FormatMonthDay(astroDate, style)
                : AstroDateFormatter.FormatDate(astroDate, style);

        public string Time(AstroDate astroDate, DateTimeFormatterStyle style) => AstroDateFormatter.FormatTime(astroDate, style);
    }
}
