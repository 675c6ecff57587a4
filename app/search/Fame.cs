using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>How well known an object is, as a number: of two that fit a question as well, the one with more stands first.</summary>
internal static class Fame
{
    /// <summary>From so much on everybody has heard of it.</summary>
    public const int WellKnown = 700;

    /// <summary>Sun, Moon and planets.</summary>
    public const int Planet = 980;

    private const int MostOfSky = 899, EachMagnitude = 20, Faintest = 20;
    private const double LargeMoon = 1000 * AstroConstants.KAU;

    /// <summary>Messier saw his objects in a small telescope: people want them before brighter ones that he didn't see.</summary>
    private const float MessiersLead = 4;

    // The Sun, the Moon, then the planets in their order.
    private const int Sun = 1000, Moon = 999, FirstPlanet = 990;

    /// <param name="one">The object.</param>
    /// <param name="isLookedFor">People have words of their own for it.</param>
    public static int Of(SkyObject one, bool isLookedFor) => one switch
    {
        PlanetSolarObject { Id: BodyId.Sun } => Sun,
        PlanetSolarObject { Id: BodyId.Moon } => Moon,
        PlanetSolarObject { Id: BodyId.Pluto } => 900,
        PlanetSolarObject { IsMoon: false } => FirstPlanet - one.Id,
        PlanetSolarObject moon => moon.Radius > LargeMoon ? 780 : 720,
        Constellation { IsRegular: true } => 880,
        Constellation => isLookedFor ? 860 : 500,
        Star star => Bright(star.Magnitude),
        DeepSpaceObject its => Bright(its.Magnitude - (its.Catalogs.M != null ? MessiersLead : 0)) + (isLookedFor ? 1 : 0),
        SatelliteGroup => WellKnown,
        Satellite => isLookedFor ? 850 : 400,
        Meteor shower => 600 + shower.Zhr,
        AsteroidSolarObject or DwarfSolarObject => one.Type == SkyObjectType.Dwarf ? 760 : Math.Max(500, 750 - one.Id),
        CometSolarObject comet => isLookedFor ? 800 : 600 - (int)(10 * comet.AbsoluteMagnitude),
        _ => 0,
    };

    private static int Bright(float magnitude) =>
        float.IsFinite(magnitude) ? Math.Min(MostOfSky, 850 - (int)(EachMagnitude * Math.Min(magnitude, Faintest))) : 0;
}
