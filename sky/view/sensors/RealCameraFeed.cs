/*
 * Plays one camera device as a feed: Play opens it in the nearest size it offers, Stop disposes of
 * what was opened, and the picture, permission and news are read from it in between. While nothing
 * is open the texture and the permission are null.
 */
namespace Ostrel.Orvid;

/// <summary>The picture of one of the machine's cameras.</summary>
public sealed class RealCameraFeed(CameraDevice device, int requestedWidth, int requestedHeight) : ICameraFeed
{
    private CameraFeed? _feed;
    private int _frame = -1;

    public Texture? Texture => _feed?.Texture;
    public int VideoRotationAngle => 0;
    public bool VideoVerticallyMirrored => false;
    public (int Width, int Height) RequestedResolution { get; set; } = (requestedWidth, requestedHeight);
    public float RequestedFPS { get; set; }

    /// <summary>False once the camera was pulled out.</summary>
    public bool IsThere => device.IsThere;

    public bool? IsAllowed => _feed?.IsAllowed;

    public bool DidUpdateThisFrame
    {
        get
        {
            // Reads once a frame and keeps the answer, so a second asker in the same frame still
            // hears of the new picture.
            if (_frame != Clock.Frame)
                (_frame, field) = (Clock.Frame, _feed?.Read() == true);
            return field;
        }
    }

    public bool Play()
    {
        Stop();
        // The size really chosen is written back, since callers compute the picture's cut from it.
        var (width, height) = RequestedResolution = CameraFeedFactory.NearestSize(device.Sizes, RequestedResolution);
        _feed = device.Open(width, height, RequestedFPS > 0 ? (int)MathF.Round(RequestedFPS) : 30);
        return _feed != null;
    }

    public void Stop()
    {
        _feed?.Dispose();
        _feed = null;
    }
}
