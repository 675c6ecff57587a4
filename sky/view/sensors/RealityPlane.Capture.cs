using System.Collections;

namespace Ostrel.Orvid;

// A still picture of what the camera sees, as it is cut on the screen but in the camera's own pixels.
public sealed partial class RealityPlane
{
    /// <summary>Pictures to let pass after a change of size: webcams adjust themselves anew.</summary>
    public const int CameraConfigurationChangeFrameCount = 20;

    private const double LongestWaitSeconds = 3;

    private bool _capturingImage;

    /// <param name="useHighestResolutionCameraConfiguration">Switches to the camera's largest pictures meanwhile.</param>
    /// <param name="onScreenContent">The picture is meant for the sky on the screen.</param>
    /// <param name="completion">Called once, with none when there is no picture. The texture is the caller's.</param>
    /// <param name="justCaptured">Called with the picture before the camera goes back to its usual size.</param>
    public void CaptureImage(
        bool useHighestResolutionCameraConfiguration, bool onScreenContent, Action<Texture?>? completion, Action<Texture>? justCaptured = null)
    {
        if (completion == null)
            return;
        if (!Opened || _capturingImage)
        {
            completion(null);
            return;
        }

        (_suppressCameraResolutionSearch, _capturingImage) = (true, true);
        Dispatcher.Add(Capture(useHighestResolutionCameraConfiguration, onScreenContent, completion, justCaptured));
    }

    /// <summary>Its size and rate while a picture runs.</summary>
    public CameraSize? GetCurrentCameraConfiguration() => _wct is { } feed
        ? new(feed.RequestedResolution.Width, feed.RequestedResolution.Height, MathF.Round(feed.RequestedFPS))
        : null;

    /// <summary>False while nothing runs.</summary>
    public bool SetCameraConfiguration(CameraSize size)
    {
        if (_wct is not { } feed)
            return false;
        if (size == GetCurrentCameraConfiguration())
            return true;
        Log.Info($"RealityPlane: {size.Width} x {size.Height}, {size.FramesPerSecond} a second");
        feed.Stop();
        (feed.RequestedResolution, feed.RequestedFPS) = ((size.Width, size.Height), size.FramesPerSecond);
        if (feed.Play())
        {
            UpdateSceneObjects(feed);
            return true;
        }

        Fail(OrvidError.CameraUnavailable);
        return false;
    }

    /// <summary>Switches to the largest pictures; null where the camera has no choice.</summary>
    public CameraSize? SetHighestResolutionCameraConfiguration()
    {
        if (_sizes is not { Count: > 0 } sizes || GetCurrentCameraConfiguration() is not { } now)
            return null;
        Log.Info("RealityPlane.SetHighestResolutionCameraConfiguration: "
            + $"Count: {sizes.Count} Configs: {string.Join(" | ", sizes.Select(static size => $"{size.Width} x {size.Height} @ {size.FramesPerSecond}"))}");
        var best = sizes.MaxBy(size => size.Pixels);
        if ((best.Width, best.Height) == (now.Width, now.Height))
            return now;
        best = best with { FramesPerSecond = MathF.Round(best.FramesPerSecond) };
        return SetCameraConfiguration(best) ? best : null;
    }

    private IEnumerator Capture(bool highest, bool onScreen, Action<Texture?> completion, Action<Texture>? justCaptured)
    {
        var (before, best) = (GetCurrentCameraConfiguration(), (CameraSize?)null);
        var field = onScreen ? FieldOfView : 0;
        var isReady = true;
        if (highest && (best = SetHighestResolutionCameraConfiguration()) != null)
        {
            var frames = new FrameWait(this);
            while (frames.GoesOn)
                yield return null;
            isReady = frames.HasSucceeded;
        }

        var isLarger = best is { } now && before is { } old && (now.Width, now.Height) != (old.Width, old.Height);
        if (isLarger && field > 0)
            Log.Info($"RealityPlane.CaptureImage: FOV {field} -> {FieldOfView} | 1");
        var picture = isReady && _wct != null ? SimpleCaptureImageViaCameraRender() : null;
        if (picture != null)
            justCaptured?.Invoke(picture);
        if (isLarger && SetCameraConfiguration(before!.Value))
        {
            var frames = new FrameWait(this);
            while (frames.GoesOn)
                yield return null;
        }

        _capturingImage = false;
        completion(picture);
    }

    /// <summary>The picture itself, whatever colours the interface has.</summary>
    public void Draw(RenderTarget target)
    {
        _renderer.Material!.Set(_tinted, _plain);
        foreach (var camera in Cameras)
        {
            var before = camera.Target;
            camera.Target = target;
            camera.Render();
            camera.Target = before;
        }

        Tint();
    }

    private Texture SimpleCaptureImageViaCameraRender()
    {
        var (width, height) = Cover(_wct!).Seen;
        var target = RenderTarget.Take(width, height, 0);
        Draw(target);
        var picture = target.Read(PixelFormat.Rgb8);
        target.Return();
        return picture;
    }

    /// <summary>Lets some pictures pass, as long as any come.</summary>
    private sealed class FrameWait(RealityPlane plane)
    {
        private readonly ICameraFeed? _feed = plane._wct;
        private readonly double _start = Clock.Real;
        private int _left = CameraConfigurationChangeFrameCount;

        public bool HasSucceeded => _left == 0;

        /// <summary>Asked once a frame.</summary>
        public bool GoesOn
        {
            get
            {
                if (_feed == null || plane._wct != _feed || Clock.Real - _start > LongestWaitSeconds)
                    return false;
                if (_feed.DidUpdateThisFrame)
                    _left--;
                return _left > 0;
            }
        }
    }
}
