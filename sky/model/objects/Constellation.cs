using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>A figure between stars with its lines and its picture.</summary>
public partial class Constellation : StaticObject
{
    private const double MagicScaleMultiplier = 10;
    private const double MagicDistance = 40;

    /// <summary>Zoomed in, the figure gives way: from which share of its own field on, and where it is gone.</summary>
    public static double DefaultMinFOVCoefForDisappearing { get; set; } = 1.5;
    public static double DefaultMaxFOVCoefForDisappearing { get; set; } = 3;
    public static double DefaultMaxFOVForDisappearing { get; set; } = 90;

    public override SkyObjectType Type => SkyObjectType.Constellation;
    public string? LatinName { get; set; }
    public int NumberOfStars { get; set; }

    /// <summary>Where, how large and how turned the figure's picture lies.</summary>
    public float Scale { get; set; }
    public float ImageRa { get; set; }
    public float ImageDec { get; set; }
    public float Angle { get; set; }
    public string? Model { get; set; }
    public ConstellationType ConstellationType { get; set; }
    [NoColumn]
    public List<int>? StarIds { get; set; }
    [NoColumn]
    public List<(int From, int To)>? StarPairs { get; set; }
    public float Brightness { get; set; }

    /// <summary>A figure has none of its own.</summary>
    public override float Distance
    {
        get => 1;
        set { }
    }

    public Vector3D ImageDirection => SkyUtils.RaDecToWorld(ImageRa, ImageDec);
    public double RadiusInScene => Scale * MagicScaleMultiplier;
    public double MinFovCoef => IsQuintara ? DefaultMinFOVCoefForDisappearing / Scale : DefaultMinFOVCoefForDisappearing;
    public double MaxFovCoef => IsQuintara ? DefaultMaxFOVCoefForDisappearing / Scale : DefaultMaxFOVCoefForDisappearing;
    public bool IsRegular => ConstellationType == ConstellationType.Regular;
    public bool IsQuintara => ConstellationType == ConstellationType.Quintara;
    public bool IsPelira => ConstellationType == ConstellationType.Pelira;
    public bool IsAsterism => ConstellationType == ConstellationType.Asterism;
    public bool IsRayHelper => ConstellationType == ConstellationType.RayHelper;
    public bool IsSorvane => ConstellationType == ConstellationType.Sorvane;

    public override double FramingFov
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
        var (full, gone) = (FramingFov / MinFovCoef, FramingFov / MaxFovCoef);
        if (full > DefaultMaxFOVForDisappearing)
            (full, gone) = (DefaultMaxFOVForDisappearing, gone * DefaultMaxFOVForDisappearing / full);
        return (float)Math.Clamp((currentUniversalFov - gone) / (full - gone), 0, 1);
    }
}
