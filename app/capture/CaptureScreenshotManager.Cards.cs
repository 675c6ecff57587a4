using System.Collections;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Cards that are shared. Each is made out of sight, on a layer that only its own camera sees, and taken away when its picture is written.
public sealed partial class CaptureScreenshotManager
{
    /// <summary>Seconds that a card may wait for what it shows.</summary>
    private const float DELAY_BEFORE_FORCED_SHARING_CAPTURE = 2;

    /// <summary>Seconds after which a card that never became a picture is given up.</summary>
    private const float LongestCapture = 8;
    private const string Cards = "Templates/Sharing/", PictureName = "tavoroimage.png", Preview = "preview_";

    private Camera? _sharingCamera;
    private ISharingControl? _control;
    private ScreenshotCapturedHandler? _captureCompletion;
    private IPanelState? _state;
    private Routine? _forcedSharingCaptureRoutine;
    private Routine? _givingUp;
    private string? _previewPath;

    /// <summary>Pixels of the next card's picture.</summary>
    public (int Width, int Height) ScreenshotSize { get; private set; } = (BaseSharing.DefaultSharingSize, BaseSharing.DefaultSharingSize);

    /// <summary>
    /// For whoever works on a card: it stays in the window after its picture is taken, and the picture lies beside the folder of the program's data.
    /// </summary>
    public bool DebugSharing { get; set; }

    /// <remarks>The completion always comes, once, in this call or a later frame.</remarks>
    public void Capture(IPanelState state, ScreenshotCapturedHandler completion)
    {
        if (DebugSharing && _captureCompletion == null)
            Cleanup();
        if (_control != null)
        {
            (state as ISharingState)?.Free();
            completion(false, state, null, null, SharingTypes.None, default);
            return;
        }

        (_state, _captureCompletion, _previewPath) = (state, completion, null);
        ScreenshotSize = (BaseSharing.DefaultSharingSize, BaseSharing.DefaultSharingSize);
        if (state is SharingSkyCurveState { Texture: null } curve && !TakeSky(curve))
        {
            Answer(SharingTypes.None, null);
            return;
        }

        _control = Create(state.PanelType);
        if (_control == null)
        {
            Log.Error($"SharingManager.Capture: sharing control of type {state.PanelType?.Name} can't be created");
            Answer(SharingTypes.None, null);
            return;
        }

        _control.ControlIsReady += OnControlIsReady;
        _forcedSharingCaptureRoutine = Run(ForceCapture());
        _givingUp = Run(GiveUp());
        try
        {
            _control.SetState(state, isPreview: state is SharingSkyCurveState);
        }
        catch (Exception e)
        {
            // The next card must not wait for this one.
            Log.Error($"The card {state.PanelType!.Name} can't be filled: {e}");
            Answer(SharingTypes.None, null);
        }
    }

    /// <summary>Takes the card away, and with it all that it holds.</summary>
    public void Cleanup()
    {
        Stop(_forcedSharingCaptureRoutine);
        Stop(_givingUp);
        (_forcedSharingCaptureRoutine, _givingUp) = (null, null);
        _control?.SelfCleanup();
        _control?.RootControl.SceneObject.Destroy();
        _control = null;
        Sharing.ScreenshotCameras = [];
    }

    private bool TakeSky(SharingSkyCurveState state)
    {
        var (sky, _, reality) = CaptureSky(captureSkyWithoutMask: false, captureAR: true, customARTexture: null);
        reality?.Dispose();
        if (sky == null)
        {
            Log.Error("CaptureScreenshotManager.CaptureSkyCurve: " + (SkyCapture == null ? "SkyViewer does not exist" : "Capture failed"));
            return false;
        }

        (state.Texture, ScreenshotSize) = (sky, (sky.Width, sky.Height));
        return true;
    }

