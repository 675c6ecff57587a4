namespace Ostrel.Sky;

/// <summary>Finds the icon that stands beside an object's name. Null where its kind has none.</summary>
/// <remarks>Names from catalogues and servers become parts of paths: the resources refuse what leads out of their folder.</remarks>
public class BaseSkyObjectIconLoader : ISkyObjectIconLoader
{
    private readonly ISkyObjectsInfoProvider? _infoProvider = ServiceInitializer.Instance<ISkyObjectsInfoProvider>();

    public virtual string BasePath => "Textures/Interface/Search";

    /// <summary>Icons are drawn for two pixel densities.</summary>
    public virtual string ScalePostfix => Utils.PixelScale(1) >= 2 ? "@2x" : "";

    public virtual Texture? Icon(SkyObject? skyObject)
    {
        var icon = skyObject switch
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
        if (icon != null)
            icon.Name = $"{skyObject!.type}_{skyObject.id}";
        return icon;
    }

    protected virtual Texture? LoadTexture(string subFolder, string? assetName) => string.IsNullOrEmpty(assetName) ? null : Resources.Load<Texture>($"{BasePath}/{subFolder}/{assetName}");

    /// <summary>The first tag that has one.</summary>
    protected virtual Texture? LoadTexture(string subFolder, IReadOnlyList<string>? tags, string scalePostfix)
    {
        foreach (var tag in tags ?? [])
            if (LoadTexture(subFolder, tag + scalePostfix) is { } icon)
                return icon;
        return null;
    }

    protected virtual Texture? AsteroidIcon(AsteroidSolarObject asteroid) => Tagged("Asteroids", asteroid) ?? Named("Asteroids", "Asteroid");
    protected virtual Texture? CometIcon(CometSolarObject comet) => Named("Other", "Comet");
    protected virtual Texture? ConstellationIcon(Constellation constellation) => Tagged("Constellations", constellation);
    protected virtual Texture? DeepSpaceObjectIcon(DeepSpaceObject deepSpace) => Tagged("DSO", deepSpace);
    protected virtual Texture? DwarfIcon(DwarfSolarObject dwarf) => Tagged("Dwarfs", dwarf) ?? Named("Dwarfs", "Dwarf");
    protected virtual Texture? MeteorIcon(Meteor meteor) => Named("Other", "MeteorShower");
    protected virtual Texture? PlanetIcon(PlanetSolarObject planet) => Named("Planets", planet.name);
    protected virtual Texture? SantaIcon(Santa santa) => Named("UFOs", santa.name);
    protected virtual Texture? SatelliteIcon(Satellite satellite) => Named("Satellites", string.IsNullOrEmpty(satellite.ModelId) ? "Default" : satellite.ModelId) ?? Named("Satellites", "Default");
    protected virtual Texture? MissionIcon(MissionSolarObject mission) => Named("Missions", mission.name);
    protected virtual Texture? StarIcon(Star star) => (star.spectralType is { Length: > 0 } type ? Named("Stars", "Star_" + type[0]) : null) ?? Named("Stars", "Star");
    protected virtual Texture? UFOIcon(UFOSolarObject ufo) => Named("UFOs", ufo.name);
    protected virtual Texture? SatelliteGroupIcon(SatelliteGroup group) => Named("SatelliteGroup", group.name);

    private Texture? Tagged(string folder, SkyObject obj) => LoadTexture(folder, _infoProvider.GetTags(obj), ScalePostfix);
    private Texture? Named(string folder, string? name) => string.IsNullOrEmpty(name) ? null : LoadTexture(folder, name + ScalePostfix);
}
