using System.Globalization;

namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>A meteor shower.</summary>
    private sealed class InfoMeteor(Data.MeteorShower shower, SkyObjectsDataProvider objects) : InfoStaticObject(shower)
    {
        public override SkyObjectType type => SkyObjectType.MeteorShower;
        public override string GetFiguresKind() => "meteor";
        public override string[] GetFactsIdentifiers() => [.. Tags, "Meteors"];

        public override string? GetValueForKey(string key, AstroDate date, SkyObject thisSkyObject, SkyObject sun, INavigator navigator) => key switch
        {
            "CONSTELLATION" => FormatConstellation(shower.ConstellationId, objects),
            "METEOR_BEGIN" => AstroDateFormatter.FormatDayMonthFromStartOfYear(date, shower.StartDay),
            "METEOR_END" => AstroDateFormatter.FormatDayMonthFromStartOfYear(date, shower.FinishDay),
            "METEOR_PEAK" => AstroDateFormatter.FormatDayMonthFromStartOfYear(date, PeakDay(date, sun, navigator)),
            "METEOR_SPEED" or "METEOR_SPEED_IMP" => FormatUtils.FormatSpeed(shower.Speed, key != "METEOR_SPEED"),
            "METEOR_RATING" => Localization.Localize($"METEOR_RATING_{shower.Rating}", Terms),
            "METEOR_ZHR" => shower.Zhr > 0 ? shower.Zhr.ToString(CultureInfo.InvariantCulture) : Localization.Localize("METEOR_ZHR_VARIABLE", Terms),
            _ => base.GetValueForKey(key, date, thisSkyObject, sun, navigator),
        };

        /// <summary>The Earth comes to the dust at the same place of its way each year, and by the calendar a day earlier or later.</summary>
        private int PeakDay(AstroDate date, SkyObject sun, INavigator navigator)
        {
            const double DaysPerDegree = 365.2422 / 360;
            if (shower.SolarLongitude == 0)
                return shower.PeakDay;
            var newYear = new AstroDate(date.year, 1, 1, date.timeZone);
            var usual = newYear.AddDays(shower.PeakDay).jd;
            var sight = sun.GetPosition(usual, navigator) - navigator.Position(usual);
            var longitude = double.RadiansToDegrees(Math.Atan2(-sight.z, -sight.x));
            var peak = usual + (Math.IEEERemainder(shower.SolarLongitude - longitude, 360) * DaysPerDegree);
            return (int)Math.Round(TimeUtils.StartOfDay(peak, date.timeZone) - newYear.jd);
        }

        protected override List<string> LocalizeTypes(bool useDefault) => TypeWords(useDefault, "OBJECT_METEORSHOWER_PLURAL", "OBJECT_METEORSHOWER");

        protected override void AddAlternativeNames(List<string> names)
        {
            if (Title is { } text && Utils.LocalizeGreek(text) is var spoken && spoken != text)
                AddStringToArray(spoken, names);
        }
    }
}
