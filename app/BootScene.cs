using System.Collections;

namespace Ostrel.NoctovaPro;

/// <summary>The scene that the program starts with: it builds the services, shows the loading screen, and brings in the others.</summary>
internal static class BootScene
{
    public const string Name = "Boot";

    [Scene(Name)]
    private static IEnumerator Build(Scene scene)
    {
        var services = new SceneObject("Services").Add<ServiceInitializer>(it => it.Groups = [.. StartUp.Groups]);
        var screen = new SceneObject("LoadingScreen");
        screen.Add<LoadingControl>();
        new SceneObject("Boot").Add<NxProRunApplication>(boot =>
        {
            boot.Services = services;
            boot.ScenesToLoad = [MainScenes.Sky, MainScenes.Interface];
            boot.LoadingControlObject = screen;
        });
        yield break;
    }
}
