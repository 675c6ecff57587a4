namespace Ostrel.Orvid.Sensors;

// The user turns the sky about the vertical. That holds until the sensors start anew, and comes back after a pause.
public sealed partial class GyroCompassRotation
{
    private readonly CalibrationData _calibration = new();
    private double? _userCalibrationOnStop;
    private double? _userCalibrationToRestore;
    private QuaternionD? _beginning;

    public bool IsCalibrating => _calibration.IsCalibrating;
    public float? UserCalibrationDelta => _calibration.UserCalibrationDelta;

    /// <param name="azimuthShift">Degrees.</param>
    public void CalibrationOnMove(double azimuthShift)
    {
        if (IsGyroLive || IsCompassEnabled)
            _calibration.CalibrationOnMove(azimuthShift, _output, IsGyroLive ? _gyro : _compass);
    }

    public void CalibrationOnEnd()
    {
        if (IsGyroLive || IsCompassEnabled)
            _calibration.CalibrationOnEnd(IsGyroAvailable ? _gyro : _compass);
    }

    /// <summary>Without a compass the heading begins where the view looks, with the first reading that comes.</summary>
    /// <param name="shown">The attitude that the view has now.</param>
    public void BeginAt(QuaternionD shown) => _beginning = shown;

    public void ResetUserCalibration()
    {
        _calibration.Reset();
        (_userCalibrationOnStop, _userCalibrationToRestore) = (null, null);
    }

    public void RestoreUserCalibration() => _userCalibrationToRestore = _userCalibrationOnStop;

    private void BeginCalibration()
    {
        if (_beginning is not { } shown)
            return;
        _beginning = null;
        _calibration.SetHeadingCorr(shown, GyroRotation, 0);
    }

    private void RestoreCalibration()
    {
        if (_userCalibrationToRestore is not { } delta || !_headingCorr.Ready)
            return;
        _calibration.SetHeadingCorr(_headingCorr.Output, delta);
        if (_headingCorr.ReadyAndNotInAwake)
            _userCalibrationToRestore = null;
    }
}
