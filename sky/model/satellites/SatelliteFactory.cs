using System.Globalization;
using Ostrel.Astronomy.Satellites;

namespace Ostrel.Sky;

/// <summary>Makes satellites and their groups of catalogue records.</summary>
public static class SatelliteFactory
{
    /// <summary>Null without elements that can be used.</summary>
    public static Satellite? Create(Data.Satellite record, SolarObject earth)
    {
        if (record.Tle is not { Line1: { } line1, Line2: { } line2 } tle)
            return null;
        if (!ElementSet.TryParse(record.Name ?? "", line1, line2, out var elements, out var reason))
        {
            Log.Warning($"Satellite {record.Id} is left out: {reason}");
            return null;
        }
        var norad = int.TryParse(record.NoradId, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : Satellite.GetNoradID(line1);
        return new(record.Id, norad, record.Name, record.CosparId, earth, elements, line1, line2, tle.MinJd, tle.MaxJd)
        {
            StdMagnitude = (float)(record.IntrinsicMagnitude ?? Satellite.DEFAULT_STD_MAGNITUDE),
            ModelId = record.Model,
            SatelliteGroupIds = record.SatelliteGroupIds,
        };
    }

    /// <summary>Null while its first satellite is unknown.</summary>
    public static SatelliteGroup? CreateGroup(Data.SatelliteGroup record, IObjects objects) =>
        SatelliteGroup.LeadingSatelliteId(record) is { } leader && objects.SkyObject(SkyObjectType.Satellite, leader) is Satellite satellite
            ? new(record.Id, record.Name, record.SatelliteIds!, satellite)
            : null;
}
