using Ostrel.Sky.SkyCalculator;
using static Ostrel.Sky.BodyId;

namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>The Sun, a planet or a moon.</summary>
    private sealed class InfoPlanet(Data.Planet planet) : InfoSolarObject(planet)
    {
        private const string Ninth = "Ninth";

        private string? comment;
        private bool _hasComment;

        // Pluto circles the middle that it shares with Charon.
        public override bool IsMoon { get; } = planet.ParentId is { } parent && parent != Sun && planet.Id != Pluto;
        public override bool AtlasAvailability => id is Venus or Mars or Moon;
        protected override double Albedo => planet.Albedo;
        protected override string TypeIdentifier => "Planets";

        public override string? Comment
        {
            get
            {
                if (!_hasComment)
                    (comment, _hasComment) = (id != Pluto && Localize("syn_", Names) is { Length: > 0 } text ? text : null, true);
                return comment;
            }
        }

        public override string GetFiguresKind() => id == Sun ? "sun" : id == Moon ? "moon" : MainTag == Ninth ? "ninth" : IsMoon ? "planet_moons" : "planet";

        protected override string? ComputedValue(string key, AstroDate date, SolarObject body, SkyObject sun, INavigator navigator)
        {
            var jd = date.jd;
            switch (key)
            {
                // Nobody sees the ground under his feet as a planet: it has no place, size or light in the sky.
                case not ("TIME" or "DISTANCE_FROM_SUN" or "DISTANCE_FROM_SUN_IMP" or "ALBEDO" or "RADIUS" or "RADIUS_IMP" or "PERIOD") when id == Earth:
                    return null;
                case "APPARENT_DIAMETER_WITH_RINGS" when name == "Saturn":
                    return FormatUtils.DegreeToString(double.RadiansToDegrees(((PlanetSolarObject)body).AngularSizeWithRing(jd, navigator)), false);
                case "SATELLITES":
                    return Unknown;
                // The Moon's phase is told for the Earth's centre, as in almanacs.
                case "ILLUMINATION":
                    var lit = id == Moon ? SolarObject.IlluminatedFraction(body.UnsignedPhaseAngle(sun, jd, navigator)) : body.Illumination(sun, jd, navigator);
                    return FormatUtils.FormatPercent(lit);
                case "PHASE_ANGLE" when id == Moon:
                    return FormatAngle(double.RadiansToDegrees(body.UnsignedPhaseAngle(sun, jd, navigator)));
                case "PHASE_NAME" when id == Moon:
                    // As the calendar does: that of the day.
                    return DataFormatter.MoonPhaseName(MoonObjectCalculator.Phase(TimeUtils.StartOfDay(jd, date.timeZone),
                        TimeUtils.StartOfNextDay(jd, date.timeZone)));
                case "MOON_AGE" when id == Moon:
                    return FormatUtils.FormatDays(MoonObjectCalculator.Age(jd), "0.00");
                default:
                    return base.ComputedValue(key, date, body, sun, navigator);
            }
        }

        protected override List<string> LocalizeTypes(bool useDefault) => id switch
        {
            Sun => TypeWords(useDefault, "OBJECT_STAR_PLURAL", "OBJECT_STAR"),
            > Sun and <= Neptune => TypeWords(useDefault, "OBJECT_PLANET_PLURAL", "OBJECT_PLANET"),
            Pluto => TypeWords(useDefault, "OBJECT_DWARF_PLURAL", "OBJECT_DWARF"),
            _ when IsMoon => TypeWords(useDefault, "OBJECT_MOON_PLURAL", "OBJECT_MOON"),
            _ => [],
        };

        protected override void AddAlternativeNames(List<string> names) => AddStringToArray(Comment, names);
    }
}
