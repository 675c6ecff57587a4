using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Ostrel.Tests;

/// <summary>A game controller that isn't there: it comes to the program the way a real one does.</summary>
internal sealed unsafe class HeldController : IDisposable
{
    private readonly HeldDevice _held = new();
    private readonly SDL_JoystickID _id;
    private readonly SDL_Joystick* _joystick;

    public HeldController()
    {
        var sensors = stackalloc SDL_VirtualJoystickSensorDesc[]
        {
            new() { type = SDL_SensorType.SDL_SENSOR_ACCEL, rate = 250 }, new() { type = SDL_SensorType.SDL_SENSOR_GYRO, rate = 250 },
        };
        var made = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc),
            type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            naxes = 6,
            nbuttons = 15,
            nsensors = 2,
            sensors = sensors,
        };
        _id = SDL_AttachVirtualJoystick(&made);
        _joystick = SDL_OpenJoystick(_id);
    }

    /// <summary>Off the screen the program doesn't ask the window system by itself.</summary>
    public static void Listen()
    {
        SDL_UpdateGamepads();
        Engine.Window!.ReadEvents();
    }

    /// <summary>Some frames in which it points there.</summary>
    /// <param name="azimuth">Degrees from anywhere.</param>
    /// <param name="altitude">Degrees.</param>
    public void Hold(Stage stage, double azimuth, double altitude, int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            _held.Hold(azimuth, altitude, 1 / 60.0);
            Send(_held.TurnRate, _held.Felt);
            stage.Step();
        }
    }

    /// <summary>It is there and says nothing but zeros.</summary>
    public void Fail(Stage stage)
    {
        Send(default, default);
        stage.Step();
    }

    public void Dispose()
    {
        SDL_CloseJoystick(_joystick);
        SDL_DetachVirtualJoystick(_id);
        Listen();
    }

    private void Send(Vector3 turnRate, Vector3 felt)
    {
        SDL_SendJoystickVirtualSensorData(_joystick, SDL_SensorType.SDL_SENSOR_GYRO, 0, (float*)&turnRate, 3);
        SDL_SendJoystickVirtualSensorData(_joystick, SDL_SensorType.SDL_SENSOR_ACCEL, 0, (float*)&felt, 3);
        Listen();
    }
}
