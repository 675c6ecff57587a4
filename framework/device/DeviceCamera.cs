namespace Ostrel;

/// <summary>
/// The machine's own camera. No desktop says how wide it sees: until the user has fitted the sky to its picture, it is taken for a usual one.
/// </summary>
public sealed class DeviceCamera : IDeviceCamera
{
    private const string FieldOfViewKey = "DeviceCamera.FieldOfView.";
    private const float UsualFieldOfView = 60;

    private Action<bool>? _completion;

    public bool IsAuthorizationGranted => AndroidPermissions.HasPermissions(AndroidPermissions.CAMERA);
    public float FieldOfView(string deviceName) => PreferencesEx.GetFloat(FieldOfViewKey + deviceName, UsualFieldOfView);
    public void KeepFieldOfView(string deviceName, float degrees) => PreferencesEx.SetFloat(FieldOfViewKey + deviceName, degrees);
    public void TuneCamera(float duration, float iso, float bias) { }

    public void RequestAuthorization(Action<bool>? completion)
    {
        AndroidPermissions.OnPermissionResult -= Answer;
        AndroidPermissions.OnPermissionResult += Answer;
        _completion = completion;
        AndroidPermissions.RequestPermissions(AndroidPermissions.CAMERA, AndroidPermissions.RequestCode.CAMERA);
    }

    private void Answer(AndroidPermissions.RequestCode code, AndroidPermissions.Result result)
    {
        if (code != AndroidPermissions.RequestCode.CAMERA)
            return;
        AndroidPermissions.OnPermissionResult -= Answer;
        var completion = _completion;
        _completion = null;
        completion?.Invoke(result == AndroidPermissions.Result.Granted);
    }
}
