using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>A figure between stars with its lines and its picture.</summary>
public partial class Constellation : StaticObject
{
    private const double MagicScaleMultiplier = 10;
    private const double MagicDistance = 40;

    /// <summary>Zoomed in, the figure gives way: from which share of its own field on, and where it is gone.</summary>
    public static double defaultMinFOVCoefForDisappearing { get; set; } = 1.5;
    public static double defaultMaxFOVCoefForDisappearing { get; set; } = 3;
    public static double defaultMaxFOVForDisappearing { get; set; } = 90;

    public override SkyObjectType type => SkyObjectType.Constellation;
    public string? latinName { get; set; }
    public int numberOfStars { get; set; }

    /// <summary>Where, how large and how turned the figure's picture lies.</summary>
    public float scale { get; set; }
    public float imageRa { get; set; }
    public float imageDec { get; set; }
    public float angle { get; set; }
    public string? model { get; set; }
    public ConstellationType constellationType { get; set; }
    [NoColumn]
    public List<int>? StarIds { get; set; }
    [NoColumn]
    public List<(int From, int To)>? StarPairs { get; set; }
    public float brightness { get; set; }

    /// <summary>A figure has none of its own.</summary>
    public override float distance
    {
        get => 1;
        set { }
    }

    public Vector3D imageDirection => SkyUtils.RaDecToWorld(imageRa, imageDec);
    public double RadiusInScene => scale * MagicScaleMultiplier;
    public double MinFovCoef => IsQuintara ? defaultMinFOVCoefForDisappearing / scale : defaultMinFOVCoefForDisappearing;
    public double MaxFovCoef => IsQuintara ? defaultMaxFOVCoefForDisappearing / scale : defaultMaxFOVCoefForDisappearing;
    public bool IsRegular => constellationType == ConstellationType.Regular;
    public bool IsQuintara => constellationType == ConstellationType.Quintara;
    public bool IsPelira => constellationType == ConstellationType.Pelira;
    public bool IsAsterism => constellationType == ConstellationType.Asterism;
    public bool IsRayHelper => constellationType == ConstellationType.RayHelper;
    public bool IsSorvane => constellationType == ConstellationType.Sorvane;

    public override double targetFov
    {
        get
        {
            var (longer, shorter) = (Math.Max(SkyScreen.Width, SkyScreen.Height), Math.Min(SkyScreen.Width, SkyScreen.Height));
            return double.RadiansToDegrees(2 * Math.Atan2(longer * 1.5 / shorter * RadiusInScene, MagicDistance));
        }
    }

    public override ITrajectoryObject? CreateRelativeTrajectoryObject(INavigator navigator) => null;

    /// <summary>How much of the figure a field of view leaves.</summary>
    public float ScaleBrightness(double currentUniversalFov)
    {
        var (full, gone) = (targetFov / MinFovCoef, targetFov / MaxFovCoef);
        if (full > defaultMaxFOVForDisappearing)
            (full, gone) = (defaultMaxFOVForDisappearing, gone * defaultMaxFOVForDisappearing / full);
        return (float)Math.Clamp((currentUniversalFov - gone) / (full - gone), 0, 1);
    }
}
