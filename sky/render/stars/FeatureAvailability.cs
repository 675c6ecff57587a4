namespace Ostrel.Sky;

/// <summary>Which effects the device is fast enough for.</summary>
public static class FeatureAvailability
{
    public static bool SupportStarTwinkle => Device.Quality > 1;
    public static bool SupportStarTrails => Device.Quality > 2;
    public static bool SupportWater => Device.Quality > 1;
    public static bool SupportSunEffect => Device.Quality > 1;
    public static bool SupportStarsInBlur => Device.Quality > 2;

    /// <summary>0 for none.</summary>
    public static int SupportInterfaceBlur => Device.Quality < 3 ? 0 : 4;
    public static bool SupportPreloadSelectedObject => true;
}
