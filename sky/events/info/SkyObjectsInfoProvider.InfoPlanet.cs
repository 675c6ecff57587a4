/*
 * Answers for the Sun, the planets and their moons. ComputedValue handles the keys in which single
 * bodies differ, such as the Earth, the Moon and Saturn, and passes the rest to the base class.
 * Kinds and type words are chosen by comparing ids from BodyId, so the numeric order of those ids
 * matters here.
 */
using Ostrel.Sky.SkyCalculator;
using static Ostrel.Sky.BodyId;

namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>The Sun, a planet or a moon.</summary>
    private sealed class InfoPlanet(Data.Planet planet) : InfoSolarObject(planet)
    {
        private const string Ninth = "Ninth";

        private string? _comment;
        private bool _hasComment;

        // Pluto circles the middle that it shares with Charon.
        public override bool IsMoon { get; } = planet.ParentId is { } parent && parent != Sun && planet.Id != Pluto;
        public override bool AtlasAvailability => Id is Venus or Mars or Moon;
        protected override double Albedo => planet.Albedo;
        protected override string TypeIdentifier => "Planets";

        public override string? Comment
        {
            get
            {
                // Pluto is left without a comment even when a synonym exists, and so without that
                // alternative name. The flag lets a null result be remembered.
                if (!_hasComment)
                    (_comment, _hasComment) = (Id != Pluto && Localize("syn_", Names) is { Length: > 0 } text ? text : null, true);
                return _comment;
            }
        }

        /// <summary>
        /// The first match wins, so the Moon has to be tested before IsMoon to get a kind of its
        /// own and not that of the other moons.
        /// </summary>
        public override string GetFiguresKind() => Id == Sun ? "sun" : Id == Moon ? "moon" : MainTag == Ninth ? "ninth" : IsMoon ? "planet_moons" : "planet";

        protected override string? ComputedValue(string key, AstroDate date, SolarObject body, SkyObject sun, INavigator navigator)
        {
            // The case for the Earth below has to stay first: it stops keys such as ILLUMINATION
            // before their own cases can answer. The keys it lets through, such as RADIUS, fall to
            // the base class.
            var jd = date.Jd;
            switch (key)
            {
                // Nobody sees the ground under his feet as a planet: it has no place, size or light in the sky.
                case not ("TIME" or "DISTANCE_FROM_SUN" or "DISTANCE_FROM_SUN_IMP" or "ALBEDO" or "RADIUS" or "RADIUS_IMP" or "PERIOD") when Id == Earth:
                    return null;
                // For other bodies the guard fails and the key goes on to the default case, as do
                // the Moon's keys further down when another body is asked for.
                case "APPARENT_DIAMETER_WITH_RINGS" when Name == "Saturn":
                    return FormatUtils.DegreeToString(double.RadiansToDegrees(((PlanetSolarObject)body).AngularSizeWithRing(jd, navigator)), false);
                case "SATELLITES":
                    // Given for every body but the Earth, which has already left with null.
                    return Unknown;
                // The Moon's phase is told for the Earth's centre, as in almanacs.
                case "ILLUMINATION":
                    var lit = Id == Moon ? SolarObject.IlluminatedFraction(body.UnsignedPhaseAngle(sun, jd, navigator)) : body.Illumination(sun, jd, navigator);
                    return FormatUtils.FormatPercent(lit);
                case "PHASE_ANGLE" when Id == Moon:
                    // Only the Moon's angle is taken here without a sign; other bodies get theirs
                    // from the base class.
                    return FormatAngle(double.RadiansToDegrees(body.UnsignedPhaseAngle(sun, jd, navigator)));
                case "PHASE_NAME" when Id == Moon:
                    // As the calendar does: that of the day.
                    return DataFormatter.MoonPhaseName(MoonObjectCalculator.Phase(TimeUtils.StartOfDay(jd, date.TimeZone),
                        TimeUtils.StartOfNextDay(jd, date.TimeZone)));
                case "MOON_AGE" when Id == Moon:
                    return FormatUtils.FormatDays(MoonObjectCalculator.Age(jd), "0.00");
                default:
                    return base.ComputedValue(key, date, body, sun, navigator);
            }
        }

        /// <summary>
        /// Ids above Sun and up to Neptune count as planets before IsMoon is looked at, so a moon
        /// needs an id outside that range to get the right words. A body that fits no arm gets an
        /// empty list, not null.
        /// </summary>
        protected override List<string> LocalizeTypes(bool useDefault) => Id switch
        {
            Sun => TypeWords(useDefault, "OBJECT_STAR_PLURAL", "OBJECT_STAR"),
            > Sun and <= Neptune => TypeWords(useDefault, "OBJECT_PLANET_PLURAL", "OBJECT_PLANET"),
            Pluto => TypeWords(useDefault, "OBJECT_DWARF_PLURAL", "OBJECT_DWARF"),
            _ when IsMoon => TypeWords(useDefault, "OBJECT_MOON_PLURAL", "OBJECT_MOON"),
            _ => [],
        };

        /// <summary>
        /// A null comment, as Pluto has, is ignored by AddStringToArray.
        /// </summary>
        protected override void AddAlternativeNames(List<string> names) => AddStringToArray(Comment, names);
    }
}
