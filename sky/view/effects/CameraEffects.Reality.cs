using Ostrel.Orvid;

namespace Ostrel.NoctovaPro;

// The live picture of the device's camera: drawn into a target of its own while effects run, to stand behind the sky.
public sealed partial class CameraEffects
{
    private IRealityPlane? _realityPlane;
    private RenderTarget? _realityPicture;

    private void FollowReality()
    {
        _realityPlane ??= ServiceInitializer.Instance<IRealityPlane>();
        var isOpen = _realityPlane is { Opened: true };
        if (isOpen && (_realityPicture?.Width, _realityPicture?.Height) == (SkyScreen.Width, SkyScreen.Height))
            return;
        ReleaseReality();
        if (!isOpen)
            return;
        _realityPicture = RenderTarget.Take(SkyScreen.Width, SkyScreen.Height);
        foreach (var camera in _realityPlane!.Cameras)
        {
            camera.Target = _realityPicture;
            // Later on it draws by itself.
            if (camera.IsRunning)
                camera.Render();
        }
    }

    private void ReleaseReality()
    {
        if (_realityPicture == null)
            return;
        foreach (var camera in _realityPlane!.Cameras)
            camera.Target = null;
        Release(ref _realityPicture);
    }
}
