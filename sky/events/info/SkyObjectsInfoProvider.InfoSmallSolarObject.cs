/*
 * Answers for asteroids, dwarf planets and comets, whose place or size may be poorly known. The
 * arms of ComputedValue depend on their order: a missing magnitude or size gives a dash first,
 * then a body whose place is well known on that date goes to the base class with its key. Only the
 * remaining bodies reach the arms that round angles and distances, refuse rising and setting times
 * and say that the place is uncertain. The three sealed classes just pass their record's radius,
 * albedo and word to the shared base.
 */
namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>An asteroid, a dwarf planet or a comet.</summary>
    private abstract class InfoSmallSolarObject(Data.SkyObject record, double? radius, double? albedo, string word) : InfoSolarObject(record)
    {
        /// <summary>
        /// An albedo that was not recorded counts as 0.
        /// </summary>
        protected override double Albedo => albedo ?? 0;
        public override string GetFiguresKind() => "sso";
        /// <summary>
        /// The word becomes part of the keys: "COMET" asks for OBJECT_COMET_PLURAL and
        /// OBJECT_COMET.
        /// </summary>
        protected override List<string> LocalizeTypes(bool useDefault) => TypeWords(useDefault, $"OBJECT_{word}_PLURAL", $"OBJECT_{word}");

        /// <summary>Of a place that may be another one no seconds and no hundredths are told, and that it may.</summary>
        /// <remarks>Where no size has been measured, the live body has a usual one.</remarks>
        protected override string? ComputedValue(string key, AstroDate date, SolarObject body, SkyObject sun, INavigator navigator) => key switch
        {
            "ABSOLUTE_MAGNITUDE" when AbsoluteMagnitude == null => Unknown,
            "RADIUS" or "RADIUS_IMP" or "APPARENT_DIAMETER" when (radius ?? 0) == 0 => Unknown,
            _ when body.PlaceKnown(date.Jd) == Known.Well => base.ComputedValue(key, date, body, sun, navigator),
            "PLACE" => Localization.Localize("PLACE_TAG_VALUE_UNCERTAIN", TagNames),
            "RISE" or "SET" => Unknown,
            "RA" => FormatUtils.HourToStringShort(body.GetRa(date.Jd, navigator, true)),
            "DEC" => WholeDegrees(body.GetDec(date.Jd, navigator, true)),
            "ALT" => WholeDegrees(body.GetAltitude(date.Jd, navigator)),
            "AZM" => WholeDegrees(body.GetAzimuth(date.Jd, navigator)),
            "ELONGATION" => WholeDegrees(double.RadiansToDegrees(body.Elongation(date.Jd, navigator))),
            "PHASE_ANGLE" => WholeDegrees(double.RadiansToDegrees(Math.Abs(body.PhaseAngle(sun, date.Jd, navigator)))),
            "DISTANCE_FROM_SUN" or "DISTANCE_FROM_SUN_IMP" => RoughDistance(WayFromSun(body, date.Jd, sun, navigator)),
            "DISTANCE_FROM_EARTH" or "DISTANCE_FROM_EARTH_IMP" => RoughDistance(WayFromEarth(body, date.Jd, navigator)),
            _ => base.ComputedValue(key, date, body, sun, navigator),
        };

        /// <summary>
        /// The vector has to be in the same unit as AstroConstants.AU, since only its length
        /// divided by that constant is formatted.
        /// </summary>
        private static string RoughDistance(Vector3D way) => FormatUtils.FormatRoughDistanceAU(way.Length / AstroConstants.AU);

        /// <summary>
        /// Adding 0.0 turns a negative zero into a plain one: -0.3 rounds to -0, which would
        /// otherwise be written as "-0°".
        /// </summary>
        private static string WholeDegrees(double angle) => string.Create(FormatUtils.Numbers, $"{Math.Round(angle) + 0.0:0}°");
    }

    /// <summary>
    /// Radius and albedo may be null; the base class then shows a dash for the sizes.
    /// </summary>
    private sealed class InfoAsteroid(Data.Asteroid asteroid) : InfoSmallSolarObject(asteroid, asteroid.Radius, asteroid.Albedo, "ASTEROID")
    {
        protected override string TypeIdentifier => "Asteroids";
    }

    private sealed class InfoDwarf(Data.Dwarf dwarf) : InfoSmallSolarObject(dwarf, dwarf.Radius, dwarf.Albedo, "DWARF")
    {
        protected override string TypeIdentifier => "Dwarfs";
    }

    private sealed class InfoComet(Data.Comet comet) : InfoSmallSolarObject(comet, comet.Radius, comet.Albedo, "COMET")
    {
        protected override string TypeIdentifier => "Comets";
    }
}
