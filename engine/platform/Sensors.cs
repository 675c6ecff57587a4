using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>How the machine is held and turned. Axes are those of the device: x right, y up along the screen, z towards the user.</summary>
public sealed unsafe class Sensors
{
    private SDL_Sensor* _gravity;
    private SDL_Sensor* _turnRate;
    private bool _wasTried;

    internal Sensors() { }

    /// <summary>Whether both can be read. Opens them at the first question.</summary>
    public bool IsPresent
    {
        get
        {
            if (!_wasTried && Platform.IsOnDesktop)
                Open();
            return _gravity != null && _turnRate != null;
        }
    }

    /// <summary>What the machine feels at rest, in m/s²; zero without a sensor.</summary>
    public Vector3 Gravity => IsPresent ? Read(_gravity) : default;

    /// <summary>Radians a second about each axis; zero without a sensor.</summary>
    public Vector3 TurnRate => IsPresent ? Read(_turnRate) : default;

    /// <summary>Degrees from magnetic north. None: the window library knows no magnetic sensor.</summary>
    public float? Heading => null;

    /// <summary>Of the heading: -1 undefined, 0 unreliable to 3 high.</summary>
    public int Accuracy => -1;

    internal void Close()
    {
        if (_gravity != null)
            SDL_CloseSensor(_gravity);
        if (_turnRate != null)
            SDL_CloseSensor(_turnRate);
        _gravity = _turnRate = null;
        _wasTried = false;
    }

    private void Open()
    {
        _wasTried = true;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_SENSOR))
            return;
        using var sensors = SDL_GetSensors();
        for (var i = 0; i < (sensors?.Count ?? 0); i++)
        {
            var type = SDL_GetSensorTypeForID(sensors![i]);
            if (type == SDL_SensorType.SDL_SENSOR_ACCEL && _gravity == null)
                _gravity = SDL_OpenSensor(sensors[i]);
            else if (type == SDL_SensorType.SDL_SENSOR_GYRO && _turnRate == null)
                _turnRate = SDL_OpenSensor(sensors[i]);
        }
    }

    private static Vector3 Read(SDL_Sensor* sensor)
    {
        Vector3 values;
        return SDL_GetSensorData(sensor, (float*)&values, 3) ? values : default;
    }
}
