namespace Ostrel.Sky;

/// <summary>How much of a nebula's body the device can show.</summary>
public static class TomographyAvailability
{
    public static bool SupportTomography => Device.Quality > 1;
    public static bool SupportFullTomographyGrid => Device.Quality > 2;
    public static bool SupportFullTomographyTexture => Device.Quality > 2;
}
