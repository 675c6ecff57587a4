using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>A game controller in the user's hand, pointed at the sky like a torch. Its buttons and sticks do nothing.</summary>
internal sealed unsafe class ControllerMotion : MotionSource
{
    private SDL_Gamepad* _controller;

    private ControllerMotion(SDL_Gamepad* controller) => _controller = controller;

    public override bool HasTurnRate => true;
    public override bool HasField => false;
    public override bool IsAlive => _controller != null && SDL_GamepadConnected(_controller);
    public override Vector3 Gravity => Read(SDL_SensorType.SDL_SENSOR_ACCEL);
    public override Vector3 TurnRate => Read(SDL_SensorType.SDL_SENSOR_GYRO);
    public override Vector3 Field => default;
    public override double Time => Clock.Real;

    public static ControllerMotion? Find()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD))
            return null;
        using var controllers = SDL_GetGamepads();
        for (var i = 0; i < (controllers?.Count ?? 0); i++)
        {
            var controller = SDL_OpenGamepad(controllers![i]);
            if (controller == null)
                continue;
            if (SDL_GamepadHasSensor(controller, SDL_SensorType.SDL_SENSOR_ACCEL) && SDL_GamepadHasSensor(controller, SDL_SensorType.SDL_SENSOR_GYRO))
                return new(controller);
            SDL_CloseGamepad(controller);
        }

        return null;
    }

    /// <summary>Its sensors cost its battery: they run only while somebody looks through it.</summary>
    public void Enable(bool on)
    {
        SDL_SetGamepadSensorEnabled(_controller, SDL_SensorType.SDL_SENSOR_ACCEL, on);
        SDL_SetGamepadSensorEnabled(_controller, SDL_SensorType.SDL_SENSOR_GYRO, on);
    }

    public override void Dispose()
    {
        if (_controller != null)
            SDL_CloseGamepad(_controller);
        _controller = null;
    }

    private Vector3 Read(SDL_SensorType type)
    {
        Vector3 values;
        return _controller != null && SDL_GetGamepadSensorData(_controller, type, (float*)&values, 3) ? values : default;
    }
}
