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
            "METEOR_PEAK" => AstroDateFormatter.FormatDayMonthFromStartOfYear(date, shower.PeakDay),
            "METEOR_SPEED" or "METEOR_SPEED_IMP" => FormatUtils.FormatSpeed(shower.Speed, key != "METEOR_SPEED"),
            "METEOR_RATING" => Localization.Localize($"METEOR_RATING_{shower.Rating}", Terms),
            "METEOR_ZHR" => shower.Zhr > 0 ? shower.Zhr.ToString(CultureInfo.InvariantCulture) : Localization.Localize("METEOR_ZHR_VARIABLE", Terms),
            _ => base.GetValueForKey(key, date, thisSkyObject, sun, navigator),
        };

        protected override List<string> LocalizeTypes(bool useDefault) => TypeWords(useDefault, "OBJECT_METEORSHOWER_PLURAL", "OBJECT_METEORSHOWER");

        protected override void AddAlternativeNames(List<string> names)
        {
            if (Title is { } text && Utils.LocalizeGreek(text) is var spoken && spoken != text)
                AddStringToArray(spoken, names);
        }
    }
}
