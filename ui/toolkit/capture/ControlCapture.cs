namespace Ostrel;

/// <summary>Draws one control into a picture, where it stands or alone. Who gets a target returns it.</summary>
public sealed class ControlCapture : Control
{
    /// <summary>Its own camera; made when none is given.</summary>
    public Camera? Cam { get; set; }

    /// <summary>How far before and behind its plane a control is seen.</summary>
    public float ClippingPlaneValue { get; set; } = 10_000;

    /// <summary>The control where it stands, with all that lies there on its layer and the additional ones.</summary>
    public RenderTarget? CaptureInPlace(Control? control, bool isTempResult, float downsample, IReadOnlyList<string>? additionalLayers) =>
        throw new NotImplementedException();

    /// <summary>The control moved before the camera, away from all others, and back.</summary>
    /// <param name="captureNestedCameras">Lists in it are drawn too.</param>
    public RenderTarget? CaptureIsolated(Control? control, bool isTempResult, float downsample, bool captureNestedCameras) => throw new NotImplementedException();
}