    private ISharingControl? Create(Type? type)
    {
        if (type == null || Resources.Load<Template>(Cards + type.Name) is not { } template)
            return null;

        // The card fills this control, which stands in the middle of the window. Beside an odd window its pixels would lie between those of the picture.
        (ForcedScale, DesignSize) = (1, new(ScreenshotSize.Width, ScreenshotSize.Height));
        BorderMin = new((Screen.Width - ScreenshotSize.Width) % 2, (Screen.Height - ScreenshotSize.Height) % 2);
        Layout(Parent);
        var card = template.Create(SceneObject);
        UIUtils.ChangeStyleRecursively(card, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return card.Get<ISharingControl>();
    }

    private IEnumerator ForceCapture()
    {
        yield return Wait.Seconds(DELAY_BEFORE_FORCED_SHARING_CAPTURE);
        _forcedSharingCaptureRoutine = null;
        _control?.ForcedCapture();
    }

    /// <summary>Whoever waits for an answer gets one, whatever has become of the card.</summary>
    private IEnumerator GiveUp()
    {
        yield return Wait.Seconds(LongestCapture);
        _givingUp = null;
        Log.Error($"The card {_state?.PanelType?.Name} never became a picture");
        Answer(SharingTypes.None, null);
    }

    private void OnControlIsReady(SharingTypes sharingType)
    {
        if (_control is not { IsReady: true } control)
            return;
        Stop(_forcedSharingCaptureRoutine);
        _forcedSharingCaptureRoutine = null;
        Run(Picture(control, sharingType));
    }

    private IEnumerator Picture(ISharingControl control, SharingTypes sharingType)
    {
        try
        {
            Prepare();
        }
        catch (Exception e)
        {
            Log.Error($"The card {_state?.PanelType?.Name} can't be laid out", e);
            Answer(SharingTypes.None, null);
            yield break;
        }

        var isPreview = _state is SharingSkyCurveState && _previewPath == null;
        var path = PicturePath(isPreview ? Preview : "");
        yield return Sharing.Instance.CaptureScreenshot(null, null, path, ScreenshotSize.Width, ScreenshotSize.Height);
        Log.Info("SharingController.ScreenCaptured: " + path);
        if (!isPreview || !File.Exists(path))
        {
            Answer(sharingType, File.Exists(path) ? path : null);
            yield break;
        }

        _previewPath = path;
        _forcedSharingCaptureRoutine = Run(ForceCapture());
        control.TransformFromPreviewToSharing();
    }

    /// <summary>In a folder of its own, unless something is in its way.</summary>
    private string PicturePath(string prefix)
    {
        var folder = DebugSharing ? Path.GetDirectoryName(Paths.PersistentDataPath)! : Paths.TemporaryCachePath;
        var path = Path.Combine(folder, "sharing", prefix + PictureName);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            return path;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("CaptureScreenshotManager.CaptureScreenshot: Can't create directory for screenshot: " + path);
            return Path.Combine(folder, prefix + "screenshot.png");
        }
    }

    /// <summary>Lays the card out for the last time, and turns the camera to it.</summary>
    private void Prepare()
    {
        Layout(Parent);
        _sharingCamera ??= new SceneObject("SharingCamera", SceneObject).Add<Camera>(camera =>
        {
            (camera.Enabled, camera.Orthographic, camera.Clear, camera.Background) = (false, true, Clear.Color, new(0, 0, 0));
            (camera.Near, camera.Far) = (-10_000, 10_000);
            camera.Layers.Add(BaseSharing.OwnLayer);
        });
        _sharingCamera.SceneObject.Position = new(PixelPosition.X, PixelPosition.Y, 0);
        _sharingCamera.HalfHeight = ScreenshotSize.Height / 2f;
        Sharing.ScreenshotCameras = [_sharingCamera];
    }

    private void Answer(SharingTypes sharingType, string? path)
    {
        var (completion, state, preview) = (_captureCompletion, _state!, _previewPath ?? path);
        var insets = _control?.FrameInsets(_previewPath != null) ?? default;
        if (!DebugSharing)
            Cleanup();
        (state as ISharingState)?.Free();
        (_captureCompletion, _state, _previewPath) = (null, null, null);
        completion?.Invoke(path != null, state, preview, path, sharingType, insets);
    }
}
