namespace Ostrel.Sky;

/// <param name="success">A file has been written.</param>
/// <param name="previewPath">For the preview in the program.</param>
/// <param name="sharingPath">For whom it is shared with; the same file except for sky curves.</param>
/// <param name="frameInsets">Of the card's frame in the preview.</param>
public delegate void ScreenshotCapturedHandler(bool success, IPanelState state,
    string? previewPath, string? sharingPath, SharingTypes sharingType, Insets frameInsets);

/// <param name="afterCapture">False just before the sky is pictured, true just after.</param>
public delegate void PrepareSkyCapturingEventHandler(bool afterCapture);

/// <summary>Takes pictures of the sky and of cards for sharing, and tells those who have to get ready for them.</summary>
public interface ICaptureScreenshotManager
{
    /// <summary>Makes the card of a share state into a picture file. One at a time.</summary>
    void Capture(IPanelState state, ScreenshotCapturedHandler completion);

    /// <summary>The sky as it is shown now, none when there is no sky. The caller returns the target.</summary>
    RenderTarget? CaptureSky();

    /// <summary>
    /// The sky, the sky without the mask of the user, and the live camera picture, which the given one replaces. The caller disposes of them.
    /// </summary>
    (Texture? Sky, Texture? WithoutMask, Texture? Reality) CaptureSky(bool captureSkyWithoutMask, bool captureAR, Texture? customARTexture);

    /// <summary>The sky and a camera picture of full size.</summary>
    /// <param name="justCaptured">The pictures are taken; the camera's may still be on its way.</param>
    void CaptureSkyWithHighResolutionCameraImage(bool captureSkyIfCameraIsOff,
        Action<Texture?, Texture?>? completion, Action<Texture?, Texture?>? justCaptured);

    event PrepareSkyCapturingEventHandler PrepareSkyCapturing;
}
