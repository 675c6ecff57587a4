namespace Ostrel.Orvid;

/// <summary>The moving picture of a camera, which may stand behind the sky.</summary>
public interface ICameraFeed
{
    /// <summary>The last picture; none before the first.</summary>
    Texture? Texture { get; }

    /// <summary>Degrees by which the camera's picture has to be turned.</summary>
    int VideoRotationAngle { get; }
    bool VideoVerticallyMirrored { get; }

    /// <summary>Both count from the next <see cref="Play"/> on.</summary>
    (int Width, int Height) RequestedResolution { get; set; }
    float RequestedFPS { get; set; }

    /// <summary>False if the camera doesn't start, for example because another program has it.</summary>
    bool Play();
    void Stop();

    /// <summary>Unknown while the system is asking the user.</summary>
    bool? IsAllowed => true;

    /// <summary>A new picture has come in this frame.</summary>
    bool DidUpdateThisFrame { get; }
}
