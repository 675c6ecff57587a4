using Ostrel.SQLite;

namespace Ostrel.Sky;

public class DeepSpaceObject : StaticObject
{
    private const float MinPixels = 20;
    private const float ArcMinute = 1 / 60f;
    private const float Unmeasured = 8;

    /// <summary>What it is, broadly: for signs and texts.</summary>
    public enum GlobalType { Galaxy, Cluster, Nebula, Other }

    public override SkyObjectType Type => SkyObjectType.DeepSpace;

    /// <summary>Arc minutes.</summary>
    public double? MajorSize { get; set; }
    public double? MinorSize { get; set; }

    /// <summary>Of the longer axis, from north over east.</summary>
    public double? OrientationAngle { get; set; }
    public DeepSpaceType DeepSpaceType { get; set; }
    public int? ConstellationId { get; set; }
    [NoColumn]
    public DeepSpaceCatalogCollection Catalogs { get; set; } = new();

    /// <summary>How bright it is drawn: nobody has measured some nebulae and wide clusters, which are faint.</summary>
    [NoColumn]
    public float ShownMagnitude => float.IsPositiveInfinity(Magnitude) ? Unmeasured : Magnitude;

    /// <summary>The smallest size in the picture of the sky as it is now: window and photos have scales of their own.</summary>
    public float MinPixelSize => MinPixels * Utils.PixelScale(1);

    /// <summary>From which size on it is worth drawing.</summary>
    public float MinVisibleKoef => MinPixelSize;
    public override double FramingFov => 2 * AngularDiameter;

    /// <summary>The mean of both sizes in degrees; an arc minute where none is known.</summary>
    public float AngularDiameter
    {
        get
        {
            var (a, b) = ((float)(MajorSize ?? 0) * ArcMinute, (float)(MinorSize ?? 0) * ArcMinute);
            return a > 0 && b > 0 ? (a + b) / 2 : b > 0 ? b : a > 0 ? a : ArcMinute;
        }
    }

    public string FormatDimension
    {
        get
        {
            var (a, b) = ((MajorSize ?? 0) / 60, (MinorSize ?? 0) / 60);
            var first = FormatUtils.DegreeToStringShort(a, false, false);
            return b == a || b == 0 ? first : first + " x " + FormatUtils.DegreeToStringShort(b, false, false);
        }
    }

    public GlobalType GlobalObjectType => DeepSpaceType switch
    {
        DeepSpaceType.Galaxy or DeepSpaceType.ActiveGalaxy or DeepSpaceType.RadioGalaxy
            or DeepSpaceType.InteractingGalaxy or DeepSpaceType.PartOfGalaxy => GlobalType.Galaxy,
        DeepSpaceType.StarCluster or DeepSpaceType.OpenStarCluster or DeepSpaceType.GlobularStarCluster => GlobalType.Cluster,
        >= DeepSpaceType.Nebula and <= DeepSpaceType.EmissionNebula or DeepSpaceType.HIIRegion
            or DeepSpaceType.PossiblePlanetaryNebula or DeepSpaceType.ProtoplanetaryNebula => GlobalType.Nebula,
        _ => GlobalType.Other,
    };
}
