/*
 * Answers as a device without sensors: the three availability flags are false, vectors, times and
 * angles are zero, and every call does nothing. It holds no state, so the calls may come in any
 * order.
 */
namespace Ostrel.Orvid.Sensors;

/// <summary>A machine without sensors.</summary>
public sealed class GyrocompassPluginDefault : IGyrocompassPlugin
{
    public bool IsGyroAvailable => false;
    public bool HasGameRotation => false;
    public bool IsMagneticAvailable => false;
    public Vector3D Acceleration => default;
    /// <summary>
    /// Identity means no turn, so it can be multiplied with other attitudes.
    /// </summary>
    public QuaternionD Rotation => QuaternionD.Identity;
    public Vector3D Magnetic => default;
    public Vector3D Gravity => default;
    public float Heading => 0;
    public float MagneticDeclination => 0;
    public Vector3D RotationRate => default;
    public int MagneticAccuracy => 0;
    public double MagneticTime => 0;
    public double GyroTime => 0;

    public void Resume() { }
    public void Stop() { }
    public void StartLocationManager() { }
    public void StopLocationManager() { }
    public void RefreshDeclination(float userLongitude, float userLatitude, float userAltitude) { }
    public void ResetFilter() { }
    public void UpdateState() { }
}
