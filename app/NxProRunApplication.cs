using System.Collections;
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
            // The program itself has begun with it beside its window.
            if (!StartUp.IsPrepared)
                StartUp.Prepare();
            SkyResources.Prepare();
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
            new SceneObject("Message").Add<PlainMessage>(static it => it.Text = "CATALOGUE_DAMAGED");
        else
            base.LoadScenes(scenesNames);
    }

    protected override void PerformTransition()
    {
        Run(Steps());

        IEnumerator Steps()
        {
            // The sky's first picture takes long: a driver gets ready for each new kind of drawing. It is made behind the program's name.
            if (Gpu.IsOpen)
                yield return Wait.EndOfFrame;

            // A newcomer shall see the intro first, and not the main screen behind it.
            while (ServiceInitializer.Instance<NavigationManager>() is { IsTransitInProgress: true })
                yield return null;
            base.PerformTransition();
        }
    }

    /// <summary>The program's name has faded away.</summary>
    protected override void DestroyScene()
    {
        base.DestroyScene();
        if (Platform.IsOnDesktop)
            Dispatcher.Instance?.Run(Rehearsal.Run());
    }

    protected override void SceneLoaded(string sceneName)
    {
        if (sceneName == MainScenes.Sky)
        {
            // It takes part only where the sky runs by itself.
            SceneObject.FindAny("/" + nameof(FakeInterface))?.Active = false;
            _services!.Initialize(StartUp.AfterTheSky);
        }

        base.SceneLoaded(sceneName);
    }
}
