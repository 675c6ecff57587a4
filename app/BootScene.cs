using System.Collections;

namespace Ostrel.NoctovaPro;

/// <summary>The scene that the program starts with: it builds the services, shows the loading screen, and brings in the others.</summary>
internal static class BootScene
{
    public const string Name = "Boot";

    [Scene(Name)]
    private static IEnumerator Build(Scene scene)
    {
        Utils.SupportedScales = [1, 1.5f, 2, 2.5f, 3, 3.5f, 4];
        new SceneObject("Services").Add<ServiceInitializer>(services => services.Groups = [.. StartUp.Groups]);
        var screen = new SceneObject("LoadingScreen");
        screen.Add<LoadingScreen>();
        new SceneObject("Boot").Add<RunApplication>(boot =>
        {
            boot.ScenesToLoad = [MainScenes.Sky, MainScenes.Interface];
            boot.LoadingControlObject = screen;
        });
        yield break;
    }
}
