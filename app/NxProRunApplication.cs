using System.Collections;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Builds the services behind the program's name, and those that ask for the running sky as soon as it stands.</summary>
internal sealed class NxProRunApplication : RunApplication
{
    // Of the calendars, the curves and the lists: the first screens that most people open.
    private static readonly string[] _shadersOfScreens = ["moon-phase", "day-rings", "day-band", "path+HALVES", "sprite+LIGHT", "text+WORLD_MASK"];

    private ServiceInitializer? _services;
    private bool _isNameDrawn;

    protected override void OnUpdate()
    {
        if (!_isNameDrawn)
        {
            _isNameDrawn = true;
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
            new SceneObject("DamagedCatalogue").Add<DamagedCatalogue>();
        else
            base.LoadScenes(scenesNames);
    }

    /// <summary>The first panel would wait for what is done here behind the program's name.</summary>
    protected override void PerformTransition()
    {
        Run(Steps());

        IEnumerator Steps()
        {
            if (Gpu.IsOpen)
                yield return Rehearse();

            // A newcomer shall see the intro first, and not the main screen behind it.
            while (ServiceInitializer.Instance<NavigationManager>() is { IsTransitInProgress: true })
                yield return null;
            base.PerformTransition();
        }

        IEnumerator Rehearse()
        {
            // A driver gets ready for a new kind of picture when it is first drawn.
            yield return Wait.EndOfFrame;
            if (ServiceInitializer.Instance<ICaptureScreenshotManager>()?.CaptureSky() is { } sky)
            {
                // So many are in use at once.
                var blurred = new RenderTarget?[3];
                for (var i = 0; i < blurred.Length; i++)
                    blurred[i] = ServiceInitializer.Instance<Effects>()?.Blur(sky, isTempResult: true, 2, 1, 0.01f, respectAlpha: true);
                Array.ForEach(blurred, static one => one?.Return());
                sky.Return();
            }

            foreach (var shader in _shadersOfScreens)
                Shader.Find(shader);
            ServiceInitializer.Instance<NavigationManager>()?.RehearsePanel(
                new VisibleTonightViewState(NavigationSource.None, DirectionSelectionStatus.None, default, default, restoreTime: false),
                static panel => panel.ShowExamples());
        }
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
