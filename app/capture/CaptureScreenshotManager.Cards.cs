using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Cards that are shared, made out of sight.
public sealed partial class CaptureScreenshotManager
{
    private ISharingControl? _control;

    public void Capture(IPanelState state, ScreenshotCapturedHandler completion)
    {
        Log.Error($"SharingManager.Capture: sharing control of type {state.PanelType?.Name} can't be created");
        completion(false, state, null, null, SharingTypes.None, default);
    }

    /// <summary>Takes the card away, and with it all that it holds.</summary>
    public void Cleanup()
    {
        _control?.SelfCleanup();
        _control?.RootControl.SceneObject.Destroy();
        _control = null;
        Sharing.ScreenshotCameras = [];
    }
}
