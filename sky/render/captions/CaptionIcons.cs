namespace Ostrel.Sky;

/// <summary>The icon that shows what kind of thing an object is.</summary>
internal static class CaptionIcons
{
    private const int Sun = 0, Saturn = 6, Moon = 31, Pluto = 91;

    public static string Of(SkyObject obj) => obj switch
    {
        PlanetSolarObject { IsMoon: true } moon => moon.id == Moon ? "moon" : "orbit",
        PlanetSolarObject planet => planet.id switch { Sun => "sun", Saturn => "planet", Pluto => "dwarf", _ => "disc" },
        Constellation constellation => constellation.IsAsterism ? "asterism" : "constellation",
        DeepSpaceObject deep => deep.GlobalObjectType switch
        {
            DeepSpaceObject.GlobalType.Galaxy => "galaxy",
            DeepSpaceObject.GlobalType.Nebula => "nebula",
            _ => "star-cluster",
        },
        _ => obj.type switch
        {
            SkyObjectType.MeteorShower => "meteor",
            SkyObjectType.Satellite => "satellite",
            SkyObjectType.SatelliteGroup => "satellite-group",
            SkyObjectType.Asteroid => "asteroid",
            SkyObjectType.Dwarf => "dwarf",
            SkyObjectType.Comet => "comet",
            SkyObjectType.Mission => "rocket",
            SkyObjectType.UFO => "ufo",
            _ => "star",
        },
    };
}
