/*
 * Fills the static hooks of PathManager with functions that return folders, and hands the lookup
 * of layers to SurfaceLoaderTune; the constructor of SolarPathsInitializer runs it. SurfaceLoader
 * keeps its first answer for each name, so a layer requested earlier would stay without these
 * paths until the engine resets.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Tells the sky where this program keeps the pictures of bodies.</summary>
public static class PathManagerTune
{
    private const string Upgrade = "PlanetsUpgrade";
    private const string Satellites = "Satellites";

    /// <summary>Once, before the first body is built.</summary>
    public static void Init()
    {
        PathManager.FakelandSurfacePathPrefix = static _ => Upgrade;
        PathManager.InteriorSurfacePathPrefix = static () => Upgrade;
        PathManager.MissionSurfacePathPrefix = static _ => Upgrade;
        PathManager.SatelliteModelPathPrefix = static () => Satellites;
        // Read at each call, not once here, so a later change of the path is followed.
        PathManager.DSOPathPrefix = static () => Utils.StreamingAssetBundlePath;
        PathManager.CometSurfacePathPrefix = static () => Upgrade;
        PathManager.SmallSurfacePathPrefix = static () => "";
        PathManager.UFOSurfacePathPrefix = static () => Upgrade;
        PathManager.ExtendedSolarSystemPathPrefix = static () => "";
        PathManager.ExtendedSolarSystemUrlPrefix = static () => "";
        PathManager.UseStreamingAssets = static () => true;
        PathManager.SurfacePath = SurfaceLoaderTune.SurfacePath;
    }
}
