namespace Ostrel.Sky;

/// <summary>The model of an asteroid or dwarf planet; any other small body is a plain ball.</summary>
public class SmallSurface : SolidSurface
{
    public override void ConfigureLoader()
    {
        base.ConfigureLoader();
        HasOwnColors = false;
        var prefix = PathManager.SmallSurfacePathPrefix?.Invoke() ?? "";
        switch (SolarObject.Type)
        {
            case SkyObjectType.Asteroid:
                Take(Path.Combine(prefix, "Asteroids", "Asteroid"), Source);
                break;
            case SkyObjectType.Dwarf:
                Take(Path.Combine(prefix, "Dwarfs", "Dwarf"), Source);
                break;
            default:
                Take(DefaultPath, ResourceSourceType.StreamingAssetsAssetBundle);
                break;
        }
    }

    /// <summary>Models are shipped, unless the program says that the user fetches them.</summary>
    protected static ResourceSourceType Source =>
        PathManager.UseStreamingAssets?.Invoke() == true ? ResourceSourceType.StreamingAssetsAssetBundle : ResourceSourceType.LocalAssetBundle;

    /// <summary>Mesh and pictures lie together.</summary>
    protected void Take(string path, ResourceSourceType source)
    {
        if (LodLoader is { } loader)
            (loader.MeshPath, loader.TexturesPath, loader.MeshType, loader.TexturesType) = (path, path, source, source);
    }
}
