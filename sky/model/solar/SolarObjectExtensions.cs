namespace Ostrel.Sky;

public static class SolarObjectExtensions
{
    static SolarObjectExtensions() => Engine.OnReset(() => GetMinAllowablePixelSize = null);

    /// <summary>Takes the place of the usual sizes.</summary>
    public static Func<SolarObject?, float>? GetMinAllowablePixelSize { get; set; }

    /// <summary>The smallest size at which a body is shown.</summary>
    public static float MinAllowablePixelSize(this SolarObject? solarObject) =>
        GetMinAllowablePixelSize?.Invoke(solarObject) ?? DefaultMinAllowablePixelSize(solarObject);

    public static float DefaultMinAllowablePixelSize(SolarObject? solarObject) => Utils.NotRoundedPixelScale(1) * solarObject switch
    {
        PlanetSolarObject { IsSelectable: true } => 10,
        MissionSolarObject => 8,
        _ => 4,
    };

    /// <summary>Whether the object is a craft that stands on this body.</summary>
    public static bool HasLandingMission(this SolarObject solarObject, SkyObject? skyObject, double jd) =>
        skyObject is MissionSolarObject mission
            && mission.OrbitByJd(jd) is { Kind: SolarOrbit.OrbitType.Stationary } segment && segment.Parent == solarObject;

    /// <summary>The Sun and the eight planets.</summary>
    public static bool IsClassicSolarObject(this SolarObject solarObject) => solarObject.Id < BodyId.PlutoCentre;
}
