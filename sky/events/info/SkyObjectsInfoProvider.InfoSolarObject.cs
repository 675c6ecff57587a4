namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>A body of the solar system: its figures are written down, or computed from the live body.</summary>
    private abstract class InfoSolarObject(Data.SkyObject record) : InfoSkyObject(record)
    {
        // Below it, in astronomical units, a distance is told in kilometres or miles.
        private const double NearAu = 0.01;

        // Radians. Below the second one tenths of a second would all be zeros.
        private const double SmallestDisc = 1e-7, SmallDisc = 2.5e-7;
        private const double LongestPeriodDays = 100_000 * 365.25;

        public override SkyObjectType Type { get; } = record.Type;
        public override string? Title => KnownTitle ??= LocalizeTitle(false) is { Length: > 0 } text ? text : Name;
        public virtual bool IsMoon => false;
        protected virtual double Albedo => 0;
        protected abstract string TypeIdentifier { get; }

        public override string? GetInfographicsKind() => TextTags is [var first, ..] ? first : "";
        public override string[] GetFactsIdentifiers() => [.. TextTags, TypeIdentifier];

        public override string? GetValueForKey(string key, AstroDate date, SkyObject thisSkyObject, SkyObject sun, INavigator navigator) =>
            FixedValue(key) ?? ComputedValue(key, date, (SolarObject)thisSkyObject, sun, navigator);

        protected string? FixedValue(string key) => Localize(key + "_TAG_VALUE_", Figures) is { Length: > 0 } text ? text : null;

        /// <summary>Angles of the live body, signed.</summary>
        protected static string FormatAngle(double degrees) => FormatUtils.DegreeToString(degrees, true);

        protected virtual string? ComputedValue(string key, AstroDate date, SolarObject body, SkyObject sun, INavigator navigator)
        {
            var jd = date.Jd;
            switch (key)
            {
                case "TIME":
                    return FormatMoment(date);
                case "RA":
                    return FormatUtils.HourToString(body.GetRa(jd, navigator, true));
                case "DEC":
                    return FormatAngle(body.GetDec(jd, navigator, true));
                case "AZM":
                    return FormatAngle(body.GetAzimuth(jd, navigator));
                case "ALT":
                    return FormatAngle(body.GetAltitude(jd, navigator));
                case "RISE":
                    return FormatRiseSet(SkyObjectCalculator.GetTodayRiseTime(body, jd, navigator, date.TimeZone), date);
                case "SET":
                    return FormatRiseSet(SkyObjectCalculator.GetTodaySetTime(body, jd, navigator, date.TimeZone), date);
                case "DISTANCE_FROM_SUN" or "DISTANCE_FROM_SUN_IMP":
                    return Name == "Sun" ? Unknown : FormatDistance(key, WayFromSun(body, jd, sun, navigator));
                case "DISTANCE_FROM_EARTH" or "DISTANCE_FROM_EARTH_IMP":
                    return FormatDistance(key, WayFromEarth(body, jd, navigator));
                case "PHASE_ANGLE":
                    return FormatAngle(double.RadiansToDegrees(Math.Abs(body.PhaseAngle(sun, jd, navigator))));
                case "ELONGATION":
                    return FormatAngle(double.RadiansToDegrees(body.Elongation(jd, navigator)));
                case "VISUAL_MAGNITUDE":
                    // In the shadow of its planet a moon goes out.
                    return body.GetMagnitude(sun, jd, navigator) - (2.5 * Math.Log10(body.SunlightPastPlanet(jd, navigator))) is var magnitude
                        && double.IsInfinity(magnitude) ? Unknown : FormatUtils.FormatMagnitude(magnitude);
                case "APPARENT_DIAMETER":
                    return body.AngularSize(jd, navigator) switch
                    {
                        < SmallestDisc => Unknown,
                        < SmallDisc and var size => FormatUtils.DegreeToStringShort(double.RadiansToDegrees(size), false, false),
                        var size => FormatUtils.DegreeToString(double.RadiansToDegrees(size), false),
                    };
                case "ALBEDO":
                    return Albedo != 0 ? FormatUtils.FormatValue(Albedo) : Unknown;
                case "RADIUS":
                    return body.Radius != 0 ? FormatUtils.FormatKM(body.MeanRadius * AstroConstants.EarthRadiusKM) : Unknown;
                case "RADIUS_IMP":
                    return body.Radius != 0 ? FormatUtils.FormatMI(body.MeanRadius * AstroConstants.EarthRadiusKM) : Unknown;
                case "PERIOD":
                    return body.Period(jd) is <= LongestPeriodDays and var period ? FormatUtils.FormatYears(period / 365.25) : Unknown;
                case "ABSOLUTE_MAGNITUDE":
                    return AbsoluteMagnitude is { } absolute ? FormatUtils.FormatMagnitude(absolute) : null;
                default:
                    return null;
            }
        }

        protected double? AbsoluteMagnitude { get; } = record.AbsoluteMagnitude;

        protected static Vector3D WayFromSun(SolarObject body, double jd, SkyObject sun, INavigator navigator) =>
            body.GetPosition(jd, navigator.Center(jd)) - sun.GetPosition(jd, navigator);

        /// <summary>From its centre, as almanacs give it: the Moon is up to 6,400 km nearer to those who have it overhead.</summary>
        protected static Vector3D WayFromEarth(SolarObject body, double jd, INavigator navigator) => body.GetPosition(jd, navigator.Center(jd));

        private static string FormatRiseSet(double jd, AstroDate date) =>
            jd > 0 ? AstroDateFormatter.FormatTime(new AstroDate(jd, date.TimeZone), DateTimeFormatterStyle.Short) : Unknown;

        private static string FormatDistance(string key, Vector3D way)
        {
            var au = way.Length / AstroConstants.AU;
            return au >= NearAu ? FormatUtils.FormatDistanceAU(au)
                : key.Contains("_IMP", StringComparison.Ordinal) ? FormatUtils.FormatMI(au * AstroConstants.KmPerAu)
                : FormatUtils.FormatKM(au * AstroConstants.KmPerAu);
        }
    }
}
