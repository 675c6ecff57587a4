namespace Ostrel.Sky;

/// <summary>Where the model and the drawing find the viewer, the observer and the selection. Their owners fill it in; until then it answers nothing.</summary>
public static class SkyCoreBase
{
    static SkyCoreBase() => Engine.OnReset(() => (GetViewer, GetSelectedObject, GetSimulateLightSpeed, GetAngleForCaptions, GetNavigator) = (null, null, null, null, null));

    public static Func<IViewer?>? GetViewer { get; set; }
    public static Func<SkyObject?>? GetSelectedObject { get; set; }
    public static Func<bool>? GetSimulateLightSpeed { get; set; }
    public static Func<double>? GetAngleForCaptions { get; set; }
    public static Func<INavigator?>? GetNavigator { get; set; }

    public static IViewer? Viewer => GetViewer?.Invoke();
    public static SkyObject? SelectedObject => GetSelectedObject?.Invoke();
    public static INavigator? Navigator => GetNavigator?.Invoke();

    /// <summary>Whether bodies stand where their light left them.</summary>
    public static bool SimulateLightSpeed => GetSimulateLightSpeed?.Invoke() ?? false;

    /// <summary>Degrees by which names are turned.</summary>
    public static double AngleForCaptions => GetAngleForCaptions?.Invoke() ?? 0;

    /// <summary>Whether somebody looks at the object, so that its pictures stay.</summary>
    public static bool IsBusy(SkyObject obj, IInfoState? infoState) =>
        obj == SelectedObject || obj == Viewer?.TrackedObject || (infoState != null && (obj == infoState.SkyObject || obj == infoState.PrevSkyObject));
}
