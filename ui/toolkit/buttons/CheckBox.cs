using System.Numerics;

namespace Ostrel;

/// <summary>A button that a tap turns on and off; the children "on" and "off" show which. It begins off.</summary>
public class CheckBox : Button
{
    public bool On { get; private set; }

    public Control? OffSign { get; set; }
    public Control? OnSign { get; set; }

    /// <summary>Turns first and tells then, so that the listener reads the new state.</summary>
    public override void OnClick(Vector2 pos)
    {
        SetOn(!On);
        base.OnClick(pos);
    }

    public bool GetOn() => On;

    public virtual void SetOn(bool val)
    {
        On = val;
        Show(OffSign, !val);
        Show(OnSign, val);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OffSign ??= this.GetChild<Control>("off");
        OnSign ??= this.GetChild<Control>("on");
        SetOn(On);
        MouseControl = true;
    }
}
