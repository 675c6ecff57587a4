namespace Ostrel.Orvid;

/// <summary>The picture of one of the machine's cameras.</summary>
public sealed class RealCameraFeed(CameraDevice device, int requestedWidth, int requestedHeight) : ICameraFeed
{
    private CameraFeed? _feed;
    private int _frame = -1;

    public Texture? Texture => _feed?.Texture;
    public int videoRotationAngle => 0;
    public bool videoVerticallyMirrored => false;
    public (int Width, int Height) requestedResolution { get; set; } = (requestedWidth, requestedHeight);
    public float requestedFPS { get; set; }

    /// <summary>False once the camera was pulled out.</summary>
    public bool IsThere => device.IsThere;

    public bool? IsAllowed => _feed?.IsAllowed;

    public bool DidUpdateThisFrame
    {
        get
        {
            if (_frame != Clock.Frame)
                (_frame, field) = (Clock.Frame, _feed?.Read() == true);
            return field;
        }
    }

    public bool Play()
    {
        Stop();
        var (width, height) = requestedResolution = CameraFeedFactory.NearestSize(device.Sizes, requestedResolution);
        _feed = device.Open(width, height, requestedFPS > 0 ? (int)MathF.Round(requestedFPS) : 30);
        return _feed != null;
    }

    public void Stop()
    {
        _feed?.Dispose();
        _feed = null;
    }
}
