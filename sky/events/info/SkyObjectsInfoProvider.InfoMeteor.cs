/*
 * Answers for meteor showers, above all when they begin, peak and end. The dates come first from
 * the calendar's events: Season finds the shower's current or next run and Peak looks for the
 * maximum inside it. Where the calendar has nothing, the begin and end fall back to the day
 * numbers in the record, and the peak to UsualPeak, which corrects the recorded day by the Sun's
 * position.
 */
using System.Globalization;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>A meteor shower.</summary>
    private sealed class InfoMeteor(Data.MeteorShower shower, SkyObjectsDataProvider objects) : InfoStaticObject(shower)
    {
        public override SkyObjectType Type => SkyObjectType.MeteorShower;
        public override string GetFiguresKind() => "meteor";
        public override string[] GetFactsIdentifiers() => [.. Tags, "Meteors"];

        /// <summary>
        /// Begin, end and peak each ask the calendar on their own, but for the same date, so all
        /// three speak of the same season. A ZHR that is not above zero is told as variable.
        /// </summary>
        public override string? GetValueForKey(string key, AstroDate date, SkyObject thisSkyObject, SkyObject sun, INavigator navigator) => key switch
        {
            "CONSTELLATION" => FormatConstellation(shower.ConstellationId, objects),
            "METEOR_BEGIN" => Day(Season(date.Jd)?.StartDate ?? DateOf(shower.StartDay, date).Jd, date),
            "METEOR_END" => Day(Season(date.Jd)?.EndDate ?? DateOf(shower.FinishDay, date).Jd, date),
            "METEOR_PEAK" => Day(Peak(date.Jd) ?? UsualPeak(date, sun, navigator), date),
            "METEOR_SPEED" or "METEOR_SPEED_IMP" => FormatUtils.FormatSpeed(shower.Speed, key != "METEOR_SPEED"),
            "METEOR_RATING" => Localization.Localize($"METEOR_RATING_{shower.Rating}", Terms),
            "METEOR_ZHR" => shower.Zhr > 0 ? shower.Zhr.ToString(CultureInfo.InvariantCulture) : Localization.Localize("METEOR_ZHR_VARIABLE", Terms),
            _ => base.GetValueForKey(key, date, thisSkyObject, sun, navigator),
        };

        private static string Day(double jd, AstroDate date) => new NoctovaPro.TimePhraseFactory.AstroDateComponents(
            new(TimeUtils.GetNowJD(), null, date.TimeZone)).YearConsideredDate(new AstroDate(jd, date.TimeZone), DateTimeFormatterStyle.Medium);

        private static AstroDate DateOf(int day, AstroDate date) => Meteor.DateOf(date.Year, day, date.TimeZone);

        /// <summary>The one under way or the next one, as the calendar dates it here; null beyond its years.</summary>
        private CalendarEvent? Season(double jd)
        {
            // Long enough for a leap year, so that the window reaches a full year back and ahead.
            const double Year = 366;
            var seasons = Events(jd - Year, jd + Year, CalendarEventType.MeteorShower);
            // The first season that has not ended by the date is taken; if all have ended, the
            // last one found is used, and null is left only for an empty list.
            return seasons.Find(its => its.EndDate >= jd) ?? seasons.LastOrDefault();
        }

        /// <summary>
        /// Searching only between the start and end of the season keeps the peak from being taken
        /// from another year.
        /// </summary>
        private double? Peak(double jd) =>
            Season(jd) is { } season ? Events(season.StartDate, season.EndDate, CalendarEventType.MeteorShowerPeak).FirstOrDefault()?.StartDate : null;

        /// <summary>
        /// The request takes a start and a length, not an end. Without a calendar provider the list
        /// is empty, which sends the callers to their fallbacks.
        /// </summary>
        private List<CalendarEvent> Events(double from, double to, CalendarEventType kind) => ServiceInitializer.Instance<ICalendarDataProvider>()?
            .GetEvents(new(SkyObjectType.MeteorShower, shower.Id), from, to - from, startDuringPeriod: true).FindAll(its => its.Type == kind) ?? [];

        /// <summary>The Earth comes to the dust at the same place of its way each year, and by the calendar a day earlier or later.</summary>
        private double UsualPeak(AstroDate date, SkyObject sun, INavigator navigator)
        {
            // The mean time in which the Sun moves one degree along its yearly path, about 1.0146
            // days.
            const double DaysPerDegree = 365.2422 / 360;
            var usual = DateOf(shower.PeakDay, date).Jd;
            // A longitude of 0 leaves nothing to correct by, so the recorded day stands.
            if (shower.SolarLongitude == 0)
                return usual;
            var sight = sun.GetPosition(usual, navigator) - navigator.Position(usual);
            var longitude = double.RadiansToDegrees(Math.Atan2(-sight.Z, -sight.X));
            // The remainder lies between -180 and 180, so the nearest passage is taken even across
            // the zero point: with a wanted longitude of 1 and a computed one of 359, the
            // difference of -358 becomes 2, and the day moves about 2.03 days later and not almost
            // a year earlier.
            return CalendarDataProvider.EveningOf(usual + (Math.IEEERemainder(shower.SolarLongitude - longitude, 360) * DaysPerDegree), date.TimeZone, shower);
        }

        protected override List<string> LocalizeTypes(bool useDefault) => TypeWords(useDefault, "OBJECT_METEORSHOWER_PLURAL", "OBJECT_METEORSHOWER");

        protected override void AddAlternativeNames(List<string> names)
        {
            // The spoken form is added only where LocalizeGreek changed something; otherwise it
            // would repeat the title.
            if (Title is { } text && Utils.LocalizeGreek(text) is var spoken && spoken != text)
                AddStringToArray(spoken, names);
        }
    }
}
