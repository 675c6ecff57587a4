using System.Collections;

namespace Ostrel.NoctovaPro;

/// <summary>The scene that the program starts with: it shows the loading screen, builds the services, and brings in the others.</summary>
internal static class BootScene
{
    public const string Name = "Boot";

    [Scene(Name)]
    private static IEnumerator Build(Scene scene)
    {
        var screen = new SceneObject("LoadingScreen");
        screen.Add<LoadingControl>();
        new SceneObject("Boot").Add<NxProRunApplication>(boot =>
        {
            boot.ScenesToLoad = [MainScenes.Sky, MainScenes.Interface];
            boot.LoadingControlObject = screen;
            // It has stood while the services were made.
            boot.MinLoadingTime = 0;
        });
        yield break;
    }
}
