namespace Ostrel;

/// <summary>The camera behind the sky.</summary>
public interface IDeviceCamera
{
    /// <summary>The answer comes in a later frame.</summary>
    void RequestAuthorization(Action<bool>? completion);
    bool IsAuthorizationGranted { get; }

    /// <summary>Degrees.</summary>
    float FieldOfView(string deviceName);
    void TuneCamera(float duration, float iso, float bias);
}
