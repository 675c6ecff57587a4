using System.Numerics;

namespace Ostrel.Orvid.Sensors;

/// <summary>
/// The attitude from turn rates and the feeling of what is up: the gyroscope turns it, gravity holds it upright.
/// (The complementary filter of Mahony, Hamel and Pflimlin, 2008.)
/// </summary>
/// <remarks>The rotation turns device axes into x east, y north, z up. Which way is north it can't know: that is any direction, but always the same.</remarks>
public sealed class AttitudeFilter
{
    private const double Gravity = 9.81;

    // More than this share off gravity, the device is being moved and not only held.
    private const double Moved = 0.1;

    // Of the tilt's error, a second.
    private const double Righting = 1;

    // Radians a second: what a gyroscope on a table still trembles, and the most that it may be wrong by.
    private const double Tremor = 0.005;
    private const double LargestZero = 0.1;
    private const double RestSeconds = 1;

    private Vector3D _zero;
    private Vector3D _restSum;
    private Vector3D _restStart;
    private double _restTime;
    private bool _isUpright;

    public QuaternionD Rotation { get; private set; } = QuaternionD.Identity;

    public void Reset() => (_isUpright, _restTime, _restSum) = (false, 0, default);

    /// <summary>One step.</summary>
    /// <param name="rate">Radians a second about the device's axes.</param>
    /// <param name="felt">Upwards at rest, in m/s².</param>
    /// <param name="seconds">Since the last one.</param>
    public void Update(Vector3 rate, Vector3 felt, double seconds)
    {
        var (turn, up) = (new Vector3D(rate.X, rate.Y, rate.Z), new Vector3D(felt.X, felt.Y, felt.Z));
        if (!double.IsFinite(turn.Length + up.Length) || up.Length <= 0)
            return;
        if (!_isUpright)
        {
            (Rotation, _isUpright) = (QuaternionD.FromToRotation(up.Normalized, new(0, 0, 1)), true);
            return;
        }

        var isResting = Watch(turn, seconds);
        turn -= _zero;
        var pull = default(Vector3D);
        if (Math.Abs(up.Length - Gravity) <= Moved * Gravity)
            pull = Vector3D.Cross(up.Normalized, QuaternionD.Inverse(Rotation) * new Vector3D(0, 0, 1)) * Righting;
        var way = ((isResting ? default : turn) + pull) * seconds;
        var angle = way.Length;
        if (angle > 0)
            Rotation = (Rotation * QuaternionD.AngleAxis(angle, way * (1 / angle))).Normalized;
    }

    /// <summary>A device on a table turns by nothing: what the gyroscope says then is its own error.</summary>
    private bool Watch(Vector3D turn, double seconds)
    {
        if (_restTime <= 0 || (turn - _restStart).Length > Tremor || turn.Length > LargestZero)
        {
            (_restStart, _restSum, _restTime) = (turn, turn * seconds, seconds);
            return false;
        }

        (_restSum, _restTime) = (_restSum + (turn * seconds), _restTime + seconds);
        if (_restTime < RestSeconds)
            return false;
        _zero = _restSum * (1 / _restTime);
        return true;
    }
}
