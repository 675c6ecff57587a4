namespace Ostrel.Sky;

/// <summary>Finds the icon that stands beside an object's name. Null where its kind has none.</summary>
public class BaseSkyObjectIconLoader : ISkyObjectIconLoader
{
    private readonly ISkyObjectsInfoProvider? _infoProvider = ServiceInitializer.Instance<ISkyObjectsInfoProvider>();

    public virtual string BasePath => "Search";

    /// <summary>For pictures that are drawn for several pixel densities.</summary>
    public virtual string ScalePostfix => "";

    /// <summary>The caller holds it, and gives it back to <see cref="SharedPictures"/>.</summary>
    public virtual Texture? Icon(SkyObject? skyObject) => skyObject switch
    {
        AsteroidSolarObject asteroid => AsteroidIcon(asteroid),
        CometSolarObject comet => CometIcon(comet),
        Constellation constellation => ConstellationIcon(constellation),
        DeepSpaceObject deepSpace => DeepSpaceObjectIcon(deepSpace),
        DwarfSolarObject dwarf => DwarfIcon(dwarf),
        Meteor meteor => MeteorIcon(meteor),
        PlanetSolarObject planet => PlanetIcon(planet),
        Santa santa => SantaIcon(santa),
        Satellite satellite => SatelliteIcon(satellite),
        MissionSolarObject mission => MissionIcon(mission),
        Star star => StarIcon(star),
        UFOSolarObject ufo => UFOIcon(ufo),
        SatelliteGroup group => SatelliteGroupIcon(group),
        _ => null,
    };

    protected virtual Texture? LoadTexture(string subFolder, string? assetName) =>
        PlainName.Is(assetName) ? SharedPictures.Take($"{BasePath}/{subFolder}/{assetName}") : null;

    /// <summary>The first tag that has one.</summary>
    protected virtual Texture? LoadTexture(string subFolder, IReadOnlyList<string>? tags, string scalePostfix)
    {
        foreach (var tag in tags ?? [])
            if (LoadTexture(subFolder, tag + scalePostfix) is { } icon)
                return icon;
        return null;
    }

    protected virtual Texture? AsteroidIcon(AsteroidSolarObject asteroid) => Tagged("Asteroids", asteroid) ?? Named("Asteroids", "Asteroid_01");
    protected virtual Texture? CometIcon(CometSolarObject comet) => Tagged("Comets", comet) ?? Named("Comets", "Comet_01");
    protected virtual Texture? ConstellationIcon(Constellation constellation) => Tagged("Constellations", constellation);
    protected virtual Texture? DeepSpaceObjectIcon(DeepSpaceObject deepSpace) => Tagged("DSO", deepSpace);
    protected virtual Texture? DwarfIcon(DwarfSolarObject dwarf) => Tagged("Dwarves", dwarf);
    protected virtual Texture? MeteorIcon(Meteor meteor) => Named("Events", "MeteorShowerRadiant");
    protected virtual Texture? PlanetIcon(PlanetSolarObject planet) => Named("Planets", planet.Name);
    protected virtual Texture? SantaIcon(Santa santa) => Named("UFOs", santa.Name);
    protected virtual Texture? SatelliteIcon(Satellite satellite) => Named("Satellites", satellite.ModelId) ?? Named("Satellites", "fallback_01");
    protected virtual Texture? MissionIcon(MissionSolarObject mission) => Named("Missions", mission.Name);
    protected virtual Texture? StarIcon(Star star) =>
        (star.SpectralType is { Length: > 0 } type ? Named("Stars", type[0] + "V") : null) ?? Named("Stars", "AV");
    protected virtual Texture? UFOIcon(UFOSolarObject ufo) => Named("UFOs", ufo.Name);
    protected virtual Texture? SatelliteGroupIcon(SatelliteGroup group) => Named("SatelliteGroup", group.Name);

    private Texture? Tagged(string folder, SkyObject obj) => LoadTexture(folder, _infoProvider.GetTags(obj), ScalePostfix);
    private Texture? Named(string folder, string? name) => string.IsNullOrEmpty(name) ? null : LoadTexture(folder, name + ScalePostfix);
}
