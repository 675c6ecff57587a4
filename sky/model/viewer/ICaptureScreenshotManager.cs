namespace Ostrel.Sky;

/// <summary>Who takes pictures of the sky tells those who have to get ready for them.</summary>
public interface ICaptureScreenshotManager
{
    /// <summary>Raised with false before the sky is pictured and with true afterwards.</summary>
    event Action<bool> PrepareSkyCapturing;
}
