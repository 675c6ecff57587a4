namespace Ostrel.Sky;

/// <summary>The line under an object's name, its colour and its icon.</summary>
public static class SkyObjectInfoExtensions
{
    // Hours. The Serpent's head lies before it, and its tail behind.
    private const float BetweenSerpents = 17;

    /// <param name="obj">The object.</param>
    /// <param name="infoProvider">Knows deep-sky objects more closely.</param>
    /// <param name="header">The kind in the plural, as it stands above a list.</param>
    public static string? Comment(this SkyObject obj, ISkyObjectsInfoProvider infoProvider, bool header)
    {
        if (obj is DeepSpaceObject && !header)
            return infoProvider.GetComment(obj);
        var tag = obj switch
        {
            DeepSpaceObject { GlobalObjectType: DeepSpaceObject.GlobalType.Other } => nameof(SkyObjectType.DeepSpace),
            DeepSpaceObject deepSky => deepSky.GlobalObjectType.ToString(),
            PlanetSolarObject planet => PlanetTag(planet),
            Constellation figure => ConstellationTag(figure),
            _ => obj.Type.ToString(),
        };
        if (!header && obj is Constellation { Name: "Ser" } half)
            tag += half.Ra < BetweenSerpents ? "_HEAD" : "_TAIL";
        return Localization.Localize($"OBJECT_{tag.ToUpperInvariant()}{(header ? "_PLURAL" : "")}", "astroterms");
    }

    /// <summary>Key of the style sheet.</summary>
    public static string CommentColorTag(this SkyObject obj) =>
        (obj is PlanetSolarObject planet ? PlanetTag(planet) : obj.Type.ToString()) + "ObjectCommentColor";

    public static string TypeIcon(this SkyObject obj) => obj switch
    {
        PlanetSolarObject planet => PlanetIconTag(planet),
        Constellation constellation => ConstellationTag(constellation),
        DeepSpaceObject dso => DsoIconTag(dso),
        _ => obj.Type.ToString(),
    };

    public static string PlanetTag(PlanetSolarObject planet) => planet.IsMoon ? "Moon" : planet.Id switch
    {
        BodyId.Sun => "Star",
        BodyId.Pluto => "Dwarf",
        _ => "Planet",
    };

    public static string ConstellationTag(Constellation c) => c.ConstellationType == ConstellationType.Asterism ? "Asterism" : "Constellation";

    public static string PlanetIconTag(PlanetSolarObject planet) => (planet.IsMoon, planet.Id) switch
    {
        (true, BodyId.Moon) => "Moon",
        (true, _) => "PlanetsMoon",
        (_, BodyId.Sun) => "Sun",
        (_, BodyId.Saturn) => "Saturn",
        (_, BodyId.Pluto) => "Dwarf",
        _ => "Planet",
    };

    public static string DsoIconTag(DeepSpaceObject dso) => dso.GlobalObjectType switch
    {
        DeepSpaceObject.GlobalType.Galaxy => "Galaxy",
        DeepSpaceObject.GlobalType.Nebula => "Nebula",
        _ => "StarCluster",
    };
}
