namespace Ostrel.Orvid.Sensors;

/// <summary>The heading that the user has set by hand. All angles are in degrees.</summary>
public sealed class CalibrationData
{
    // Past the zenith the yaw of an attitude turns round, though the device hasn't.
    private const double Jump = 90;

    private double? _currentCalibrationHeading;
    private double? _finalHeadingCorr;
    private double? _startHeadingCorr;
    private double? _lastYaw;

    public bool HasValue => _currentCalibrationHeading != null || _finalHeadingCorr != null;
    public bool IsCalibrating => _currentCalibrationHeading != null;

    /// <summary>How far the user has turned what the compass said.</summary>
    public float? UserCalibrationDelta => _finalHeadingCorr is { } final ? (float)(final - (_startHeadingCorr ?? 0)) : null;

    public static double Delta(double calibrationHeading, QuaternionD uncalibrated) => HeadingCorrection.To180(calibrationHeading - Yaw(uncalibrated));

    /// <summary>One step of a drag.</summary>
    /// <param name="azimuthShift">How far it went.</param>
    /// <param name="universalOutput">What is shown.</param>
    /// <param name="uncalibrated">Before any correction.</param>
    public void CalibrationOnMove(double azimuthShift, QuaternionD universalOutput, QuaternionD uncalibrated)
    {
        if (_currentCalibrationHeading == null)
            (_currentCalibrationHeading, _lastYaw) = (Yaw(universalOutput), Yaw(uncalibrated));
        _startHeadingCorr ??= Delta(_currentCalibrationHeading.Value, uncalibrated);
        _currentCalibrationHeading += azimuthShift;
    }

    public void CalibrationOnEnd(QuaternionD uncalibrated)
    {
        if (_currentCalibrationHeading == null)
            return;
        HeadingCorr(uncalibrated);
        _currentCalibrationHeading = null;
    }

    /// <summary>What has to be added to the heading of an attitude.</summary>
    public float HeadingCorr(QuaternionD uncalibrated)
    {
        if (_currentCalibrationHeading is { } heading)
        {
            var yaw = Yaw(uncalibrated);
            var turned = HeadingCorrection.To180(yaw - (_lastYaw ?? yaw));
            if (Math.Abs(turned) > Jump)
                _currentCalibrationHeading = heading += turned;
            _lastYaw = yaw;
            _finalHeadingCorr = Delta(heading, uncalibrated);
        }

        return (float)(_finalHeadingCorr ?? 0);
    }

    /// <summary>Puts what the user had set on another correction, after the sensors have started anew.</summary>
    public void SetHeadingCorr(double compassHeadingCorr, double userCalibrationDelta) =>
        Set(HeadingCorrection.To180(compassHeadingCorr + userCalibrationDelta), userCalibrationDelta);

    /// <summary>The same from an attitude that has its correction already.</summary>
    public void SetHeadingCorr(QuaternionD calibrated, QuaternionD uncalibrated, double userCalibrationDelta) =>
        Set(Delta(Yaw(calibrated), uncalibrated), userCalibrationDelta);

    public void Reset() => (_currentCalibrationHeading, _finalHeadingCorr, _startHeadingCorr, _lastYaw) = (null, null, null, null);

    private static double Yaw(QuaternionD rotation) => rotation.EulerAnglesD.Y;

    private void Set(double final, double delta) =>
        (_finalHeadingCorr, _startHeadingCorr, _currentCalibrationHeading) = (final, final - delta, null);
}
