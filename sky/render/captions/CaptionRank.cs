namespace Ostrel.Sky;

/// <summary>How much a name matters: the smaller rank keeps its place. No two names have the same.</summary>
/// <param name="Group">The chosen object, the nearest constellation, then by kind.</param>
/// <param name="Place">Within the group: 0 for planets before moons, and for bright constellations.</param>
/// <param name="Measure">Magnitude of a star, else the squared distance.</param>
/// <param name="Key">Of the caption.</param>
internal readonly record struct CaptionRank(int Group, int Place, double Measure, int Key) : IComparable<CaptionRank>
{
    private const int Kinds = 2;
    private const int FirstMoon = 10;
    private const int Pluto = 91;

    /// <summary>Lower matters more.</summary>
    private static int Priority(SkyObjectType type) => type switch
    {
        SkyObjectType.Planet => 1,
        SkyObjectType.Satellite => 2,
        SkyObjectType.Star => 3,
        SkyObjectType.DeepSpace => 4,
        SkyObjectType.Constellation or SkyObjectType.Mission => 0,
        _ => 5,
    };

    public static CaptionRank Of(SkyObject obj, int key, bool isSelected, bool isNearest, double squaredDistance)
    {
        var place = obj switch
        {
            PlanetSolarObject => obj.id is < FirstMoon or Pluto ? 0 : 1,
            Constellation constellation => constellation.brightness > 0 ? 0 : 1,
            _ => 1,
        };
        return new(isSelected ? 0 : isNearest ? 1 : Kinds + Priority(obj.type), place, obj is Star star ? star.magnitude : squaredDistance, key);
    }

    public int CompareTo(CaptionRank other) =>
        Group != other.Group ? Group.CompareTo(other.Group)
        : Place != other.Place ? Place.CompareTo(other.Place)
        : Measure != other.Measure ? Measure.CompareTo(other.Measure)
        : Key.CompareTo(other.Key);
}
