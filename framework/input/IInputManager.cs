using System.Numerics;

namespace Ostrel.InputCapture;

/// <summary>Where the interface takes its input from: the devices, or a recorded frame.</summary>
public interface IInputManager
{
    /// <summary>Whether this frame's input is ready; without it the interface skips the frame.</summary>
    bool Prepare();

    /// <summary>Text for the field that has the focus, or none.</summary>
    string? EditTextString { get; }
    int TouchCount { get; }
    bool AnyKeyDown { get; }
    bool AnyKey { get; }
    Vector3 MousePosition { get; }
    bool GetMouseButton(int button);
    float GetAxis(string axisName);
    float GetAxisRaw(string axisName);
    bool GetKey(Key keyCode);
    Touch GetTouch(int index);
}
