using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Builds the services that ask for the running sky as soon as it stands.</summary>
internal sealed class NxProRunApplication : RunApplication
{
    public ServiceInitializer Services { get; set; } = null!;

    /// <summary>Without the catalogue there would be a sky, but a false one.</summary>
    protected override void LoadScenes(IReadOnlyList<string> scenesNames)
    {
        if (SkyObjectsDB.IsMissing)
            new SceneObject("DamagedCatalogue").Add<DamagedCatalogue>();
        else
            base.LoadScenes(scenesNames);
    }

    protected override void SceneLoaded(string sceneName)
    {
        if (sceneName == MainScenes.Sky)
            Services.Initialize(StartUp.AfterTheSky);
        base.SceneLoaded(sceneName);
    }
}
