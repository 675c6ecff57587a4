using System.Numerics;

namespace Ostrel;

/// <summary>
/// Touches, pointer, keys and axes as the application asks for them: pixels from the lower left, axes by name. A finger and the mouse take turns.
/// </summary>
public static class InputWrapper
{
    private const float WheelScale = 1 / 200f;
    private const float MouseScale = 1 / 10f;

    private static Vector2 _previousPointer;
    private static Vector2 _pointer;
    private static int _pointerFrame = -1;

    static InputWrapper() => Engine.OnReset(() => (CompassEnabled, GyroEnabled, _pointerFrame) = (false, false, -1));

    /// <summary>Only remembered: who reads the compass turns it on.</summary>
    public static bool CompassEnabled { get; set; }

    /// <summary>Stays off where there is none.</summary>
    public static bool GyroEnabled
    {
        get;
        set => field = value && Platform.Sensors.IsPresent;
    }

    /// <summary>Down, in units of gravity.</summary>
    public static Vector3 Acceleration => Platform.Sensors.Gravity / -9.81f;
    public static int TouchCount => Input.Touches.Count;
    public static bool AnyKeyDown => Input.AnyDown;
    public static bool AnyKey => Input.AnyHeld;
    public static Vector3 MousePosition => new(Input.Pointer, 0);

    /// <summary>
    /// With fingers on the screen, whether more than <paramref name="index"/> are down; else the button of the mouse: 0 left, 1 right, 2 middle.
    /// </summary>
    public static bool GetMouseButton(int index)
    {
        if (Input.Touches.Count == 0)
            return Input.Button(index);
        var down = 0;
        foreach (var touch in Input.Touches)
            if (touch.IsDown)
                down++;
        return index >= 0 && down > index;
    }

    public static float GetAxis(string axis) => axis switch
    {
        "Mouse ScrollWheel" => Input.Wheel * WheelScale,
        "Mouse X" => Moved.X * MouseScale,
        "Mouse Y" => Moved.Y * MouseScale,
        _ => 0,
    };

    public static float GetAxisRaw(string axis) => axis switch
    {
        "Mouse ScrollWheel" => Math.Sign(Input.Wheel) * WheelScale,
        "Horizontal" => Direction('a', Key.Left, 'd', Key.Right),
        "Vertical" => Direction('s', Key.Down, 'w', Key.Up),
        _ => 0,
    };

    public static bool GetKey(Key code) => Input.Held(code);
    public static bool GetKeyUp(Key code) => Input.Up(code);
    public static bool GetKeyDown(Key code) => Input.Down(code);

    /// <summary>An empty touch for an index beyond them.</summary>
    public static Touch GetTouch(int index) => (uint)index < (uint)Input.Touches.Count ? Input.Touches[index] : default;

    // The pointer's way since the last frame in which somebody asked.
    private static Vector2 Moved
    {
        get
        {
            if (_pointerFrame != Clock.Frame)
                (_previousPointer, _pointer, _pointerFrame) = (_pointerFrame < 0 ? Input.Pointer : _pointer, Input.Pointer, Clock.Frame);
            return _pointer - _previousPointer;
        }
    }

    private static float Direction(char back, Key backArrow, char ahead, Key aheadArrow) =>
        Input.Held((Key)back) || Input.Held(backArrow) ? -1 : Input.Held((Key)ahead) || Input.Held(aheadArrow) ? 1 : 0;
}
