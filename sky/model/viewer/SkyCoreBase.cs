namespace Ostrel.Sky;

/// <summary>Where the model and the drawing find the viewer, the observer and the selection. Their owners fill it in; until then it answers nothing.</summary>
public static partial class SkyCoreBase
{
    static SkyCoreBase() => Engine.OnReset(() =>
    {
        GetViewer = null;
        GetSelectedObject = null;
        GetProjectionHighQuality = null;
        GetSimulateLightSpeed = null;
        GetAngleForCaptions = null;
        OnSurfaceEnabled = null;
        OnSurfaceDisabled = null;
        GetNavigator = null;
    });

    public static Func<IViewer?>? GetViewer { get; set; }
    public static Func<SkyObject?>? GetSelectedObject { get; set; }
    public static Func<bool>? GetProjectionHighQuality { get; set; }
    public static Func<bool>? GetSimulateLightSpeed { get; set; }
    public static Func<double>? GetAngleForCaptions { get; set; }

    /// <summary>The drawing of a body appeared or went.</summary>
    public static Action<Component>? OnSurfaceEnabled { get; set; }
    public static Action<Component>? OnSurfaceDisabled { get; set; }
    public static Func<INavigator?>? GetNavigator { get; set; }

    public static IViewer? Viewer => GetViewer?.Invoke();
    public static SkyObject? SelectedObject => GetSelectedObject?.Invoke();
    public static INavigator? Navigator => GetNavigator?.Invoke();

    public static bool ProjectionHighQuality => GetProjectionHighQuality?.Invoke() ?? false;

    /// <summary>Whether bodies stand where their light left them.</summary>
    public static bool SimulateLightSpeed => GetSimulateLightSpeed?.Invoke() ?? false;

    /// <summary>Degrees by which names are turned.</summary>
    public static double AngleForCaptions => GetAngleForCaptions?.Invoke() ?? 0;

    /// <summary>Whether somebody looks at the object, so that its pictures stay.</summary>
    public static bool IsBusy(SkyObject obj, IInfoState? infoState) =>
        obj.IsEqualTo(SelectedObject) || obj.IsEqualTo(Viewer?.TrackedObject) || obj.IsEqualTo(infoState?.SkyObject) || obj.IsEqualTo(infoState?.PrevSkyObject);

    public static void SurfaceEnabled(Component surface) => OnSurfaceEnabled?.Invoke(surface);
    public static void SurfaceDisabled(Component surface) => OnSurfaceDisabled?.Invoke(surface);
}
