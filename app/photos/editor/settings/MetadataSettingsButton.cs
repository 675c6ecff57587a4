using System.Numerics;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>Stays chosen, or is closed. It tells of taps all the same: who taps a closed one wants to know why.</summary>
/// <remarks>Its further looks are the children "selected" and "disabled".</remarks>
public sealed class MetadataSettingsButton : Button
{
    private Control? _selected;
    private Control? _disabled;

    public bool IsSelected { get; private set; }
    public bool IsOpen { get; private set; } = true;

    private bool IsPlain => IsOpen && !IsSelected;

    public void SetState(bool isSelected, bool isOpen)
    {
        (IsSelected, IsOpen) = (isSelected, isOpen);
        ShowLook();
    }

    public override void OnBegin(Vector2 pos)
    {
        if (IsPlain)
            base.OnBegin(pos);
    }

    public override void OnEnd()
    {
        base.OnEnd();
        ShowLook();
    }

    public override void OnLoseFocus()
    {
        base.OnLoseFocus();
        ShowLook();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (_selected, _disabled) = (this.GetChild<Control>("selected"), this.GetChild<Control>("disabled"));
        ShowLook();
    }

    private void ShowLook()
    {
        SetPressed(false);
        Normal!.Active = IsPlain;
        Show(_selected, IsSelected && IsOpen);
        Show(_disabled, !IsOpen);
    }
}
