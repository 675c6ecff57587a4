namespace Ostrel.Orvid;

/// <summary>A camera that sees what it is given: for tests, samples and machines without one.</summary>
public sealed class FakeCameraFeed : ICameraFeed
{
    public Texture? Texture { get; set; }
    public int VideoRotationAngle { get; set; }
    public bool VideoVerticallyMirrored { get; set; }
    public (int Width, int Height) RequestedResolution { get; set; }
    public float RequestedFPS { get; set; } = 30;
    public bool DidUpdateThisFrame { get; set; }

    /// <summary>Whether it starts when it is asked to.</summary>
    public bool CanPlay { get; set; } = true;
    public bool IsPlaying { get; private set; }

    public bool Play() => IsPlaying = CanPlay;
    public void Stop() => IsPlaying = false;
}
