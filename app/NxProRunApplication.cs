namespace Ostrel.NoctovaPro;

/// <summary>Builds the services that ask for the running sky as soon as it stands.</summary>
internal sealed class NxProRunApplication : RunApplication
{
    public ServiceInitializer Services { get; set; } = null!;

    protected override void SceneLoaded(string sceneName)
    {
        if (sceneName == MainScenes.Sky)
            Services.Initialize(StartUp.AfterTheSky);
        base.SceneLoaded(sceneName);
    }
}
