using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Builds the services behind the program's name, and those that ask for the running sky as soon as it stands.</summary>
internal sealed class NxProRunApplication : RunApplication
{
    private ServiceInitializer? _services;
    private bool _isNameDrawn;

    protected override void OnUpdate()
    {
        if (!_isNameDrawn)
        {
            _isNameDrawn = true;
            return;
        }

        if (_services == null)
        {
            _services = new SceneObject("Services").Add<ServiceInitializer>(it => it.Groups = [.. StartUp.Groups]);
            base.Init();
        }

        base.OnUpdate();
    }

    /// <summary>Asks the services, so it has to wait for them.</summary>
    protected override void Init() { }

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
            _services!.Initialize(StartUp.AfterTheSky);
        base.SceneLoaded(sceneName);
    }
}
