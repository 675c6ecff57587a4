using System.Collections;

namespace Ostrel.NoctovaPro;

/// <summary>The two scenes of the running program. Every part adds builders of its own for what it shows there.</summary>
internal static class MainScenes
{
    public const string Sky = "Sky";
    public const string Interface = "Interface";

    [Scene(Sky)]
    private static IEnumerator BuildSky(Scene scene)
    {
        yield break;
    }

    [Scene(Interface)]
    private static IEnumerator BuildInterface(Scene scene)
    {
        new SceneObject("SkyTouches").Add<SkyTouches>();
        yield break;
    }
}
