namespace Ostrel.NoctovaPro;

/// <summary>Shows on a map where on Earth an eclipse or occultation can be seen.</summary>
public sealed class EventVisibilityMapPanel : Panel, INavigationPanel
{
    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready) => ready();

    /// <summary>Whether the map takes drags and the wheel.</summary>
    public bool MapGestures { get; set; } = true;

    /// <param name="completion">Gets the picture and returns it; null when there is none.</param>
    /// <param name="waitForLoadingTimeLimit">Seconds; 0 takes the map as it stands.</param>
    public void MakeMapScreenshot(Action<RenderTarget?>? completion, float waitForLoadingTimeLimit) => completion?.Invoke(null);
}
