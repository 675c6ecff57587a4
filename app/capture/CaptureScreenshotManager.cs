using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The one door through which the program takes pictures of the sky. Whoever has to get ready for them is told before and after.</summary>
public sealed partial class CaptureScreenshotManager : Control, ICaptureScreenshotManager
{
    private BoolState? _temporarilyDisableEffects;

    public event PrepareSkyCapturingEventHandler? PrepareSkyCapturing;

    /// <summary>Comes with the sky.</summary>
    public SkyCapture? SkyCapture
    {
        get => field.IsAlive() ? field : field = SceneObject.FindAny<SkyCapture>();
        set;
    }

    public RenderTarget? CaptureSky()
    {
        if (SkyCapture is not { } capture)
            return null;
        Tell(afterCapture: false);
        try
        {
            return capture.CaptureSky();
        }
        finally
        {
            Tell(afterCapture: true);
        }
    }

    public (Texture? Sky, Texture? WithoutMask, Texture? Reality) CaptureSky(bool captureSkyWithoutMask, bool captureAR, Texture? customARTexture)
    {
        if (SkyCapture is not { } capture)
            return default;
        Tell(afterCapture: false);
        try
        {
            return capture.Capture(captureSkyWithoutMask, captureAR, customARTexture);
        }
        finally
        {
            Tell(afterCapture: true);
        }
    }

    public void CaptureSkyWithHighResolutionCameraImage(bool captureSkyIfCameraIsOff,
        Action<Texture?, Texture?>? completion, Action<Texture?, Texture?>? justCaptured)
    {
        if (SkyCapture is not { } capture)
        {
            completion?.Invoke(null, null);
            return;
        }

        // As soon as the picture is there everybody may go on.
        var isTold = false;
        Tell(afterCapture: false);
        capture.CaptureSkyWithHighResolutionCameraImage(captureSkyIfCameraIsOff, (sky, camera) =>
        {
            if (!isTold)
                Tell(afterCapture: true);
            completion?.Invoke(sky, camera);
        }, (sky, camera) =>
        {
            isTold = true;
            Tell(afterCapture: true);
            justCaptured?.Invoke(sky, camera);
        });
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ServiceInitializer.RegisterInstance<ICaptureScreenshotManager>(this);
        _temporarilyDisableEffects = ServiceInitializer.Instance<ISkySettings>()?.TemporarilyDisableEffects;
    }

    protected override void OnDestroy()
    {
        if (_captureCompletion != null)
            Answer(SharingTypes.None, null);
        else
            Cleanup();
        base.OnDestroy();
        ServiceInitializer.UnregisterInstance<ICaptureScreenshotManager>(this);
    }

    private void Tell(bool afterCapture)
    {
        PrepareSkyCapturing?.Invoke(afterCapture);
        _temporarilyDisableEffects?.Value = !afterCapture;
    }
}
