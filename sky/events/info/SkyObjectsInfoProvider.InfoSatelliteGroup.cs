/*
 * Answers for a group of satellites by trying the live group first, for its count and for the
 * orbit values shared with single satellites, and the base class after that.
 */
using System.Globalization;

namespace Ostrel.Sky;

public partial class SkyObjectsInfoProvider
{
    /// <summary>Several satellites under one name.</summary>
    private sealed class InfoSatelliteGroup(Data.SatelliteGroup group) : InfoSolarObject(group)
    {
        protected override string TypeIdentifier => "SatelliteGroups";
        public override string GetFiguresKind() => "satellitegroup";

        public override string? GetValueForKey(string key, AstroDate date, SkyObject thisSkyObject, SkyObject sun, INavigator navigator)
        {
            if (thisSkyObject is SatelliteGroup live)
            {
                // A group whose list of satellites is missing counts as 0.
                if (key == "SATELLITEGROUP_OBJECT_COUNT")
                    return (live.SatelliteIds?.Count ?? 0).ToString(CultureInfo.InvariantCulture);
                // Unlike for a single satellite, a null orbit value does not end the search: the
                // base class is asked for the same key.
                if (OrbitValue(key, date.Jd, live) is { } value)
                    return value;
            }
            return base.GetValueForKey(key, date, thisSkyObject, sun, navigator);
        }

        protected override List<string> LocalizeTypes(bool useDefault) => TypeWords(useDefault, "OBJECT_SATELLITEGROUP", "OBJECT_SATELLITEGROUP_PLURAL");
    }
}
