namespace Ostrel.Sky;

/// <summary>The ground of a moon without pictures of its own, which is too small to be round: an asteroid's, in the moon's colour.</summary>
public class PlanetMoonSurface : SolidSurface
{
    public override void ConfigureLoader()
    {
        base.ConfigureLoader();
        HasOwnColors = false;
        if (LodLoader is not { } loader)
            return;
        var lump = Path.Combine("Asteroids", "Asteroid");
        (loader.MeshPath, loader.MeshType) = (lump, ResourceSourceType.StreamingAssetsAssetBundle);
        (loader.TexturesPath, loader.TexturesType) = (lump, ResourceSourceType.StreamingAssetsAssetBundle);
    }
}
