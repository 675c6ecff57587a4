using System.Collections;

namespace Ostrel;

/// <summary>Loads the scenes of the program behind the loading screen, hands over to them, and leaves with the boot scene.</summary>
/// <remarks>Every step may be replaced by the program's own class.</remarks>
public class RunApplication : Component
{
    private const int LoadingFrameRate = 10;
    private const int RunningFrameRate = 60;

    // Where a scene stops whose activation is held.
    private const float ReadyToActivate = 0.9f;

    private readonly Dictionary<string, float> _progress = [];
    private ILoadingControl? _loadingControl;
    private double _startLoadingTime;

    /// <summary>Carries the <see cref="ILoadingControl"/>.</summary>
    public SceneObject? LoadingControlObject { get; set; }

    /// <summary>Shortest time in seconds from the begin of loading to the end of the loading screen.</summary>
    public virtual float MinLoadingTime { get; set; } = 1;

    public virtual IReadOnlyList<string> ScenesToLoad { get; set; } = [];
    public virtual bool IsLoading { get; protected set; }

    /// <summary>Whether loading may begin.</summary>
    public virtual bool IsReady => true;

    /// <summary>Mean over all scenes.</summary>
    public virtual float TotalProgress => _progress.Values.Average();

    protected virtual ILoadingControl? LoadingControl
    {
        get
        {
            _loadingControl ??= LoadingControlObject?.Get<ILoadingControl>();
            if (_loadingControl is null)
                Log.Error("No implementation of ILoadingControl");
            return _loadingControl;
        }
    }

    /// <summary>Notes in the reports which kind of start this is.</summary>
    protected virtual void Init()
    {
        var isNew = Versions.IsNewVersionLaunch;
        var isFirst = Versions.PreviousVersion is { Major: 0, Minor: 0 };
        CrashReporterHelper.SetCustomKey("Launch", !isNew ? "regular" : isFirst ? "first" : "update");
    }

    protected override void OnCreate()
    {
        // Loading gets the time that pictures would take.
        Engine.FrameRate = LoadingFrameRate;
        Init();
    }

    protected override void OnUpdate()
    {
        if (IsLoading || !IsReady)
            return;
        IsLoading = true;
        LoadingControl?.Show(() => LoadScenes(ScenesToLoad));
    }

    /// <summary>All at the same time.</summary>
    protected virtual void LoadScenes(IReadOnlyList<string> scenesNames)
    {
        _startLoadingTime = Clock.Real;
        foreach (var name in scenesNames)
            _progress[name] = 0;
        foreach (var name in scenesNames)
            Run(LoadScene(name));
    }

    protected virtual IEnumerator LoadScene(string sceneName)
    {
        if (Begin(sceneName) is not { } load)
            yield break;
        load.Hold = true;
        load.Completed += () =>
        {
            // The first scene to arrive is where new objects go.
            if (!ScenesToLoad.Contains(Scenes.Active.Name))
                Scenes.Active = load.Scene;
        };
        while (!load.IsDone)
        {
            UpdateProgress(sceneName, load.Progress);
            yield return Wait.EndOfFrame;
            if (load.Progress >= ReadyToActivate)
                load.Hold = false;
            yield return null;
        }
        SceneLoaded(sceneName);
    }

    protected virtual void UpdateProgress(string sceneName, float progress)
    {
        _progress[sceneName] = progress;
        LoadingControl?.UpdateProgress(TotalProgress);
    }

    protected virtual void SceneLoaded(string sceneName)
    {
        _progress[sceneName] = 1;
        if (TotalProgress >= 1)
            Run(WaitAndPerformTransition());
    }

    protected virtual void PerformTransition()
    {
        Engine.FrameRate = RunningFrameRate;

        // What has been loaded stays: sorted out now, it doesn't lengthen a collection in the middle of a flight. It grows old by two steps.
        for (var step = 0; Engine.IsWatched && step < 2; step++)
            GC.Collect(1);
        Log.Info(FormattableString.Invariant($"All scenes stand after {Clock.Real:0.0} s"));
        LoadingControl?.Hide(DestroyScene);
    }

    /// <summary>The services stay: their object survives scenes.</summary>
    protected virtual void DestroyScene()
    {
        var boot = SceneObject.Scene;
        _loadingControl = null;
        LoadingControlObject?.Destroy();
        SceneObject.Destroy();
        boot.Unload();
    }

    /// <summary>Without one of its scenes the program can't go on, and would show the loading screen for ever.</summary>
    private static SceneLoad? Begin(string sceneName)
    {
        try
        { return Scenes.Load(sceneName); }
        catch (Exception e)
        {
            Log.Error($"The scene {sceneName} can't be loaded: {e.Message}");
            Environment.ExitCode = 1;
            Engine.Quit();
            return null;
        }
    }

    private IEnumerator WaitAndPerformTransition()
    {
        var rest = MinLoadingTime - (Clock.Real - _startLoadingTime);
        if (rest > 0)
            yield return Wait.RealSeconds((float)rest);
        PerformTransition();
    }
}
