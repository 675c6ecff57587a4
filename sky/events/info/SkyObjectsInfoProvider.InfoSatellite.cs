/*
 * Answers for artificial satellites, and holds OrbitValue, which satellite groups use as well.
 * InfoSatellite.GetValueForKey works in stages: values that change with time are computed from the
 * live body, then come the numbers from the record, then what is written down for the key, and
 * last the launch year and the type of craft. OrbitValue reads place, height and period from the
 * live body's orbit and gives null where there is none. Names, comment and launch year are worked
 * out when first asked for.
 */
using System.Globalization;
using Ostrel.Astronomy;

namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>Where a satellite flies: over which place, how high, and how long once round.</summary>
    private static string? OrbitValue(string key, double jd, SolarObject body)
    {
        // Null means either that the key is not one of these or that the body has no satellite
        // orbit at that time. The key is tested first, so other keys cost no orbit lookup.
        if (key is not ("LAT" or "LON" or "ELEV" or "ELEV_IMP" or "PERIOD") || body.OrbitByJd(jd) is not { BodyMath: SatelliteBodyMath way } orbit)
            return null;
        // The period needs only the orbit, so it is answered before the place is computed.
        if (key == "PERIOD")
            return FormatUtils.FormatPeriod(orbit.Orbit.OrbitPeriod(jd));
        var place = way.GetCoordGeo(jd);
        // The last arm stands for ELEV_IMP alone, since the test at the top lets no other key come
        // this far. It too hands over kilometres.
        return key switch
        {
            "LAT" => FormatUtils.FormatLonLat(place.LatitudeDegrees, Letter("N"), Letter("S"), 3),
            "LON" => FormatUtils.FormatLonLat(place.LongitudeDegrees, Letter("E"), Letter("W"), 3),
            "ELEV" => FormatUtils.FormatKM(place.AltitudeKm),
            _ => FormatUtils.FormatMI(place.AltitudeKm),
        };

        static string Letter(string side) => FormatUtils.Localize16WindCompassRose(side);
    }

    /// <summary>An artificial satellite.</summary>
    private sealed class InfoSatellite(Data.Satellite satellite) : InfoSolarObject(satellite)
    {
        /// <summary>
        /// A number that is missing or cannot be read becomes 0, and Norad then gives "0". Going
        /// through an integer also drops leading zeros: "00005" becomes "5".
        /// </summary>
        private readonly int _noradId = int.TryParse(satellite.NoradId, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;
        private string? _comment, _fullName, _launchDate;
        private bool _hasLaunchDate;

        /// <summary>
        /// The short name serves as the title; the long one is found in FullName and among the
        /// alternative names.
        /// </summary>
        public override string? Title => ShortTitle;
        public override string? ShortTitle => KnownShortTitle ??= Localize("shortname_", Names) is { Length: > 0 } text ? text : Name;
        public string? FullName => _fullName ??= LocalizeTitle(false) is { Length: > 0 } text ? text : Name;
        public override string Comment => _comment ??= $"{Localization.Localize("NORAD_ID_TAG_NAME", TagNames)} {Norad}";
        public override string GalleryTag => "sat" + MainTag;
        protected override string TypeIdentifier => "Satellites";

        private string? LaunchDate
        {
            get
            {
                // A missing year is remembered as well, so a faulty or absent line is parsed and
                // logged only once for each object.
                if (!_hasLaunchDate)
                    (_launchDate, _hasLaunchDate) = (ParseLaunchDate(satellite.Tle?.Line1), true);
                return _launchDate;
            }
        }

        private string Norad => _noradId.ToString(CultureInfo.InvariantCulture);

        public override string GetFiguresKind() => "satellite";

        // Unlike those of the other bodies, what is written down gives way to what is computed: it changes from minute to minute.
        public override string? GetValueForKey(string key, AstroDate date, SkyObject thisSkyObject, SkyObject sun, INavigator navigator)
        {
            // A key matched here returns at once, even with null; neither the written values nor
            // the later steps are asked.
            switch (key)
            {
                case "TIME" or "RA" or "DEC" or "AZM" or "ALT" or "VISUAL_MAGNITUDE":
                    return ComputedValue(key, date, (SolarObject)thisSkyObject, sun, navigator);
                case "NORAD_ID":
                    return Norad;
                case "COSPAR_ID":
                    return string.IsNullOrEmpty(satellite.CosparId) ? Unknown : satellite.CosparId;
                case "LAT" or "LON" or "ELEV" or "ELEV_IMP" or "PERIOD":
                    return OrbitValue(key, date.Jd, (SolarObject)thisSkyObject);
            }
            // A written launch date therefore goes before the one from the orbit elements, which
            // holds only the year.
            if (FixedValue(key) is { } written)
                return written;
            if (key == "MISSION_LAUNCH_DATE")
                return LaunchDate;
            // The live body is cast to Satellite only for this key. A text equal to its own tag
            // counts as missing, and null is returned, as it is for any key that has not been
            // answered by now.
            var type = key == "MISSION_SATELLITE_TYPE" ? $"{key}_TAG_VALUE_{((Satellite)thisSkyObject).Craft}" : null;
            return type != null && Localization.Localize(type, Figures) is var text && text != type ? text : null;
        }

        protected override List<string> PrepareTags() => MakeTags(satellite.L10nTag, Id.ToString(CultureInfo.InvariantCulture));
        /// <summary>
        /// The number follows its label without a space, as designations do for deep-sky objects.
        /// </summary>
        protected override List<string> PrepareSpecialNames() => ["COSPAR ID" + satellite.CosparId, "NORAD ID" + Norad];

        protected override List<string> LocalizeTypes(bool useDefault) =>
            TypeWords(useDefault, "OBJECT_SATELLITE_PLURAL", "OBJECT_SATELLITE", "OBJECT_SATELLITE_ALT_PLURAL", "OBJECT_SATELLITE_ALT");

        protected override void AddAlternativeNames(List<string> names)
        {
            // Title and FullName may be the same or one may begin with the other; AddStringToArray
            // keeps only the longer.
            foreach (var text in (ReadOnlySpan<string?>)[Comment, Title, FullName, satellite.CosparId, Norad])
                AddStringToArray(text, names);
        }

        /// <summary>The year in the international designator.</summary>
        private static string? ParseLaunchDate(string? line)
        {
            // The two digits stand at indexes 9 and 10, hence the length above 10, a test that
            // null fails too. NumberStyles.None accepts digits only, so blanks in their place are
            // refused. Years below 40 belong to this century: 24 gives "2024", 98 gives "1998".
            if (line?.Length > 10 && int.TryParse(line.AsSpan(9, 2), NumberStyles.None, CultureInfo.InvariantCulture, out var year))
                return (year < 40 ? "20" : "19") + line.Substring(9, 2);
            // A satellite without orbit elements ends here too, with null for the line.
            Log.Error($"ParseLaunchDate: Exception: there is no launch year TLE line: {line ?? "NULL"}");
            return null;
        }
    }
}
