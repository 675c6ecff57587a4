using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>Lets the sky be drawn as over a camera's picture, and behind a mask, until it is disposed.</summary>
internal sealed class CameraGround : IDisposable
{
    private readonly RealityPlaneState? _plane;
    private readonly ISkySettings? _settings;

    /// <param name="picture">Without one the sky stays as it is.</param>
    public CameraGround(Texture? picture, Texture? mask)
    {
        if (picture == null)
            return;
        _plane = ServiceInitializer.Instance<IRealityPlaneState>() as RealityPlaneState;
        _settings = ServiceInitializer.Instance<ISkySettings>();
        _plane?.Effects = true;
        _settings?.SkyMask = mask;
    }

    public void Dispose()
    {
        _plane?.Effects = false;
        _settings?.SkyMask = null;
    }
}
