namespace Ostrel;

/// <summary>The camera behind the sky.</summary>
public interface IDeviceCamera
{
    /// <summary>The answer comes in a later frame.</summary>
    void RequestAuthorization(Action<bool>? completion);
    bool IsAuthorizationGranted { get; }

    /// <summary>Along the width of its picture, in degrees.</summary>
    float FieldOfView(string deviceName);

    /// <summary>Remembers for this camera what the user has found by hand.</summary>
    void KeepFieldOfView(string deviceName, float degrees);
    void TuneCamera(float duration, float iso, float bias);
}
