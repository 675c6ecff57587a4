namespace Ostrel.Orvid;

/// <summary>How the device is held, joined from its sensors.</summary>
public interface IGyroCompass
{
    /// <summary>It has readings. Without sensors it never has.</summary>
    bool IsReady { get; }

    /// <summary>Of the device over the horizon.</summary>
    QuaternionD OutputRotation { get; }

    /// <summary>Degrees by which the user has turned the heading.</summary>
    double? UserCalibrationDelta { get; }

    /// <summary>0 and 1 are bad, 3 is best, -1 unknown.</summary>
    int Accuracy { get; }

    /// <summary>How fast the device turns now.</summary>
    float RotationRate { get; }

    /// <summary>Called when it needs the magnetic sensor, and when no longer.</summary>
    Action<bool>? CompassRequest { get; set; }

    void Start();
    void Stop();

    /// <summary>Starts again after a pause; what the user had calibrated comes back with <see cref="RestoreUserCalibration"/>.</summary>
    void Resume();
    void RestoreUserCalibration();

    /// <summary>Takes the readings of a frame.</summary>
    /// <param name="longitude">Of the observer, in degrees.</param>
    /// <param name="latitude">Degrees.</param>
    /// <param name="altitude">Metres.</param>
    /// <param name="isOn">Whether the view follows.</param>
    /// <param name="hasPicture">Whether the camera's picture stands behind the sky.</param>
    /// <param name="fieldOfView">Of the view, in degrees.</param>
    void Update(double longitude, double latitude, double altitude, bool isOn, bool hasPicture, float fieldOfView);
    void CheckCompass();

    /// <summary>The user turns the heading by hand, in degrees, until the fingers leave.</summary>
    bool IsCalibrating { get; }
    void CalibrationOnMove(double degrees);
    void CalibrationOnEnd();
}
