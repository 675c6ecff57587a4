using Ostrel.SQLite;

namespace Ostrel.Sky;

public class Star : StaticObject, IComparable<Star>
{
    private const float SunTemperature = 5800;
    private const float SunMagnitude = 4.83f;

    private Color _color;

    /// <summary>What the line under a star's name tells.</summary>
    public enum CommentType { Default, Distance, Radius, Brightness }

    [NoColumn]
    public CommentType CurrentCommentType { get; set; }

    public override SkyObjectType Type => SkyObjectType.Star;

    /// <summary>Colour index B-V.</summary>
    public float Bv { get; set; }
    public string? SpectralType { get; set; }

    /// <summary>All figures that it belongs to; null where they were not looked up.</summary>
    [NoColumn]
    public List<int>? ConstellationIds { get; set; }

    /// <summary>Numbers in catalogues, 0 for none.</summary>
    public int HR { get; set; }
    public int HIP { get; set; }
    public int HD { get; set; }
    public string? Tycho2 { get; set; }
    public string? Gaia { get; set; }
    public string? PriorityString { get; set; }

    /// <summary>From its colour index unless another one was set.</summary>
    [NoColumn]
    public Color Color
    {
        get => _color == default ? SkyUtils.ColorFromBV(Bv) : _color;
        set => _color = value;
    }

    public override double FakeDistance => SkyUtils.Star3DDistance(Distance);
    public override double FramingFov => 4;

    /// <summary>Kelvin.</summary>
    public float Temperature => 4600 * ((1 / ((0.92f * Bv) + 1.7f)) + (1 / ((0.92f * Bv) + 0.62f)));

    /// <summary>In radii of the Sun.</summary>
    public float Radius
    {
        get
        {
            var absolute = Magnitude + (5 * (MathF.Log10(1 / Distance) + 1));
            var ratio = SunTemperature / Temperature;
            return ratio * ratio * MathF.Pow(2.51f, (SunMagnitude - absolute) / 2);
        }
    }

    /// <summary>How large it is drawn, 2 to 32.</summary>
    public float MagnitudeIndex => Math.Clamp(50 * MathF.Pow(10, -Magnitude / 5), 2, 32);

    public static int Compare(Star a, Star b) => string.CompareOrdinal(a.PriorityString, b.PriorityString);
    public int CompareTo(Star? other) => other == null ? 1 : Id.CompareTo(other.Id);

    /// <summary>One of the 88 before any other figure.</summary>
    public Constellation? GetMainConstellation()
    {
        if (ServiceInitializer.Instance<IObjects>() is not { } objects)
            return null;
        Constellation? first = null;
        foreach (var constellationId in ConstellationIds ?? [])
        {
            if (objects.SkyObject<Constellation>(SkyObjectType.Constellation, constellationId) is not { } found)
                continue;
            if (found.IsRegular)
                return found;
            first ??= found;
        }
        return first;
    }

    public override string ToString() =>
        $"[Star: id={Id}, constellation={(ConstellationIds == null ? "NULL" : string.Join(", ", ConstellationIds))}, HR={HR}, HIP={HIP}]";
}
