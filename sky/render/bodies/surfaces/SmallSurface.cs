namespace Ostrel.Sky;

/// <summary>The model of an asteroid or dwarf planet. Those are fetched by the user, not shipped; any other small body is a plain ball.</summary>
public class SmallSurface : SolidSurface
{
    public override void ConfigureLoader()
    {
        base.ConfigureLoader();
        HasOwnColors = false;
        var prefix = PathManager.SmallSurfacePathPrefix?.Invoke() ?? "";
        switch (solarObject.type)
        {
            case SkyObjectType.Asteroid: Take(Path.Combine(prefix, "Asteroids", "Asteroid"), ResourceSourceType.LocalAssetBundle); break;
            case SkyObjectType.Dwarf: Take(Path.Combine(prefix, "Dwarfs", "Dwarf"), ResourceSourceType.LocalAssetBundle); break;
            default: Take(DefaultPath, ResourceSourceType.StreamingAssetsAssetBundle); break;
        }
    }

    /// <summary>Mesh and pictures lie together.</summary>
    protected void Take(string path, ResourceSourceType source)
    {
        if (LodLoader is { } loader) (loader.MeshPath, loader.TexturesPath, loader.MeshType, loader.TexturesType) = (path, path, source, source);
    }
}
