/*
 * Hands every call on to one GyroCompassRotation, which keeps all the state: the first Start makes
 * its sensors, each Update takes their readings, and the properties tell what came of them.
 */
using Ostrel.Orvid.Sensors;

namespace Ostrel.Orvid;

/// <summary>How the device is held, for the view and for the compass that is shown.</summary>
public sealed class ARGyroCompass : IGyroCompass
{
    /// <summary>The source of the attitude, with all that it measures.</summary>
    public GyroCompassRotation GyroCompass { get; } = new(static () => new GyrocompassPlugin());

    /// <summary>
    /// False until an Update has brought a gyroscope time above 0 or a compass accuracy of at least
    /// 0.
    /// </summary>
    public bool IsReady => GyroCompass.Ready;
    public QuaternionD OutputRotation => GyroCompass.OutputRotation;

    /// <summary>Degrees from true north, -180 to 180.</summary>
    public float Heading => GyroCompass.Heading;
    public double? UserCalibrationDelta => GyroCompass.UserCalibrationDelta;
    public int Accuracy => GyroCompass.Accuracy;
    public float RotationRate => GyroCompass.RotationRate;
    public bool IsCalibrating => GyroCompass.IsCalibrating;

    public Action<bool>? CompassRequest
    {
        get => GyroCompass.CompassRequest;
        set => GyroCompass.CompassRequest = value;
    }

    public void Start()
    {
        InputWrapper.GyroEnabled = true;
        GyroCompass.Start();
    }

    public void Stop() => GyroCompass.Stop();

    /// <summary>
    /// Drops the user's calibration, so RestoreUserCalibration has to be called as well to keep it.
    /// </summary>
    public void Resume()
    {
        GyroCompass.Reset();
        GyroCompass.Start();
    }

    public void Reset() => GyroCompass.Reset();
    public void CheckCompass() => GyroCompass.CheckCompass();
    public void CalibrationOnMove(double degrees) => GyroCompass.CalibrationOnMove(degrees);
    public void CalibrationOnEnd() => GyroCompass.CalibrationOnEnd();
    public void ResetUserCalibration() => GyroCompass.ResetUserCalibration();
    /// <summary>
    /// Only marks the turn that Stop has kept; an Update applies it once the heading correction is
    /// ready.
    /// </summary>
    public void RestoreUserCalibration() => GyroCompass.RestoreUserCalibration();

    /// <summary>
    /// Does nothing before the first Start. With isOn false and a live gyroscope, the compass is
    /// switched off once its heading has been taken over.
    /// </summary>
    public void Update(double longitude, double latitude, double altitude, bool isOn, bool hasPicture, float fieldOfView) =>
        GyroCompass.Update(longitude, latitude, altitude, isOn, hasPicture, fieldOfView);
}
