namespace Ostrel.Sky;

/// <summary>The ground of a moon without pictures of its own, which is too small to be round: a lump in the moon's colour.</summary>
public class PlanetMoonSurface : SolidSurface
{
    public override void ConfigureLoader()
    {
        base.ConfigureLoader();
        HasOwnColors = false;
        if (LodLoader is not { } loader)
            return;
        (loader.MeshPath, loader.MeshType) = (Path.Combine("Asteroids", "Moon"), ResourceSourceType.StreamingAssetsAssetBundle);
        (loader.TexturesPath, loader.TexturesType) = (DefaultPath, ResourceSourceType.StreamingAssetsAssetBundle);
    }
}
