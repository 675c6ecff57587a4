using System.Numerics;

namespace Ostrel;

/// <summary>Shows one look at rest and another while it is held, and tells of both and of taps.</summary>
/// <remarks>
/// The looks are the children "normal" and "pressed"; either may be missing. It answers touches once <see cref="Control.MouseControl"/> is set.
/// </remarks>
public class Button : Control
{
    private Control? _normalControl;
    private Control? _pressedControl;

    public Action<Button>? OnButtonClick { get; set; }
    public Action<Button>? OnButtonDown { get; set; }
    public Action<Button>? OnButtonUp { get; set; }

    public SceneObject? Normal { get; set; }
    public SceneObject? Pressed { get; set; }

    /// <summary>False for one that does what its row does: the keyboard stops there only once.</summary>
    public bool IsOwnStop { get; set; } = true;

    /// <summary>For the pointer alone, since keys do the same in another way, or there is nothing to do.</summary>
    public bool IsForPointer { get; set; }

    public override bool IsFocusable => IsOwnStop && !IsForPointer;
    public override bool LightsUp => IsOwnStop;

    public override void OnBegin(Vector2 pos)
    {
        SetPressed(true);
        OnButtonDown?.Invoke(this);
    }

    public override void OnEnd()
    {
        SetPressed(false);
        OnButtonUp?.Invoke(this);
    }

    public override void OnLoseFocus() => SetPressed(false);

    public override void OnClick(Vector2 pos) => OnButtonClick?.Invoke(this);

    /// <summary>Changes the look and tells nobody.</summary>
    public void SetPressed(bool pressedState)
    {
        Show(Pressed, _pressedControl, pressedState && !HasOtherLook);
        Show(Normal, _normalControl, !pressedState && !HasOtherLook);
    }

    /// <summary>Takes other looks. A missing one keeps the control of the look before it.</summary>
    public void SetButtonStates(SceneObject? extNormal, SceneObject? extPressed)
    {
        (Normal, Pressed) = (extNormal, extPressed);
        _normalControl = Normal?.Get<Control>() ?? _normalControl;
        _pressedControl = Pressed?.Get<Control>() ?? _pressedControl;
        SetPressed(false);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SetButtonStates(Normal ?? SceneObject.Find("normal"), Pressed ?? SceneObject.Find("pressed"));
    }

    /// <summary>The control first: what it shows is then laid out at once.</summary>
    protected static void Show(SceneObject? look, Control? control, bool isShown)
    {
        if (control.IsAlive())
            control!.SetActive(isShown);
        if (look.IsAlive())
            look!.Active = isShown;
    }

    protected static void Show(Control? look, bool isShown) => Show(look?.SceneObject, look, isShown);

    private protected Control? NormalControl => _normalControl;

    /// <summary>A third look stands in place of both.</summary>
    private protected virtual bool HasOtherLook => false;
}
