namespace Ostrel.NoctovaPro;

/// <summary>The templates of the layers that only this program has.</summary>
public static class SurfaceLoaderTune
{
    public static string? SurfacePath(string name) => name is "SunSprite" or "MoonSprite" or "MoonSharedSprite" or "MoonHalo" or "SpacePoint"
        ? $"Templates/Solar/Surface/{name}Surface" : null;
}
