using Ostrel.Astronomy;

namespace Ostrel.Orvid.Sensors;

/// <summary>The sensors that this machine has: its own, or those of a controller.</summary>
public sealed class GyrocompassPlugin : IGyrocompassPlugin
{
    private static readonly QuaternionD _z180 = QuaternionD.ZRotation(Math.PI);

    // After a longer gap nobody knows how it was turned meanwhile.
    private const double LongestStep = 0.25;

    private readonly AttitudeFilter _filter = new();
    private MagneticField? _field;
    private double _readTime;
    private double _stepTime;
    private bool _isRunning = true;

    public bool IsGyroAvailable => Platform.Sensors.HasTurnRate;
    public bool HasGameRotation => IsGyroAvailable;
    public bool IsMagneticAvailable => Platform.Sensors.HasField;
    public Vector3D Acceleration => Down(Platform.Sensors.Gravity);
    public QuaternionD Rotation => _z180 * _filter.Rotation;
    public Vector3D Magnetic => Wide(Platform.Sensors.Field);
    public Vector3D Gravity => Acceleration;
    public float Heading => 0;
    public float MagneticDeclination { get; private set; }
    public Vector3D RotationRate => Wide(Platform.Sensors.TurnRate);
    public int MagneticAccuracy { get; private set; } = (int)AccuracyType.Undefined;
    public double MagneticTime { get; private set; }
    public double GyroTime { get; private set; }

    public void Resume() => _isRunning = true;
    public void Stop() => _isRunning = false;
    public void StartLocationManager() { }
    public void StopLocationManager() { }
    public void ResetFilter() => _filter.Reset();

    /// <summary>For today: the needle doesn't follow the clock of the sky.</summary>
    public void RefreshDeclination(float userLongitude, float userLatitude, float userAltitude)
    {
        _field ??= MagneticField.Read(File.ReadLines(Folders.Locate("catalogs/magnetic_field.txt")!));
        var now = WallClock.Utc;
        var year = now.Year + ((now.DayOfYear - 1) / (DateTime.IsLeapYear(now.Year) ? 366.0 : 365));
        MagneticDeclination = (float)_field.Declination(userLongitude, userLatitude, userAltitude / 1000, year);
    }

    public void UpdateState()
    {
        var sensors = Platform.Sensors;
        var time = sensors.Time;
        if (!_isRunning || time == _readTime)
            return;
        _readTime = time;
        if (time == 0)
        {
            // A controller was switched on or off: how it was held before counts no more.
            (GyroTime, MagneticTime, MagneticAccuracy) = (0, 0, (int)AccuracyType.Undefined);
            _filter.Reset();
            return;
        }

        if (sensors.HasField)
            (MagneticTime, MagneticAccuracy) = (time, (int)AccuracyType.High);
        if (!sensors.HasTurnRate || sensors.Gravity == default)
            return;
        GyroTime = time;

        // Slow sensors have nothing new in some frames. One that has slept tells only of the frame in which it woke.
        var pause = Clock.Real - _stepTime;
        _filter.Update(sensors.TurnRate, sensors.Gravity, pause > LongestStep ? Clock.Delta : pause);
        _stepTime = Clock.Real;
    }

    private static Vector3D Wide(System.Numerics.Vector3 v) => new(v.X, v.Y, v.Z);

    private static Vector3D Down(System.Numerics.Vector3 felt) => Wide(felt) is { Length: > 0 } up ? up.Normalized * -1 : default;
}
