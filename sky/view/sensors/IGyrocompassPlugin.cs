namespace Ostrel.Orvid.Sensors;

/// <summary>What the device's motion and magnetic sensors tell.</summary>
/// <remarks>Device axes: x right, y up along the screen, z towards the user. Asked once a frame, after <see cref="UpdateState"/>.</remarks>
public interface IGyrocompassPlugin
{
    bool IsGyroAvailable { get; }
    bool HasGameRotation { get; }
    bool IsMagneticAvailable { get; }

    /// <summary>Down, of length 1, from the accelerometer alone; zero without readings.</summary>
    Vector3D Acceleration { get; }

    /// <summary>The smooth attitude, whose heading may begin anywhere.</summary>
    QuaternionD Rotation { get; }

    /// <summary>As the sensor reports it: only its direction counts.</summary>
    Vector3D Magnetic { get; }

    /// <summary>Down, of length 1; zero without readings.</summary>
    Vector3D Gravity { get; }
    float Heading { get; }

    /// <summary>Degrees from true to magnetic north, for the place last given.</summary>
    float MagneticDeclination { get; }

    /// <summary>Radians a second.</summary>
    Vector3D RotationRate { get; }

    /// <summary>-1 before any reading, else 0 to 3: unreliable, low, medium, high.</summary>
    int MagneticAccuracy { get; }

    /// <summary>Seconds; 0 before the first reading.</summary>
    double MagneticTime { get; }

    /// <summary>Seconds; 0 before the first reading.</summary>
    double GyroTime { get; }

    void Resume();
    void Stop();
    void StartLocationManager();
    void StopLocationManager();

    /// <param name="userLongitude">Degrees.</param>
    /// <param name="userLatitude">Degrees.</param>
    /// <param name="userAltitude">Metres.</param>
    void RefreshDeclination(float userLongitude, float userLatitude, float userAltitude);
    void ResetFilter();
    void UpdateState();
}
