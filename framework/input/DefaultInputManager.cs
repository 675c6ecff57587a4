using System.Numerics;

namespace Ostrel.InputCapture;

/// <summary>The input of the devices.</summary>
public class DefaultInputManager : Component, IInputManager
{
    public virtual bool Prepare() => true;
    public virtual string? EditTextString => null;
    public virtual int TouchCount => InputWrapper.TouchCount;
    public virtual bool AnyKeyDown => InputWrapper.AnyKeyDown;
    public virtual bool AnyKey => InputWrapper.AnyKey;
    public virtual Vector3 MousePosition => InputWrapper.MousePosition;
    public virtual bool GetMouseButton(int button) => InputWrapper.GetMouseButton(button);
    public virtual float GetAxis(string axisName) => InputWrapper.GetAxis(axisName);
    public virtual float GetAxisRaw(string axisName) => InputWrapper.GetAxisRaw(axisName);
    public virtual bool GetKey(Key keyCode) => InputWrapper.GetKey(keyCode);
    public virtual Touch GetTouch(int index) => InputWrapper.GetTouch(index);
}
