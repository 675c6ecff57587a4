namespace Ostrel.Sky;

/// <summary>The layers of the two sky cameras: what is infinitely far, and all else.</summary>
public static class SkyLayers
{
    public static readonly Layer Stars = Layer.Named("Stars");
    public static readonly Layer Solar = Layer.Named("Solar");
    public static readonly Layer SkyNames = Layer.Named("SkyNames");
}
