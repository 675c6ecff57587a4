namespace Ostrel.Sky;

/// <summary>How much a name matters: the smaller rank keeps its place. No two names have the same.</summary>
/// <param name="Group">The chosen object, what everybody sees first, the nearest constellation, then by kind.</param>
/// <param name="Place">Within the group: 0 for planets and our Moon before other moons, and for bright constellations.</param>
/// <param name="Measure">Magnitude of a star or a deep-sky object, which people rather look for than a star of its light; else the squared distance.</param>
/// <param name="Key">Of the caption.</param>
internal readonly record struct CaptionRank(int Group, int Place, double Measure, long Key) : IComparable<CaptionRank>
{
    private const int BrightPlanets = 1, BrightStars = 2, Nearest = 3, Kinds = 4;

    private const float NakedEye = 6, SoughtFor = 2;

    /// <summary>Up to this magnitude the name of a star counts more than that of its constellation.</summary>
    public const float BrightStar = 1.5f;

    /// <summary>One that everybody sees and looks for by its name: up to Saturn, and the Moon.</summary>
    private static bool IsBright(SkyObject obj) => obj is PlanetSolarObject { Id: <= BodyId.Saturn or BodyId.Moon };

    /// <summary>Everybody looks for it by its name, in the dusk too.</summary>
    public static bool IsSought(SkyObject obj) => IsBright(obj) || obj is Star { Magnitude: <= BrightStar };

    /// <summary>What of the deep sky nobody sees with the naked eye.</summary>
    public static bool NeedsTelescope(DeepSpaceObject dso) => !(dso.Magnitude <= NakedEye);

    /// <summary>Lower matters more.</summary>
    private static int Priority(SkyObjectType type) => type switch
    {
        SkyObjectType.Planet => 1,
        SkyObjectType.Satellite or SkyObjectType.Comet => 2,
        SkyObjectType.Star => 3,
        SkyObjectType.DeepSpace => 4,
        SkyObjectType.Constellation or SkyObjectType.Mission => 0,
        _ => 5,
    };

    public static CaptionRank Of(SkyObject obj, long key, bool isSelected, bool isNearest, double squaredDistance)
    {
        var place = obj switch
        {
            PlanetSolarObject => obj.Id is < BodyId.FirstMoon or BodyId.Moon or BodyId.Pluto ? 0 : 1,
            Constellation constellation => constellation.Brightness > 0 ? 0 : 1,
            _ => 1,
        };
        var group = obj switch
        {
            _ when isSelected => 0,
            _ when IsBright(obj) => BrightPlanets,
            Star { Magnitude: <= BrightStar } => BrightStars,
            _ when isNearest => Nearest,
            DeepSpaceObject dso when !NeedsTelescope(dso) => Kinds + Priority(SkyObjectType.Star),
            _ => Kinds + Priority(obj.Type),
        };
        var measure = obj switch
        {
            Star star => star.Magnitude,
            DeepSpaceObject dso => dso.Magnitude - SoughtFor,

            // Whatever passes before or beside it is lost in its light.
            SunSolarObject => 0,
            _ => squaredDistance,
        };
        return new(group, place, measure, key);
    }

    public int CompareTo(CaptionRank other) =>
        Group != other.Group ? Group.CompareTo(other.Group)
        : Place != other.Place ? Place.CompareTo(other.Place)
        : Measure != other.Measure ? Measure.CompareTo(other.Measure)
        : Key.CompareTo(other.Key);
}
