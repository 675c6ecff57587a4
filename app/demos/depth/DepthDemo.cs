using System.Collections;
using Ostrel.NoctovaPro;

namespace Ostrel;

/// <summary>What of the deep sky has depth, one after the other; then the figure of the season, and how glass is drawn behind glass.</summary>
internal static class DepthDemo
{
    [Scene("Depth", "Clusters, nebulae and galaxies with depth")]
    private static IEnumerator Build(Scene scene)
    {
        new SceneObject("Services").Add<ServiceInitializer>(services => services.Groups = [.. StartUp.Groups]);
        SkyScene.BuildGround();
        BaseInterface.Create<BaseInterface>().SceneObject.AddFilling<DepthView>("depth", view => view.MouseControl = true);
        yield break;
    }
}
