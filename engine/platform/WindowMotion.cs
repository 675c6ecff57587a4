/*
 * Supplies gravity and turn rate from the device's accelerometer and gyroscope through SDL. Find
 * is the way in: it starts the sensor subsystem, opens one sensor of each type and gives an object
 * only if both opened. Readings are fetched anew at each property access, and Dispose closes both
 * handles, after which IsAlive is false and the readings are zero.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>The machine's own sensors, as the window library finds them.</summary>
internal sealed unsafe class WindowMotion : MotionSource
{
    private SDL_Sensor* _gravity;
    private SDL_Sensor* _turnRate;

    private WindowMotion(SDL_Sensor* gravity, SDL_Sensor* turnRate)
    {
        _gravity = gravity;
        _turnRate = turnRate;
    }

    public override bool HasTurnRate => true;
    public override bool HasField => false;
    public override bool IsAlive => _gravity != null;
    public override Vector3 Gravity => Read(_gravity);
    public override Vector3 TurnRate => Read(_turnRate);
    public override Vector3 Field => default;
    public override double Time => Clock.Real;

    public static WindowMotion? Find()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_SENSOR))
            return null;
        SDL_Sensor* gravity = null, turnRate = null;
        using var sensors = SDL_GetSensors();
        // A null list counts as empty. If a sensor fails to open, its pointer stays null, so the
        // next one of that type is tried.
        for (var i = 0; i < (sensors?.Count ?? 0); i++)
        {
            var type = SDL_GetSensorTypeForID(sensors![i]);
            if (type == SDL_SensorType.SDL_SENSOR_ACCEL && gravity == null)
                gravity = SDL_OpenSensor(sensors[i]);
            else if (type == SDL_SensorType.SDL_SENSOR_GYRO && turnRate == null)
                turnRate = SDL_OpenSensor(sensors[i]);
        }

        // Built before the check, so that Dispose can close a sensor that opened without its
        // partner.
        var motion = new WindowMotion(gravity, turnRate);
        if (gravity != null && turnRate != null)
            return motion;
        motion.Dispose();
        return null;
    }

    public override void Dispose()
    {
        if (_gravity != null)
            SDL_CloseSensor(_gravity);
        if (_turnRate != null)
            SDL_CloseSensor(_turnRate);
        _gravity = _turnRate = null;
    }

    private static Vector3 Read(SDL_Sensor* sensor)
    {
        // SDL writes its three floats straight into X, Y and Z.
        Vector3 values;
        return sensor != null && SDL_GetSensorData(sensor, (float*)&values, 3) ? values : default;
    }
}
