namespace Ostrel.Sky;

/// <summary>Where the pictures and meshes of bodies lie. The program installs its folders when it starts.</summary>
public static class PathManager
{
    static PathManager() => Engine.OnReset(Clear);

    public static Func<SolarObject, string>? FakelandSurfacePathPrefix { get; set; }
    public static Func<SolarObject, string>? MissionSurfacePathPrefix { get; set; }
    public static Func<string>? InteriorSurfacePathPrefix { get; set; }
    public static Func<string>? SatelliteModelPathPrefix { get; set; }
    public static Func<string>? DSOPathPrefix { get; set; }
    public static Func<string>? CometSurfacePathPrefix { get; set; }
    public static Func<string>? SmallSurfacePathPrefix { get; set; }
    public static Func<string>? UFOSurfacePathPrefix { get; set; }
    public static Func<string>? ExtendedSolarSystemPathPrefix { get; set; }
    public static Func<string>? ExtendedSolarSystemUrlPrefix { get; set; }

    /// <summary>The template of a surface that the sky library doesn't know.</summary>
    public static Func<string, string?>? SurfacePath { get; set; }

    /// <summary>Read from the shipped files instead of downloaded ones.</summary>
    public static Func<bool>? UseStreamingAssets { get; set; }

    private static void Clear()
    {
        (FakelandSurfacePathPrefix, MissionSurfacePathPrefix, InteriorSurfacePathPrefix, SatelliteModelPathPrefix) = (null, null, null, null);
        (DSOPathPrefix, CometSurfacePathPrefix, SmallSurfacePathPrefix, UFOSurfacePathPrefix) = (null, null, null, null);
        (ExtendedSolarSystemPathPrefix, ExtendedSolarSystemUrlPrefix, SurfacePath, UseStreamingAssets) = (null, null, null, null);
    }
}
