using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>A game controller in the user's hand, pointed at the sky like a torch. Its buttons and sticks do nothing.</summary>
internal sealed unsafe class ControllerMotion : MotionSource
{
    private SDL_Gamepad* _controller;
    private Vector3 _gravity;
    private Vector3 _turnRate;
    private int _readings;

    private ControllerMotion(SDL_Gamepad* controller) => _controller = controller;

    public override bool HasTurnRate => true;
    public override bool HasField => false;
    public override bool IsAlive => _controller != null && SDL_GamepadConnected(_controller);
    public override Vector3 Gravity => _gravity;
    public override Vector3 TurnRate => _turnRate;
    public override Vector3 Field => default;

    /// <summary>0 until it has felt something since it was switched on.</summary>
    public override double Time => _readings;

    public static ControllerMotion? Find()
    {
        // Whoever points at the sky may have clicked into another window before.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1"u8);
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
        (_gravity, _turnRate, _readings) = (default, default, 0);
        SDL_SetGamepadSensorEnabled(_controller, SDL_SensorType.SDL_SENSOR_ACCEL, on);
        SDL_SetGamepadSensorEnabled(_controller, SDL_SensorType.SDL_SENSOR_GYRO, on);
    }

    public void Read(in SDL_GamepadSensorEvent felt)
    {
        if (_controller == null || felt.which != SDL_GetGamepadID(_controller))
            return;
        var values = new Vector3(felt.data[0], felt.data[1], felt.data[2]);
        if (felt.sensor == (int)SDL_SensorType.SDL_SENSOR_GYRO)
            _turnRate = values;
        else if (felt.sensor == (int)SDL_SensorType.SDL_SENSOR_ACCEL)
            (_gravity, _readings) = (values, _readings + 1);
    }

    public override void Dispose()
    {
        if (_controller != null)
            SDL_CloseGamepad(_controller);
        _controller = null;
    }
}
