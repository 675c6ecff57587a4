using System.Numerics;

namespace Ostrel.InputCapture;

/// <summary>Answers from one recorded frame, whatever the user does. What the frame doesn't hold reads as not held.</summary>
public sealed class CacheInputManager : DefaultInputManager
{
    public InputInfo Info { get; set; } = new();

    public override int TouchCount => Info.TouchCount;
    public override bool AnyKeyDown => Info.AnyKeyDown;
    public override bool AnyKey => Info.AnyKey;
    public override Vector3 MousePosition => Info.MousePosition;
    public override bool GetMouseButton(int button) => Info.MouseButtons.GetValueOrDefault(button);
    public override float GetAxis(string axisName) => Info.Axis.GetValueOrDefault(axisName);
    public override float GetAxisRaw(string axisName) => Info.AxisRaws.GetValueOrDefault(axisName);
    public override bool GetKey(Key keyCode) => Info.Keys.GetValueOrDefault(keyCode);
    public override Touch GetTouch(int index) => Info.Touches.GetValueOrDefault(index).GetTouch();
}
