namespace Ostrel.Sky;

public static class SkyObjectConnectedObjectsExtensions
{

    /// <summary>The stars of a constellation, the moons of a planet and their like, by title.</summary>
    public static SkyObject[] ConnectedObjects(this SkyObject? skyObject)
    {
        if (skyObject == null || ServiceInitializer.Instance<IObjects>() is not { } objects)
            return [];
        var titles = ServiceInitializer.Instance<ISkyObjectsInfoProvider>();
        // Some have a thousand: each title is asked for once.
        return [.. skyObject.ConnectedTo(objects).Select(it => (Object: it, Title: titles.GetTitle(it)))
            .OrderBy(static it => it.Title, StringComparer.InvariantCulture).Select(static it => it.Object)];
    }

    /// <summary>The same in no order, from any registry.</summary>
    public static IEnumerable<SkyObject> ConnectedTo(this SkyObject skyObject, IObjects objects)
    {
        IEnumerable<SkyObject> ById(SkyObjectType type, IEnumerable<int>? ids) => (ids ?? []).Select(id => objects.SkyObject(type, id)).OfType<SkyObject>();
        IEnumerable<SkyObject> ConstellationOf(int? id) => id is { } known ? ById(SkyObjectType.Constellation, [known]) : [];
        switch (skyObject)
        {
            case Constellation figure:
                return objects.SkyObjects<Meteor>(SkyObjectType.MeteorShower).Where(it => it.ConstellationId == figure.Id).Concat<SkyObject>(
                    objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Where(it => it.ConstellationId == figure.Id))
                        .Concat(ById(SkyObjectType.Star, figure.StarIds));
            case SatelliteGroup group:
                return ById(SkyObjectType.Satellite, group.SatelliteIds);
            case Satellite satellite:
                return objects.SkyObjects<SatelliteGroup>(SkyObjectType.SatelliteGroup).Where(it => it.SatelliteIds.Contains(satellite.Id));
            case PlanetSolarObject planet:
                var now = TimeUtils.GetNowJD();
                var centre = planet.IsMoon ? planet.Parent(now) : planet;
                return objects.SkyObjects<PlanetSolarObject>(SkyObjectType.Planet)
                    .Where(it => it != planet && centre != null && it.Id is not (BodyId.Earth or BodyId.PlutoCentre)
                    && (it == centre || (it.IsMoon && it.Parent(now) == centre)));
            case SolarObject:
                return [];
            case Star star:
                return ById(SkyObjectType.Constellation, star.ConstellationIds);
            case DeepSpaceObject deepSky:
                return ConstellationOf(deepSky.ConstellationId);
            case Meteor shower:
                return ConstellationOf(shower.ConstellationId);
            default:
                return [];
        }
    }
}
