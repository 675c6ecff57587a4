using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

public static partial class TimePhraseFactory
{
    /// <summary>What all phrases about an event are made of.</summary>
    /// <param name="startDate">Julian date.</param>
    /// <param name="endDate">Julian date.</param>
    /// <param name="now">The moment that is shown, with the place and zone of the phrase.</param>
    /// <param name="dayOnly">No times.</param>
    /// <param name="compact">Months as numbers.</param>
    public sealed class EventMessageUtils(double startDate, double endDate, SkyParams now, bool dayOnly, bool compact)
    {
        /// <summary>In days. What is shorter is a moment.</summary>
        public const double CulminationTimeGap = 0.01;

        private readonly SkyParams _from = new(startDate, now);
        private readonly SkyParams _to = new(endDate, now);
        private readonly bool _dayOnly = dayOnly;
        private readonly DateTimeFormatterStyle _dateStyle = compact ? DateTimeFormatterStyle.Short : DateTimeFormatterStyle.Medium;
        private readonly AstroDateComponents _dateComponents = new(now);

        public EventMessageUtils(DoubleRange range, SkyParams now, bool dayOnly) : this(range.Low, range.High, now, dayOnly, compact: false) { }
        public EventMessageUtils(CalendarEvent e, SkyParams now, bool dayOnly, bool compact) : this(e.StartDate, e.EndDate, now, dayOnly, compact) { }

        public AstroDate DatetimeFrom => new(_from.Jd, Zone(_from));
        public AstroDate DatetimeTo => new(_to.Jd, Zone(_to));

        /// <summary>Start, end, and the midnights at which their days begin.</summary>
        public (SkyParams From, SkyParams To, SkyParams FromDay, SkyParams ToDay) Params =>
            (_from, _to, new(DatetimeFrom.Date.Jd, _from), new(DatetimeTo.Date.Jd, _to));

        public (string DateFrom, string DateTo, string TimeFrom, string TimeTo) Texts =>
            (_dateComponents.YearConsideredDate(DatetimeFrom, _dateStyle), _dateComponents.YearConsideredDate(DatetimeTo, _dateStyle),
            _dateComponents.Time(DatetimeFrom, DateTimeFormatterStyle.Short), _dateComponents.Time(DatetimeTo, DateTimeFormatterStyle.Short));

        public EventMessageCase Case
        {
            get
            {
                var (from, to) = (DatetimeFrom, DatetimeTo);
                if (_dayOnly)
                    return (from.Year, from.Month, from.Day) == (to.Year, to.Month, to.Day)
                        ? EventMessageCase.DayOnlyOneDay
                        : EventMessageCase.DayOnlySeveralDays;
                if (IsSame(from.Jd, from.Date.Jd) && IsSame(to.Jd, to.Date.Jd))
                    return EventMessageCase.DayOnlyOneDay;
                return _to.Jd - _from.Jd < CulminationTimeGap ? EventMessageCase.Culmination : EventMessageCase.Default;
            }
        }

        /// <summary>The end is on the day of the start.</summary>
        internal bool IsWithinDay => _from.EqualsJdDay(_to.Jd);
    }
}
